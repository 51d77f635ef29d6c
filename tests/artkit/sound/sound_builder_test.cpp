/*
 * Writes sound descriptions as JSON into a temporary folder, lets BuildSounds turn them into WAV
 * clips and examines the clips or the reported mistakes. The fixture provides the instrument
 * "uke", on which the tunes depend, before a test adds its own sounds. Build gives the mistakes as
 * text, and Samples decodes a clip for the checks of pitch, loudness and loops.
 */
#include "artkit/sound/sound_builder.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>
#include <cstring>
#include <filesystem>
#include <numeric>
#include <random>
#include <vector>

#include "artkit/source_file.h"
#include "support/temporary_folder.h"

namespace {

namespace fs = std::filesystem;

// _folder is declared last, but members are initialised before the constructor's body runs, so
// Write can already use it there.
class SoundBuilderTest : public testing::Test {
protected:
    SoundBuilderTest() { Write("instruments", R"({ "uke": [ { "wave": "string", "ring": 1 } ] })"); }

    void Write(const std::string& name, const std::string& text) {
        artkit::WriteFile(_folder / "content/sounds" / (name + ".json"), text);
    }
    fs::path Clip(const std::string& name) const { return _folder / "out/sounds" / (name + ".wav"); }
    /// The mistakes, empty when all went well.
    std::string Build() {
        // Only runtime_error counts as a report of mistakes; another exception leaves Build and
        // fails the test.
        try {
            artkit::BuildSounds(_folder / "content", _folder / "out");
            return "";
        } catch (const std::runtime_error& error) {
            return error.what();
        }
    }
    /// One side of a clip, from -1 to 1.
    std::vector<double> Samples(const std::string& name) const {
        const std::string file = artkit::ReadFile(Clip(name));
        // The samples start after the chunk's name and its four-byte size. Byte 22 of a WAV header
        // is the low byte of the channel count.
        const std::size_t data = file.find("data") + 8, sides = std::size_t(file[22]);
        std::vector<double> samples;
        // One step covers a 16-bit sample of each side, of which only the first is read. An
        // incomplete frame at the end is left out.
        for (std::size_t at = data; at + 2 * sides <= file.size(); at += 2 * sides) {
            std::int16_t value;
            // The bytes may lie at an odd address, so they are copied and not read through a cast
            // pointer. WAV stores the low byte first, as the machine has to do too.
            std::memcpy(&value, file.data() + at, 2);
            samples.push_back(value / 32768.0);
        }
        return samples;
    }

