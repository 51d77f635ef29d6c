#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "economy/audio/audio_source_entity.h"
#include "economy/audio/sfx_player_service.h"
#include "engine/motion/sequence.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

/// The volumes of music and sounds, from 0 to 1. They belong to the device, not to the player.
class AudioManagerSave final : public SaveRecord<AudioManagerSave> {
public:
    float MusicVolume = 0.5f, SoundVolume = 0.5f;

    void Set(float AudioManagerSave::*volume, float value) { Change(this->*volume, value); }
    std::string GetSaveKey() const override { return "AudioManagerSave_Device"; }
    static void Describe(auto& f) {
        f("MusicVolume", &AudioManagerSave::MusicVolume);
        f("SoundVolume", &AudioManagerSave::SoundVolume);
    }
};

/// Plays the world's music and lowers it behind windows. `SfxPlayer` plays all other sounds.
class AudioManager final : public SingleSavableRepresentative<AudioManager, AudioManagerSave>, public IManager {
public:
    static constexpr SfxPlayerService SfxPlayer{};

    static float MusicVolume() { return Instance() ? Instance()->SaveContainer.MusicVolume : 0.5f; }
    static float SoundVolume() { return Instance() ? Instance()->SaveContainer.SoundVolume : 0.5f; }
    static void SetMusicVolume(float volume);
    /// Sets the volume of everything but the music.
    static void SetSoundVolume(float volume);

    // A window may lower or silence the music, and play a sound of its own. Both last until the window is gone, which
    // `IWindow` reports, so no window has to bring the music back.
    static void WindowOpenWithMainThemeOff(const Watched& window, std::string_view onMainWindow = {});
    static void WindowOpenWithMainThemeFaded(const Watched& window, float percentage,
                                             std::string_view onMainWindow = {});
    static void WindowGone(const Watched& window);
    /// Brings the music back, whatever open windows have asked for.
    static void ReturnToMainTheme(std::string_view onCloseSfx = {});

    /// Pauses the game's sounds while a video plays.
    static void PauseAllSounds();
    static void ResumeAllSounds();

    bool IsNeedSaveAuto() const override { return false; }
    Routine Load(GameState state) override;
    void Unload(GameState state) override;

    /// The sources that can be heard now, the music first.
    static std::vector<const AudioSourceEntity*> Playing();

private:
    friend class SfxPlayerService;

    struct Wish {
        Ref<const Watched> Window;
        float Music;  // the part of the music's volume that is left
        std::string Sound;
    };

    void ChooseMainTheme();
    void FollowWishes();
    void PlayWindowSound(const std::string& name);
    using AtEnd = void (AudioSourceEntity::*)();
    /// Fades a source to a new volume, and ends the fade that was running for it.
    void Fade(Sequence& running, AudioSourceEntity& source, float volume, float seconds, AtEnd atEnd = nullptr);

    std::vector<Wish> _wishes;  // what the open windows want
    bool _isPaused = false;     // true while a video plays
    AudioSourceEntity _mainTheme, _window;
    Sequence _mainThemeFading, _windowFading;
    std::vector<std::unique_ptr<AudioSourceEntity>> _allAudioSources;  // for effects: as many as ever sounded at once
    RoutineHost _effects;                                              // effects that wait for their turn
    Subscription _buttons = 0;
};
