/*
 * Runs the audio manager on real frames and reads back, as text, which sounds are heard and how
 * loud. The AudioTest constructor writes silent WAV files and a land with a theme, restarts the
 * game to pick them up, then loads the manager and announces the world, so that a test begins with
 * the theme faded in. Tests move time on with Pass, which lets them look in the middle of a fade
 * or a wait.
 */
#include "economy/audio/audio_manager.h"

#include "economy/fixture.h"
#include "engine/sound/sound_mixer.h"

class AudioTest : public EconomyTest {
protected:
    AudioTest() {
        folder.Write("GameData/WorldCharacteristicModel.json",
                     R"({"lands": [{"_id": 1, "BackgroundMusicName": "Theme"}]})");
        for (const auto& [name, seconds] :
             {std::pair("Theme", 2.0), {"Button2", 0.3}, {"Fanfare", 1.0}, {"Workshop", 1.0}})
            WriteSilence(name, seconds);
        // The base constructor has already started a game without these files, hence a second
        // start. AudioManager is not among the fixture's managers, so it is made and loaded by
        // hand after it.
        Start();
        audio.emplace();
        SceneNavigator::StartCoroutine(audio->Load(GameState::LoadingFromStart));
        PlayState::OnWorldLoaded().Raise();
        Pass(1);
    }

    void WriteSilence(const std::string& name, double seconds) const {
        // Two bytes a sample, 16-bit mono, so the theme's 2 seconds take 4 x Rate bytes.
        const std::uint32_t size = std::uint32_t(seconds * SoundMixer::Rate) * 2;
        const std::uint32_t rate = SoundMixer::Rate;
        std::string file = "RIFF";
        const auto put = [&file](std::uint32_t value, int bytes) {
            for (int i = 0; i < bytes; ++i) file.push_back(char(value >> 8 * i));
        };
        // The RIFF length leaves out the first 8 bytes: a header of 44 less 8 gives the 36.
        put(size + 36, 4);
        file += "WAVEfmt ";
        put(16, 4), put(1, 2), put(1, 2), put(rate, 4), put(rate * 2, 4), put(2, 2), put(16, 2);
        file += "data";
        put(size, 4);
        folder.Write("sounds/" + name + ".wav", file + std::string(size, '\0'));
    }
    void Pass(double seconds) {
        // A frame is a sixtieth of a second, so 0.55 is 33 frames; rounding keeps a product just
        // under a whole number from losing one.
        for (int i = 0; i < std::lround(seconds * 60); ++i) Frame();
    }
    /// "Theme 50, Button2 50": what is heard, in percent.
    static std::string Sounding() {
        std::string text;
        for (const AudioSourceEntity* source : AudioManager::Playing())
            text += fmt::format("{}{} {:.0f}", text.empty() ? "" : ", ", source->SoundName(), source->Volume() * 100);
        return text;
    }

    // Destroyed before the base's `game`, as members of a derived class go first.
    std::optional<AudioManager> audio;
};

TEST_F(AudioTest, MusicMakesRoomForWindows) {
    EXPECT_EQ(Sounding(), "Theme 50");
    const Watched workshop, notice, loading;
    // The factor applies to the music volume: 50 percent x 0.2 gives the theme's 10.
    AudioManager::WindowOpenWithMainThemeFaded(workshop, 0.2f, "Workshop");
    Pass(0.55);
    EXPECT_EQ(Sounding(), "Theme 10, Workshop 50");
    AudioManager::WindowOpenWithMainThemeFaded(notice, 0.2f);
    AudioManager::WindowGone(notice);
    Pass(0.55);
    EXPECT_EQ(Sounding(), "Theme 10, Workshop 50") << "the window below wants it still";
    AudioManager::WindowOpenWithMainThemeFaded(workshop, 0.2f);
    Pass(0.55);
    EXPECT_EQ(Sounding(), "Theme 10") << "the next building is silent";
    AudioManager::ReturnToMainTheme("Button2");
    Pass(0.3);
    EXPECT_EQ(Sounding(), "Theme 50, Button2 50");
    AudioManager::WindowOpenWithMainThemeOff(loading);
    Pass(0.15);
    EXPECT_EQ(Sounding(), "Button2 50");
    AudioManager::WindowGone(loading);
    AudioManager::SetMusicVolume(1);
    Pass(0.3);
    EXPECT_EQ(Sounding(), "Theme 100");

    AudioManager::WindowOpenWithMainThemeFaded(notice, 0.2f);
    AudioManager::PauseAllSounds();
    // The window goes while all is paused. Its claim must lapse even then, or the theme would come
    // back at 20 and not at 100.
    AudioManager::WindowGone(notice);
    EXPECT_EQ(Sounding(), "") << "nothing sounds under a film";
    AudioManager::ResumeAllSounds();
    Pass(0.3);
    EXPECT_EQ(Sounding(), "Theme 100");
    EXPECT_EQ(SaveSystem::ReadText("AudioManagerSave_Device"), R"({"MusicVolume":1.0,"SoundVolume":0.5})");
    const auto forSync = SaveSystem::GetChangedDataForSync();
    EXPECT_FALSE(forSync.UserSave.Find("AudioManagerSave_Device") || forSync.WorldSave.Find("AudioManagerSave_Device"));
    SaveSystem::ReplaceAll({});
    EXPECT_TRUE(SaveSystem::Has("AudioManagerSave_Device")) << "the loudness stays when another city comes";
}

TEST_F(AudioTest, ShortEffectsWaitForTheirTurn) {
    const auto count = [](std::string_view name) {
        int playing = 0;
        for (const AudioSourceEntity* source : AudioManager::Playing()) playing += source->SoundName() == name;
        return playing;
    };
    // A repeated short sound waits for the one before it, a missing file and an empty name are
    // passed over.
    for (const char* name : {"Button2", "Button2", "Fanfare", "Fanfare", "missing", ""})
        AudioManager::SfxPlayer.Play(name);
    Pass(0.15);
    EXPECT_EQ(Sounding(), "Theme 50");
    Pass(0.1);
    EXPECT_EQ(count("Button2"), 1);
    EXPECT_EQ(count("Fanfare"), 2) << "long ones overlap";
    Pass(0.3);
    EXPECT_EQ(count("Button2"), 1) << "the second one";
    Pass(0.3);
    EXPECT_EQ(count("Button2"), 0);

    AudioManager::SfxPlayer.Play("Button2");
    // Button2 is still waiting and the one-second Fanfares have not run out, so both must be
    // cleared for the theme to be alone after 0.3 seconds.
    AudioManager::SfxPlayer.StopAll();
    Pass(0.3);
    EXPECT_EQ(Sounding(), "Theme 50");
}
