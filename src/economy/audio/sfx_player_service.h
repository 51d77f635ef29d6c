#pragma once
#include <string>
#include <string_view>

#include "engine/scene/routine.h"

/// Plays short effects by their names: `AudioManager::SfxPlayer.Play("ErrorFx")`. Nothing sounds before `AudioManager`
/// is there.
class SfxPlayerService {
public:
    static constexpr double DelayBetweenEqualsSfx = 0.2;

    /// Plays an effect after `DelayBetweenEqualsSfx` seconds. An effect of up to half a second waits until the same
    /// effect has ended, so that ten coins make ten sounds; longer ones may overlap.
    void Play(std::string_view audioName) const;
    /// Plays an effect without delay, as the answer to a tap.
    void PlayNow(std::string_view audioName) const;
    void Stop(std::string_view audioName) const;
    /// Stops all effects, including those still waiting to be played.
    void StopAll() const;
    void PauseAll() const;
    void ResumeAll() const;
    void SetVolume(float volume) const;

    /// Whether a short effect of this name is playing.
    bool IsSfxAlreadyPlaying(std::string_view audioName) const;

private:
    template <class Action>
    static void ForEach(Action action);
    static Routine PlayLater(std::string audioName);
};
