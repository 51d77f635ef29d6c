#include "economy/audio/audio_source_entity.h"

#include "content/containers/audio_list.h"

void AudioSourceEntity::Play(const std::string& audioName, float volume, bool loop) {
    _isPaused = false;
    _soundName = audioName;
    // Sounds that are needed before any content was downloaded come with the application.
    if (!AudioHelper::LoadAudio(_source, audioName)) _source.SetClip(SoundPlayer::Get().Clip(audioName));
    _source.Volume = volume;
    _source.Loop = loop;
    _source.Play();
}
void AudioSourceEntity::Stop() {
    _isPaused = false;
    _source.Stop();
}
void AudioSourceEntity::Pause() {
    if (!IsPlaying()) return;
    _isPaused = true;
    _source.Pause();
}
void AudioSourceEntity::Resume() {
    _isPaused = false;
    _source.Unpause();
}
