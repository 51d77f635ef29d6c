#include "engine/sound/audio_source.h"

#include "engine/scene/object.h"

void AudioSource::Describe(Fields<AudioSource>& f) {
    f.Base<Component>()("clip", &AudioSource::SetClipName)("loop", &AudioSource::Loop)("volume", &AudioSource::Volume);
    f("spatialBlend", &AudioSource::SpatialBlend)("spread", &AudioSource::Spread)("rolloff", &AudioSource::Rolloff);
    f("minDistance", &AudioSource::MinDistance)("maxDistance", &AudioSource::MaxDistance);
    f("playOnEnable", &AudioSource::PlayOnEnable);
    f.Method("Play", &AudioSource::Play).Method("Stop", &AudioSource::Stop);
    f.Method("Pause", &AudioSource::Pause).Method("Unpause", &AudioSource::Unpause);
}

void AudioSource::SetClipName(const std::string& name) {
    SetClip(name.empty() ? nullptr : SoundPlayer::Get().Clip(name));
}

void AudioSource::OnEnable() {
    if (PlayOnEnable) Play();
}

void AudioSource::OnLateUpdate() {
    Place = GetObject().WorldPosition();
}
