#include "engine/sound/sound_player.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "engine/scene/fixture.h"
#include "engine/scene/template.h"
#include "engine/sound/audio_source.h"
#include "support/temporary_folder.h"

namespace {

/// A wave file of one side with a steady tone of half the full scale.
std::string ToneFile(double seconds) {
    std::string file = "RIFF....WAVEfmt ";
    const auto put = [&file](std::uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) file.push_back(char(value >> 8 * i));
    };
    const auto frames = std::uint32_t(std::lround(seconds * SoundMixer::Rate));
    put(16, 4), put(1, 2), put(1, 2), put(SoundMixer::Rate, 4), put(SoundMixer::Rate * 2, 4), put(2, 2), put(16, 2);
    file += "data";
    put(frames * 2, 4);
    for (std::uint32_t i = 0; i < frames; ++i) put(std::uint32_t(std::int32_t(16384 * std::sin(i * 0.05))), 2);
    const auto size = std::uint32_t(file.size() - 8);
    for (int i = 0; i < 4; ++i) file[std::size_t(4 + i)] = char(size >> 8 * i);
    return file;
}

class SoundTest : public SceneTest {
protected:
    std::map<std::string, std::string, std::less<>> files = {{"sounds/half.wav", ToneFile(0.5)},
                                                             {"sounds/two.wav", ToneFile(2)}};
    SoundPlayer::Reader read = [this](std::string_view name) -> std::optional<std::string> {
        const auto file = files.find(name);
        return file == files.end() ? std::nullopt : std::optional(file->second);
    };
    void Pass(double seconds) {
        Frame(seconds);
        SoundPlayer::Get().Update();
    }
};

TEST_F(SoundTest, SourcesFollowTheClock) {
    SoundPlayer player(SoundPlayer::Output::None, read);
    SoundSource source;
    source.Play();
    EXPECT_FALSE(source.IsPlaying());  // nothing to play

    source.SetClip(player.Clip("half"));
    source.Play();
    Pass(0.2);
    source.Pause();
    Pass(10);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_NEAR(source.Position(), 0.2, 1e-6);
    source.Unpause();
    Pass(0.2);
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.2);
    EXPECT_FALSE(source.IsPlaying());
    source.Unpause();  // was not paused: stays at its end
    EXPECT_FALSE(source.IsPlaying());

    source.Loop = true;
    source.Play();
    Pass(7.1);
    EXPECT_NEAR(source.Position(), 0.1, 1e-6);
    source.Loop = false;  // goes on to the end of this round
    Pass(0.3);
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source.Play();
    source.SetClip(player.Clip("two"));
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, BadFilesAreLoggedOnceAndStaySilent) {
    files["sounds/text.wav"] = "no sound at all";
    files["sounds/cut.wav"] = files["sounds/half.wav"].substr(0, 1000);
    SoundPlayer player(SoundPlayer::Output::None, read);
    for (const char* name : {"text", "cut", "missing", "../half"}) {
        logged.clear();
        SoundSource source;
        source.SetClip(player.Clip(name));
        source.SetClip(player.Clip(name));
        source.Play();
        EXPECT_FALSE(source.IsPlaying()) << name;
        ASSERT_EQ(logged.size(), 1u) << name;
        EXPECT_NE(logged[0].find(name), std::string::npos);
    }
}

TEST_F(SoundTest, NewContentIsReadWhileTheOldPlaysOn) {
    SoundPlayer player(SoundPlayer::Output::None, read);
    SoundSource source;
    source.SetClip(player.Clip("half"));
    source.Play();
    files["sounds/half.wav"] = ToneFile(1);
    player.ForgetClips();
    EXPECT_EQ(source.Clip(), nullptr);
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.6);
    EXPECT_FALSE(source.IsPlaying());
    source.SetClip(player.Clip("half"));
    source.Play();
    Pass(0.6);
    EXPECT_TRUE(source.IsPlaying());
}

