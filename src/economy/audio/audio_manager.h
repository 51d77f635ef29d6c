#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "economy/audio/audio_source_entity.h"
#include "economy/audio/sfx_player_service.h"
#include "engine/motion/sequence.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

/// How loud it is, from 0 to 1. The settings belong to the device, not to the player.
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

/// Plays the world's music, lowers it behind windows, and has the player for everything else that sounds.
class AudioManager final : public SingleSavableRepresentative<AudioManager, AudioManagerSave>, public IManager {
public:
    static constexpr SfxPlayerService SfxPlayer{};

    static float MusicVolume() { return Instance() ? Instance()->SaveContainer.MusicVolume : 0.5f; }
    static float SoundVolume() { return Instance() ? Instance()->SaveContainer.SoundVolume : 0.5f; }
    static void SetMusicVolume(float volume);
    /// Of everything but the music.
    static void SetSoundVolume(float volume);

    // A window lowers the music, or ends it, and may bring a sound of its own. Both last until it is gone, which
    // `IWindow` tells, so no window has to think of giving the music back.
    static void WindowOpenWithMainThemeOff(const Watched& window, std::string_view onMainWindow = {});
    static void WindowOpenWithMainThemeFaded(const Watched& window, float percentage,
                                             std::string_view onMainWindow = {});
    static void WindowGone(const Watched& window);
    /// Whatever windows have asked for.
    static void ReturnToMainTheme(std::string_view onCloseSfx = {});

    /// Around a video.
    static void PauseAllSounds();
    static void ResumeAllSounds();

    bool IsNeedSaveAuto() const override { return false; }
    Routine Load(GameState state) override;
    void Unload(GameState state) override;

    /// What can be heard now, the music first.
    static std::vector<const AudioSourceEntity*> Playing();

private:
    friend class SfxPlayerService;

    struct Wish {
        Ref<const Watched> Window;
        float Music;  // the part of its volume that is left
        std::string Sound;
    };

    void ChooseMainTheme();
    void FollowWishes();
    void PlayWindowSound(const std::string& name);
    using AtEnd = void (AudioSourceEntity::*)();
    /// Ends what was fading there.
    void Fade(Sequence& running, AudioSourceEntity& source, float volume, float seconds, AtEnd atEnd = nullptr);

    std::vector<Wish> _wishes;  // of the windows that are open
    bool _isPaused = false;     // a video is heard
    AudioSourceEntity _mainTheme, _window;
    Sequence _mainThemeFading, _windowFading;
    std::vector<std::unique_ptr<AudioSourceEntity>> _allAudioSources;  // effects: as many as ever sounded at once
    RoutineHost _effects;                                              // those that wait for their turn
    Subscription _buttons = 0;
};