    const TemporaryFolder _folder;
};

// The mean square of count samples beginning at from. The range must lie within the samples, and
// count must not be 0.
double Power(const std::vector<double>& samples, std::size_t from, std::size_t count) {
    return std::inner_product(samples.begin() + long(from), samples.begin() + long(from + count),
                              samples.begin() + long(from), 0.0) /
           double(count);
}

TEST_F(SoundBuilderTest, MakesWhatHasChangedAndNothingElse) {
    Write("tap", R"({ "layers": [ { "pitch": "a5", "decay": 0.05 } ] })");
    Write("tune", R"({ "tracks": { "uke": {} }, "parts": { "a": { "uke": "c4 e4 g4 c5" } } })");
    Write("gone", R"({ "layers": [ { "decay": 0.05 } ] })");
    ASSERT_EQ(Build(), "");
    const std::string tune = artkit::ReadFile(Clip("tune"));
    // Set back by an hour, the times show a rewrite even if the file system's clock is coarse or
    // the bytes come out the same.
    const auto longAgo = fs::file_time_type::clock::now() - std::chrono::hours(1);
    for (const char* name : {"tap", "tune"}) fs::last_write_time(Clip(name), longAgo);

    fs::remove(_folder / "content/sounds/gone.json");
    ASSERT_EQ(Build(), "");
    EXPECT_EQ(fs::last_write_time(Clip("tune")), longAgo);
    EXPECT_FALSE(fs::exists(Clip("gone")));

    // A changed instrument changes only the clips in which it plays.
    Write("instruments", R"({ "uke": [ { "wave": "string", "ring": 0.5 } ] })");
    ASSERT_EQ(Build(), "");
    // "tap" is made of layers and uses no instrument, so it has to keep its old time.
    EXPECT_EQ(fs::last_write_time(Clip("tap")), longAgo);
    EXPECT_NE(artkit::ReadFile(Clip("tune")), tune);
    Write("instruments", R"({ "uke": [ { "wave": "string", "ring": 1 } ] })");
    ASSERT_EQ(Build(), "");
    // The same sources must give the same bytes again, so anything random in the synthesis has to
    // repeat from build to build.
    EXPECT_EQ(artkit::ReadFile(Clip("tune")), tune);
}

TEST_F(SoundBuilderTest, NamesThePlaceOfEveryMistakeAndGoesOn) {
    // A place is line and column, both counted from 1. In the first case the second line starts
    // with a space, and the quote that opens "atack" is its 20th character. The brace within a
    // comment in the sixth case must not upset the search for the place.
    const struct {
        const char *text, *place, *what;
    } cases[] = {
        {"{ \"layers\": [\n { \"wave\": \"sine\", \"atack\": 1 } ] }", ":2:20: ", "atack"},
        {"{ \"layers\": [ { \"volume\": 1 },\n { \"volume\": -3 } ] }",
         ":2:4: ", "volume: must be a number from 0 to 4"},
        {"{ \"layers\": [ {\n", ":2:1: ", "syntax error"},
        {"{ }", ":1:1: ", "silent"},
        {"{ \"tracks\": { \"flute\": {} } }", ":1:15: ", "no instrument \"flute\""},
        {"{ \"tracks\": { \"uke\": {} }, // {\n \"parts\": { \"a\": { \"uke\": \"c4 d4 | e4 d4 c4\" } } }",
         ":2:20: ", "bar 2 has 3 steps for 4 beats"},
        {"{ \"tracks\": { \"uke\": {} }, \"parts\": { \"a\": {\n\"uke\": \"c4 h4\" } } }",
         ":2:1: ", "\"h4\" is neither"},
        {"{ \"tracks\": { \"uke\": {} }, \"parts\": { \"a\": { \"uke\": \"*\", \"chords\": \"C | Hm\" } } }",
         ":1:58: ", "\"Hm\""},
    };
    int number = 0;
    // The names bad0 to bad7 sort in the order of the cases, and the loop below pairs the first
    // line of the report with the first case and so on. Ten or more would break this for names
    // sorted as text, where bad10 comes before bad2.
    for (const auto& c : cases) Write("bad" + std::to_string(number++), c.text);
    Write("good", R"({ "layers": [ { "decay": 0.05 } ] })");
    const std::string mistakes = Build();
    EXPECT_TRUE(fs::exists(Clip("good")));
    std::size_t start = 0;
    for (const auto& c : cases) {
        const std::string line = mistakes.substr(start, mistakes.find('\n', start) - start);
        start += line.size() + 1;
        EXPECT_NE(line.find(c.place), std::string::npos) << line;
        EXPECT_NE(line.find(c.what), std::string::npos) << line;
    }
    // Nothing may follow the line of the last case: "good" adds no mistake, and each bad file
    // gives exactly one line.
    EXPECT_GE(start, mistakes.size());
}

TEST_F(SoundBuilderTest, StringsAreInTuneAndAllIsEquallyLoud) {
    Write("string", R"({ "tracks": { "uke": {} }, "parts": { "a": { "uke": "a4" } } })");
    Write("quiet", R"({ "layers": [ { "pitch": "a4", "decay": 1, "volume": 0.01 } ] })");
    Write("loud", R"({ "layers": [ { "wave": "square", "pitch": "a3", "decay": 1, "volume": 4, "drive": 5 } ] })");
    ASSERT_EQ(Build(), "");

    // The lag at which the string's wave is most like itself is its length, 44100 / 440 frames, here taken ten times.
    const std::vector<double> string = Samples("string");
    std::size_t best = 0;
    double most = 0;
    // One wave is about 100.2 frames long, so a lag in whole frames would tell its length only to
    // a hundredth; ten waves make that a thousandth. Nine waves, 902 frames, and eleven, 1102.5,
    // lie outside the range and cannot win.
    for (std::size_t lag = 960; lag < 1045; ++lag) {
        const double alike =
            std::inner_product(string.begin() + 4000, string.begin() + 12000, string.begin() + 4000 + long(lag), 0.0);
        if (alike > most) most = alike, best = lag;
    }
    EXPECT_NEAR(double(best), 10 * 44100 / 440.0, 1.1);

    for (const char* name : {"string", "quiet", "loud"}) {
        const std::vector<double> samples = Samples(name);
        // The first 8820 frames are 0.2 seconds. -19 dB is a mean square of about 0.0126, and it
        // has to come out within 3 dB although the volumes 0.01 and 4 are 52 dB apart.
        EXPECT_NEAR(10 * std::log10(Power(samples, 0, 8820)), -19, 3) << name;
        for (double sample : samples) ASSERT_LT(std::abs(sample), 0.9) << name;
        // A clip that broke off away from zero would end with a click.
        EXPECT_NEAR(samples.back(), 0, 0.001) << name;
    }
}

TEST_F(SoundBuilderTest, LoopsRingOnIntoTheirBeginning) {
    // The string is plucked just before the end: its sound has to go on at the beginning, without a step.
    Write("loop", R"({ "loop": true, "tempo": 240, "room": { "mix": 0.3 }, "tracks": { "uke": {} },
        "parts": { "a": { "uke": ". . . a4" } } })");
    ASSERT_EQ(Build(), "");
    const std::vector<double> loop = Samples("loop");
    // Four beats at tempo 240 last 60 / 240 = 0.25 seconds each, together 44100 frames. The
    // ringing string must not make the clip longer, or the loop would lose its beat.
    ASSERT_EQ(loop.size(), 44100u);
    const double before = Power(loop, loop.size() - 2000, 2000), after = Power(loop, 0, 2000);
    // The first three beats are rests, so sound at the beginning can only come from the note of
    // the fourth beat, carried over the end.
    EXPECT_GT(after, before / 4);
    double steepest = 0;
    for (std::size_t i = 1; i < loop.size(); ++i) steepest = std::max(steepest, std::abs(loop[i] - loop[i - 1]));
    // The seam from the last frame to the first is measured against the largest step within the
    // loop, which makes the limit independent of loudness.
    EXPECT_LT(std::abs(loop.front() - loop.back()), steepest / 2);
}

}  // namespace
