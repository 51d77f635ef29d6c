/*
 * Builds the part of a wave file from its format to its samples, either as plain 16-bit numbers or
 * packed into 4 bits each. Neither function writes the RIFF header, and `comment` must come as a
 * finished chunk, since it is put in as it is. For packing, each channel has a Packer that follows
 * the decoder's state step by step, so samples must reach it in order.
 */
#include "artkit/sound/wave_chunks.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <vector>

#include "artkit/sound/signal.h"

namespace artkit::sound {

namespace {

void Put(std::string& out, std::size_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.push_back(static_cast<char>(value >> (8 * i)));
}

// What one channel's decoder knows. Each step goes up or down by a share of the present width, which then changes.
class Packer {
public:
    // Writes the four bytes that open a block, from which a decoder can start afresh. The value is
    // set anew, but the width carries on from the block before.
    void Begin(std::int16_t sample, std::string& out) {
        _value = sample;
        Put(out, std::uint16_t(sample), 2);
        Put(out, std::size_t(_width), 1);
        Put(out, 0, 1);
    }

    // Returns a sign bit and three bits for the width, its half and its quarter. From value 0 and
    // width 7, sample 10 takes 7 and 3: the step is 6, the value becomes 10, and the width moves
    // six places on, to 13.
    unsigned Step(std::int16_t sample) {
        const int width = Widths[std::size_t(_width)];
        int distance = sample - _value;
        unsigned step = distance < 0 ? 8 : 0;
        distance = std::abs(distance);
        // The decoder adds this eighth in any case; it lies in the middle of what the three bits
        // leave open.
        int moved = width >> 3;
        for (unsigned bit = 4, part = unsigned(width); bit > 0; bit >>= 1, part >>= 1) {
            if (distance < int(part)) continue;
            step |= bit;
            distance -= int(part);
            moved += int(part);
        }
        // Follows what the decoder will have, not the true sample, so that rounding errors do not
        // pile up.
        _value = std::clamp(_value + (step & 8 ? -moved : moved), -32768, 32767);
        constexpr int changes[] = {-1, -1, -1, -1, 2, 4, 6, 8};
        _width = std::clamp(_width + changes[step & 7], 0, int(Widths.size()) - 1);
        return step;
    }

private:
    // The format fixes these numbers; a decoder uses the same ones.
    static constexpr std::array<int, 89> Widths = {
        7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
        31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
        130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
        544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
        2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
        9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
    // `_width` is a place in Widths, not the width itself.
    int _value = 0, _width = 0;
};

}  // namespace

std::string PlainChunks(std::span<const std::int16_t> samples, std::size_t channels, const std::string& comment) {
    std::string out = "fmt ";
    Put(out, 16, 4);
    Put(out, 1, 2);
    Put(out, channels, 2);
    Put(out, SampleRate, 4);
    Put(out, SampleRate * channels * 2, 4);
    Put(out, channels * 2, 2);
    Put(out, 16, 2);
    out += comment + "data";
    Put(out, samples.size() * 2, 4);
    out.reserve(out.size() + samples.size() * 2);
    for (const std::int16_t sample : samples) Put(out, std::uint16_t(sample), 2);
    return out;
}

std::string PackedChunks(std::span<const std::int16_t> samples, std::size_t channels, const std::string& comment) {
    // A block begins with a whole sample of each channel; then come 8 steps of each in turn.
    constexpr std::size_t blockSize = 1024, blockFrames = (blockSize - 4) * 2 + 1;
    const std::size_t frames = samples.size() / channels;
    // Past the end come zeros, which fill up the last block.
    const auto sample = [&](std::size_t frame, std::size_t channel) {
        return frame < frames ? samples[frame * channels + channel] : std::int16_t(0);
    };
    std::string data;
    std::vector<Packer> packers(channels);
    for (std::size_t start = 0; start < frames; start += blockFrames) {
        for (std::size_t channel = 0; channel < channels; ++channel)
            packers[channel].Begin(sample(start, channel), data);
        for (std::size_t frame = start + 1; frame < start + blockFrames; frame += 8)
            for (std::size_t channel = 0; channel < channels; ++channel)
                for (std::size_t i = 0; i < 8; i += 2) {
                    // Taken in a statement of its own because Step changes the packer, and the
                    // operands of | have no fixed order. The earlier sample goes into the low
                    // half: 3, then 10, gives A3.
                    const unsigned first = packers[channel].Step(sample(frame + i, channel));
                    Put(data, first | packers[channel].Step(sample(frame + i + 1, channel)) << 4, 1);
                }
    }

    std::string out = "fmt ";
    Put(out, 20, 4);
    Put(out, 17, 2);
    Put(out, channels, 2);
    Put(out, SampleRate, 4);
    // Multiplies first to keep the fraction: two channels give 44251 bytes a second, against
    // 176400 for plain samples.
    Put(out, SampleRate * blockSize * channels / blockFrames, 4);
    Put(out, blockSize * channels, 2);
    Put(out, 4, 2);
    Put(out, 2, 2);
    Put(out, blockFrames, 2);
    // Tells the true length without the zeros: 3000 frames fill two blocks of 2041, which hold
    // 4082.
    out += "fact";
    Put(out, 4, 4);
    Put(out, frames, 4);
    out += comment + "data";
    Put(out, data.size(), 4);
    return out + data;
}

}  // namespace artkit::sound
