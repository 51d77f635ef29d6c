/*
 * Packs two fading tones as ADPCM and decodes them with a separate, approximate reader, so that an
 * error shared by packer and reader is less likely to go unnoticed. Number reads the header
 * fields, Unpacked rebuilds the samples block by block, and the test compares size, length and
 * noise.
 */
#include "artkit/sound/wave_chunks.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "artkit/sound/signal.h"

using namespace artkit::sound;

namespace {

// Puts together a number stored with its low byte first, going from the last byte down: 34 12
// becomes 0x1234.
std::size_t Number(const std::string& file, std::size_t at, std::size_t size) {
    std::size_t value = 0;
    for (std::size_t i = size; i-- > 0;) value = value << 8 | std::uint8_t(file[at + i]);
    return value;
}

/// Reads packed sounds as players do, by the format's own description.
std::vector<int> Unpacked(const std::string& chunks) {
    // The offsets count from the start of the "fmt " chunk, since no RIFF header precedes it here.
    const std::size_t channels = Number(chunks, 10, 2), block = Number(chunks, 20, 2);
    const std::size_t data = chunks.find("data") + 8;
    std::vector<int> samples;
    // Reads to the end of the string, so "data" has to be the last chunk and consist of whole
    // blocks.
    for (std::size_t start = data; start < chunks.size(); start += block) {
        const std::size_t first = samples.size();
        samples.resize(first + Number(chunks, 26, 2) * channels);
        for (std::size_t channel = 0; channel < channels; ++channel) {
            // Each block opens with its first sample and step index for each channel, so it can be
            // decoded without the block before it.
            int value = std::int16_t(Number(chunks, start + channel * 4, 2)),
                index = int(Number(chunks, start + channel * 4 + 2, 1));
            std::size_t to = first + channel;
            samples[to] = value;
            // After the opening, channels take turns with four bytes each, which hold eight
            // samples of four bits.
            for (std::size_t group = start + 4 * channels; group < start + block; group += 4 * channels)
                for (std::size_t i = 0; i < 8; ++i) {
                    // The low half of a byte comes first.
                    const unsigned step = std::uint8_t(chunks[group + channel * 4 + i / 2]) >> (i % 2 * 4) & 15;
                    // Each width is a tenth wider than the one before, from 7 on: nearly, so this reader is a little
                    // off.
                    const double width = 7 * std::pow(1.1, index);
                    // Bit 8 is the sign, the lower three bits the size. At index 0 the width is 7,
                    // so step 7 adds 7 * 7.5 / 4 = 13 and step 15 takes 13 away; both raise the
                    // index to 8.
                    value += int((step & 8 ? -1 : 1) * width * ((step & 7) + 0.5) / 4);
                    index = std::clamp(index + std::array{-1, -1, -1, -1, 2, 4, 6, 8}[step & 7], 0, 88);
                    samples[to += channels] = value;
                }
        }
    }
    return samples;
}

TEST(WaveChunks, PackedSoundsStayClose) {
    std::vector<std::int16_t> samples;
    for (int i = 0; i < 2 * SampleRate; ++i) {
        const double fade = std::exp(-i * 2.0 / SampleRate);
        samples.push_back(std::int16_t(12000 * fade * std::sin(i * 0.06)));
        samples.push_back(std::int16_t(9000 * fade * std::sin(i * 0.025)));
    }
    const std::string packed = PackedChunks(samples, 2, "");
    // Four bits for sixteen are a share of 0.25; the rest is room for headers.
    EXPECT_LT(packed.size(), samples.size() * 2 * 0.26);
    EXPECT_EQ(Number(packed, packed.find("fact") + 8, 4), samples.size() / 2);
    const std::vector<int> unpacked = Unpacked(packed);
    // The last block may be padded, which is why "fact" tells the true number of frames.
    ASSERT_GE(unpacked.size(), samples.size());
    double power = 0, noise = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        power += samples[i] * double(samples[i]);
        noise += std::pow(samples[i] - unpacked[i], 2);
    }
    EXPECT_GT(10 * std::log10(power / noise), 20);
}

}  // namespace
