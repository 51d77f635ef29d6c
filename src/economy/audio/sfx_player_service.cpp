#include "economy/audio/sfx_player_service.h"

#include <algorithm>

#include "economy/audio/audio_manager.h"

template <class Action>
void SfxPlayerService::ForEach(Action action) {
    if (AudioManager* manager = AudioManager::Instance())
        for (const auto& source : manager->_allAudioSources) action(*source);
}

void SfxPlayerService::Play(std::string_view audioName) const {
    if (AudioManager* manager = AudioManager::Instance(); manager && !audioName.empty())
        manager->_effects.Start(PlayLater(std::string(audioName)));
}

Routine SfxPlayerService::PlayLater(std::string audioName) {
    co_await Seconds(DelayBetweenEqualsSfx);
    while (AudioManager::SfxPlayer.IsSfxAlreadyPlaying(audioName)) co_await NextFrame();
    AudioManager::SfxPlayer.PlayNow(audioName);
}

void SfxPlayerService::PlayNow(std::string_view audioName) const {
    AudioManager* manager = AudioManager::Instance();
    if (!manager || audioName.empty()) return;
    auto& all = manager->_allAudioSources;
    const auto free = std::find_if(all.begin(), all.end(),
                                   [](const auto& source) { return !source->IsPlaying() && !source->IsPaused(); });
    AudioSourceEntity& source = free != all.end() ? **free : *all.emplace_back(std::make_unique<AudioSourceEntity>());
    source.Play(std::string(audioName), AudioManager::SoundVolume());
    SoundPlayer::Get().Update();  // now, as opening what was tapped may make this frame long
}

void SfxPlayerService::Stop(std::string_view audioName) const {
    ForEach([audioName](AudioSourceEntity& source) {
        if (source.SoundName() == audioName) source.Stop();
    });
}
void SfxPlayerService::StopAll() const {
    if (AudioManager* manager = AudioManager::Instance()) manager->_effects.StopAll();
    ForEach([](AudioSourceEntity& source) { source.Stop(); });
}
void SfxPlayerService::PauseAll() const {
    // Pauses only long effects. A short one, such as the click that starts a video, plays to its end, or its rest would
    // be heard after the video.
    ForEach([](AudioSourceEntity& source) {
        if (!source.IsShort()) source.Pause();
    });
}
void SfxPlayerService::ResumeAll() const {
    ForEach([](AudioSourceEntity& source) { source.Resume(); });
}
void SfxPlayerService::SetVolume(float volume) const {
    ForEach([volume](AudioSourceEntity& source) { source.SetVolume(volume); });
}

bool SfxPlayerService::IsSfxAlreadyPlaying(std::string_view audioName) const {
    bool isPlaying = false;
    ForEach([&](const AudioSourceEntity& source) {
        isPlaying |= source.SoundName() == audioName && source.IsPlaying() && source.IsShort();
    });
    return isPlaying;
}
