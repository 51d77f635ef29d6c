/*
 * Packs generated stereo music into an Ogg file and reads it back with the game's own reader.
 * Size, stamp, length and noise are checked, once with equal sides and once with different ones.
 */
#include "artkit/sound/sound_files.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/sound/ogg_reader.h"

namespace {

TEST(SoundFiles, TheGameReadsPackedMusicToTheFrameAndWithoutHiss) {
    namespace sound = artkit::sound;
    const std::string stamp(sound::StampSize, 'a');
    for (const double rightPitch : {0.06, 0.025}) {  // one side, and two
        // The extra 123 frames keep the length from being a round number, so padding left at the
        // end would show.
        sound::Stereo music(sound::SampleRate + 123);
        for (std::size_t i = 0; i < music.Frames(); ++i) {
            music.Left[i] = float(0.3 * std::sin(double(i) * 0.06));
            music.Right[i] = float(0.3 * std::sin(double(i) * rightPitch));
        }
        const std::string file = sound::OggFile(music, stamp);
        // 16-bit stereo takes 4 bytes a frame; the file must stay below a tenth of that.
        EXPECT_LT(file.size(), music.Frames() * 4 / 10);
        EXPECT_EQ(sound::StampIn(file.substr(0, sound::StampedStart)), stamp);

        const std::vector<std::int16_t> heard = OggReader(file).ReadAll();
        ASSERT_EQ(heard.size(), music.Frames() * 2);  // or loops would stumble
        double power = 0, noise = 0;
        for (std::size_t i = 0; i < heard.size(); ++i) {
            // Left and right alternate in heard, so i / 2 is the frame.
            const double wanted = (i % 2 ? music.Right : music.Left)[i / 2];
            power += wanted * wanted;
            noise += std::pow(wanted - heard[i] / 32767.0, 2);
        }
        // 25 dB means noise below about 1/316 of the music's power.
        EXPECT_GT(10 * std::log10(power / noise), 25);
        EXPECT_THROW(OggReader(std::string_view(file).substr(0, 1000)), std::runtime_error);
    }
}

}  // namespace
