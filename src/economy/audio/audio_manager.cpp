#include "economy/audio/audio_manager.h"

#include "content/content_manager.h"
#include "engine/motion/motion.h"
#include "engine/ui/pointers.h"
#include "foundation/lifecycle/play_state.h"
#include "gamedata/world/world_characteristic_model.h"
#include "save/save_system.h"
#include "world/map_system.h"

// ---- volumes

void AudioManager::SetMusicVolume(float volume) {
    AudioManager& manager = *Instance();
    manager.SaveContainer.Set(&AudioManagerSave::MusicVolume, volume);
    manager._mainThemeFading.Kill();
    manager._mainTheme.SetVolume(volume);
}

void AudioManager::SetSoundVolume(float volume) {
    AudioManager& manager = *Instance();
    manager.SaveContainer.Set(&AudioManagerSave::SoundVolume, volume);
    manager._window.SetVolume(volume);
    MapSystem::SetVolume(volume);
    SfxPlayer.SetVolume(volume);
}

void AudioManager::Fade(Sequence& running, AudioSourceEntity& source, float volume, float seconds, AtEnd atEnd) {
    running.Kill();
    running = Motion::Play(Change<float>(
        this, [&source] { return source.Volume(); }, [&source](float value) { source.SetVolume(value); }, volume,
        seconds));
    if (atEnd) running.OnComplete([&source, atEnd] { (source.*atEnd)(); });
    running.EndWith(*this);
}

// ---- windows over the city

void AudioManager::PlayWindowSound(std::string_view name) {
    if (name.empty()) return;
    _windowFading.Kill();
    _window.Play(std::string(name), SoundVolume(), true);
}

void AudioManager::WindowOpenWithMainThemeOff(std::string_view onMainWindow) {
    AudioManager* manager = Instance();
    if (!manager) return;
    manager->PlayWindowSound(onMainWindow);
    manager->Fade(manager->_mainThemeFading, manager->_mainTheme, 0, 0.1f, &AudioSourceEntity::Pause);
}

void AudioManager::WindowOpenWithMainThemeFaded(float percentage, std::string_view onMainWindow) {
    AudioManager* manager = Instance();
    if (!manager) return;
    manager->PlayWindowSound(onMainWindow);
    manager->Fade(manager->_mainThemeFading, manager->_mainTheme, MusicVolume() * percentage, 0.5f);
}

void AudioManager::ReturnToMainTheme(std::string_view onCloseSfx) {
    AudioManager* manager = Instance();
    if (!manager) return;
    SfxPlayer.Play(onCloseSfx);
    manager->Fade(manager->_windowFading, manager->_window, 0, 0.2f, &AudioSourceEntity::Stop);
    manager->Fade(manager->_mainThemeFading, manager->_mainTheme, MusicVolume(), 0.25f);
    manager->_mainTheme.Resume();
}

void AudioManager::PauseAllSounds() {
    AudioManager* manager = Instance();
    if (!manager) return;
    SfxPlayer.PauseAll();
    manager->_window.Pause();
    manager->_mainTheme.Pause();
}
void AudioManager::ResumeAllSounds() {
    AudioManager* manager = Instance();
    if (!manager) return;
    SfxPlayer.ResumeAll();
    manager->_window.Resume();
    manager->_mainTheme.Resume();
}

// ---- life

void AudioManager::ChooseMainTheme() {
    const auto* world =
        ContentManager::LoadedBundles<GameData>().GetDataByModel<WorldCharacteristicModel>(SaveSystem::CurrentWorld());
    if (!world || world->BackgroundMusicName.empty()) return;
    // It begins in silence and comes in with `ReturnToMainTheme`.
    if (world->BackgroundMusicName != _mainTheme.SoundName()) _mainTheme.Play(world->BackgroundMusicName, 0, true);
}

std::vector<const AudioSourceEntity*> AudioManager::Playing() {
    std::vector<const AudioSourceEntity*> playing;
    AudioManager* manager = Instance();
    if (!manager) return playing;
    const auto add = [&](const AudioSourceEntity& source) {
        if (source.IsPlaying()) playing.push_back(&source);
    };
    add(manager->_mainTheme);
    add(manager->_window);
    for (const auto& effect : manager->_allAudioSources) add(*effect);
    return playing;
}

Routine AudioManager::Load(GameState) {
    Initialize(this);
    // Only then the world's music is known.
    PlayState::OnWorldLoaded().Subscribe(this, [this] {
        ChooseMainTheme();
        ReturnToMainTheme();
    });
    if (!_buttons)
        _buttons =
            Pointers::Get().SoundWanted.Subscribe(this, [](const std::string& name) { SfxPlayer.PlayNow(name); });
    co_return;
}

void AudioManager::Unload(GameState) {
    SfxPlayer.StopAll();
}
