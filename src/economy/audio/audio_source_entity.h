#pragma once
#include <string>

#include "engine/sound/sound_player.h"

/// Plays one sound at a time, chosen by name. An object that has finished one effect plays the next.
class AudioSourceEntity {
public:
    /// The length up to which an effect is short, in seconds. Longer effects may overlap themselves.
    static constexpr double ShortClip = 0.5;

    /// Plays a sound from its beginning. Nothing is heard when there is no clip of that name.
    void Play(const std::string& audioName, float volume, bool loop = false);
    void Stop();
    void Pause();
    void Resume();
    float Volume() const { return _source.Volume; }
    void SetVolume(float volume) { _source.Volume = volume; }

    const std::string& SoundName() const { return _soundName; }
    bool IsPlaying() const { return _source.IsPlaying(); }
    bool IsPaused() const { return _isPaused; }
    bool IsShort() const { return _source.Clip() && _source.Clip()->Length() <= ShortClip; }

private:
    SoundSource _source;
    std::string _soundName;
    bool _isPaused = false;
};
