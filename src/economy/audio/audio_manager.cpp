/*
 * Plays the world's music and one window sound over it, and balances them as windows open and
 * close. Each window leaves a wish for the music's volume and perhaps a sound; `FollowWishes`
 * works out the result from the whole list each time, so windows may close in any order. A pause
 * holds this back while wishes still come and go, and resuming catches up. Volume changes mostly
 * go through `Fade`, one at a time for each source.
 */
#include "economy/audio/audio_manager.h"

#include <algorithm>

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
    // A fade still under way would go on towards its old target and undo the new volume.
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
    // Two fades on one source would fight over its volume, so the earlier one ends first.
    running.Kill();
    running = Motion::Play(Change<float>(
        this, [&source] { return source.Volume(); }, [&source](float value) { source.SetVolume(value); }, volume,
        seconds));
    if (atEnd) running.OnComplete([&source, atEnd] { (source.*atEnd)(); });
    // The fade holds references to the manager's own sources, so it must not outlive the manager.
    running.EndWith(*this);
}

// ---- windows over the city

void AudioManager::WindowOpenWithMainThemeOff(const Watched& window, std::string_view onMainWindow) {
    WindowOpenWithMainThemeFaded(window, 0, onMainWindow);
}

void AudioManager::WindowOpenWithMainThemeFaded(const Watched& window, float percentage,
                                                std::string_view onMainWindow) {
    AudioManager* manager = Instance();
    if (!manager) return;
    // A window has one wish at most. Asking again replaces it and moves it to the end, where its
    // sound takes precedence.
    std::erase_if(manager->_wishes, [&](const Wish& wish) { return wish.Window.Get() == &window; });
    manager->_wishes.push_back({&window, percentage, std::string(onMainWindow)});
    manager->FollowWishes();
}

void AudioManager::WindowGone(const Watched& window) {
    AudioManager* manager = Instance();
    // Also clears out wishes whose windows were destroyed without a word. If none goes, the
    // running fades are left alone.
    const auto isOver = [&](const Wish& wish) { return !wish.Window || wish.Window.Get() == &window; };
    if (manager && std::erase_if(manager->_wishes, isOver) > 0) manager->FollowWishes();
}

void AudioManager::ReturnToMainTheme(std::string_view onCloseSfx) {
    AudioManager* manager = Instance();
    if (!manager) return;
    SfxPlayer.Play(onCloseSfx);
    // Drops the wishes of windows that are still open, too.
    manager->_wishes.clear();
    manager->FollowWishes();
}

/// Sets the music as low as any open window wants it, and plays the sound of the last window that has one.
void AudioManager::FollowWishes() {
    // The wishes stay in the list, and `ResumeAllSounds` applies them later.
    if (_isPaused) return;
    float music = 1;
    std::string sound;
    // If one window wants 0.5 with a sound and a later one 0.3 without, the music goes to 0.3 and
    // the first window's sound plays.
    for (const Wish& wish : _wishes) {
        music = std::min(music, wish.Music);
        if (!wish.Sound.empty()) sound = wish.Sound;
    }
    PlayWindowSound(sound);
    // Only exactly 0 pauses the music, after a short fade; a pause lets it go on later from where
    // it was.
    if (music == 0) return Fade(_mainThemeFading, _mainTheme, 0, 0.1f, &AudioSourceEntity::Pause);
    // An earlier wish for 0 may have paused the music, and a fade alone would not start it again.
    _mainTheme.Resume();
    // The wish is a share of the player's setting: a volume of 0.8 and a wish of 0.5 give 0.4.
    Fade(_mainThemeFading, _mainTheme, MusicVolume() * music, music < 1 ? 0.5f : 0.25f);
}

void AudioManager::PlayWindowSound(const std::string& name) {
    if (name.empty()) return Fade(_windowFading, _window, 0, 0.2f, &AudioSourceEntity::Stop);
    // Otherwise the fade-out of the previous sound would silence and stop the one wanted now.
    _windowFading.Kill();
    // The same sound goes on instead of beginning anew; only its volume is restored, which a fade
    // may have lowered.
    if (_window.IsPlaying() && _window.SoundName() == name) return _window.SetVolume(SoundVolume());
    _window.Play(name, SoundVolume(), true);
}

void AudioManager::PauseAllSounds() {
    AudioManager* manager = Instance();
    if (!manager) return;
    manager->_isPaused = true;
    SfxPlayer.PauseAll();
    manager->_window.Pause();
    manager->_mainTheme.Pause();
}
void AudioManager::ResumeAllSounds() {
    AudioManager* manager = Instance();
    if (!manager) return;
    // Must come before `FollowWishes`, which does nothing while this is set.
    manager->_isPaused = false;
    SfxPlayer.ResumeAll();
    manager->_window.Resume();
    manager->FollowWishes();  // windows may have closed during the video
}

// ---- life

void AudioManager::ChooseMainTheme() {
    const auto* world =
        ContentManager::LoadedBundles<GameData>().GetDataByModel<WorldCharacteristicModel>(SaveSystem::CurrentWorld());
    // A world without music of its own leaves the current music as it is.
    if (!world || world->BackgroundMusicName.empty()) return;
    // The music begins in silence, and `ReturnToMainTheme` fades it in.
    if (world->BackgroundMusicName != _mainTheme.SoundName()) _mainTheme.Play(world->BackgroundMusicName, 0, true);
}

// The pointers lead to sources that the manager owns, so use them at once and do not keep them.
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
    // Starts the music at the end of the load: only then is it known which music the world has.
    PlayState::OnWorldLoaded().Subscribe(this, [this] {
        ChooseMainTheme();
        ReturnToMainTheme();
    });
    // `Unload` leaves this subscription in place, and a second one at the next load would play
    // each button's sound twice.
    if (!_buttons)
        _buttons =
            Pointers::Get().SoundWanted.Subscribe(this, [](const std::string& name) { SfxPlayer.PlayNow(name); });
    co_return;
}

void AudioManager::Unload(GameState) {
    // The music is left alone, so it can carry on into a world with the same theme.
    SfxPlayer.StopAll();
}