TEST_F(SoundTest, DistanceAndSideAreHeard) {
    SoundPlayer player(SoundPlayer::Output::None, read);
    SoundSource source;
    source.MinDistance = 2;
    source.MaxDistance = 10;
    struct Case {
        float blend, x;
        Rolloff rolloff;
        float spread, power, side;  // side: -1 is all left
    };
    for (const Case& c :
         {Case{0, 50, Rolloff::Linear, 0, 1, 0}, Case{1, 0, Rolloff::Linear, 0, 1, 0},
          Case{1, 6, Rolloff::Linear, 0, 0.5f, 1}, Case{1, -6, Rolloff::Linear, 0, 0.5f, -1},
          Case{1, -6, Rolloff::Linear, 180, 0.5f, 0}, Case{0.5f, 6, Rolloff::Linear, 0, 0.75f, 0.5f},
          Case{1, 4, Rolloff::Logarithmic, 180, 0.375f, 0}, Case{1, 10, Rolloff::Logarithmic, 0, 0, 0}}) {
        source.SpatialBlend = c.blend;
        source.Place = {c.x, 0};
        source.Rolloff = c.rolloff;
        source.Spread = c.spread;
        const auto [left, right] = player.Heard(source);
        const float power = (left * left + right * right) / 2;
        EXPECT_NEAR(std::sqrt(power), c.power, 1e-4) << c.x;
        EXPECT_NEAR((right * right - left * left) / 2, c.side * power, 1e-4) << c.x;
    }
    // From higher up the same place is farther away.
    source.Place = {0, 0};
    player.ListenerHeight = 6;
    EXPECT_LT(player.Heard(source).Left, 0.5f);
}

TEST(SoundMixer, FadesAndStopsWithoutSteps) {
    const std::vector<std::int16_t> steady(2 * 44100, 16000);  // any jump in volume is a jump in the result
    SoundMixer mixer;
    std::vector<std::int16_t> heard;
    const auto render = [&](std::size_t frames) {
        heard.resize(heard.size() + frames * 2);
        mixer.Render(heard.data() + heard.size() - frames * 2, frames);
    };
    const int channel = mixer.Start(steady.data(), 44100, 1000, true, {1, 1});
    for (int frame = 0; frame < 30; ++frame) {
        const float volume = 1 - float(frame) / 30;
        mixer.Set(channel, true, {volume, volume});
        render(735);
    }
    mixer.Set(channel, true, {1, 1});
    render(3000);
    EXPECT_NEAR(heard.back(), 16000, 20);
    mixer.Stop(channel);
    render(1000);
    EXPECT_EQ(heard.back(), 0);
    EXPECT_TRUE(mixer.IsFree(channel));
    int steepest = 0;
    for (std::size_t i = 2; i < heard.size(); ++i) steepest = std::max(steepest, std::abs(heard[i] - heard[i - 2]));
    EXPECT_LT(steepest, 80);
}

TEST_F(SoundTest, ReachesTheLoudspeaker) {
    // The system's file "loudspeaker" keeps what a real one would play.
    const TemporaryFolder folder;
    const auto file = folder / "loudspeaker";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    {
        SoundPlayer player(SoundPlayer::Output::Loudspeaker, read);
        SoundSource source;
        source.SetClip(player.Clip("two"));
        source.SpatialBlend = 1;
        source.Place = {-1, 0};
        source.Play();
        player.Update();
        // The file has grown since the player was made, by silence.
        const auto enough = std::filesystem::file_size(file) + 40000;
        for (int i = 0; i < 500 && std::filesystem::file_size(file) < enough; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    unsetenv("SDL_AUDIODRIVER");
    unsetenv("SDL_DISKAUDIOFILE");
    std::ifstream stream(file, std::ios::binary);
    std::vector<std::int16_t> heard(std::filesystem::file_size(file) / 2);
    stream.read(reinterpret_cast<char*>(heard.data()), std::streamsize(heard.size() * 2));
    int loudest[2] = {0, 0};
    for (std::size_t i = 0; i < heard.size(); ++i) loudest[i % 2] = std::max(loudest[i % 2], std::abs(heard[i]));
    EXPECT_NEAR(loudest[0], 16384 * std::sqrt(2), 600);  // all of it on the left
    EXPECT_EQ(loudest[1], 0);
}

TEST_F(SoundTest, ObjectsSoundWhereTheyStand) {
    types.Register<AudioSource>();
    SoundPlayer player(SoundPlayer::Output::None, read);
    Templates templates([](std::string_view) {
        return std::optional<std::string>(R"({ "name": "zone", "position": [3, 4], "AudioSource": {
            "clip": "two", "loop": true, "playOnEnable": true, "spatialBlend": 1, "rolloff": "Linear" } })");
    });
    Object& zone = *templates.Create("zone");
    AudioSource& source = *zone.Get<AudioSource>();
    Pass(0.1);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.Place, Vec2(3, 4));
    zone.SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    zone.SetActive(true);
    EXPECT_TRUE(source.IsPlaying());
    scene.reset();
}

}  // namespace
