#pragma once
#include <string>
#include <string_view>

#include "engine/scene/routine.h"

/// Plays short effects by their names: `AudioManager::SfxPlayer.Play("ErrorFx")`. It is silent before the manager is
/// there.
class SfxPlayerService {
public:
    static constexpr double DelayBetweenEqualsSfx = 0.2;

    /// Sounds after that delay. One of up to half a second waits until the one before it has ended, so that ten coins
    /// make ten sounds; longer ones may overlap.
    void Play(std::string_view audioName) const;
    /// Answers a finger at once.
    void PlayNow(std::string_view audioName) const;
    void Stop(std::string_view audioName) const;
    /// Also those that are still to come.
    void StopAll() const;
    void PauseAll() const;
    void ResumeAll() const;
    void SetVolume(float volume) const;

    /// A short one of this name.
    bool IsSfxAlreadyPlaying(std::string_view audioName) const;

private:
    template <class Action>
    static void ForEach(Action action);
    static Routine PlayLater(std::string audioName);
};
