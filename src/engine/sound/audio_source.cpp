/*
 * Ties a sound to an object: names the source's fields and methods for lookup by text, starts play
 * on enabling if asked, and copies the object's world position into `Place` at each late update.
 */
#include "engine/sound/audio_source.h"

#include "engine/scene/object.h"

void AudioSource::Describe(Fields<AudioSource>& f) {
    f.Base<Component>();
    f("clip", &AudioSource::SetClipName);
    f("loop", &AudioSource::Loop);
    f("volume", &AudioSource::Volume);
    f("spatialBlend", &AudioSource::SpatialBlend);
    f("spread", &AudioSource::Spread);
    f("rolloff", &AudioSource::Rolloff);
    f("minDistance", &AudioSource::MinDistance);
    f("maxDistance", &AudioSource::MaxDistance);
    f("playOnEnable", &AudioSource::PlayOnEnable);
    f.Method("Play", &AudioSource::Play);
    f.Method("Stop", &AudioSource::Stop);
    f.Method("Pause", &AudioSource::Pause);
    f.Method("Unpause", &AudioSource::Unpause);
}

// An empty name never reaches the player's lookup; null is set as the clip instead.
void AudioSource::SetClipName(const std::string& name) {
    SetClip(name.empty() ? nullptr : SoundPlayer::Get().Clip(name));
}

void AudioSource::OnEnable() {
    if (PlayOnEnable) Play();
}

void AudioSource::OnLateUpdate() {
    Place = GetObject().WorldPosition();
}
