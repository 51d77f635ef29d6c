/*
 * Adds up the sounding channels in floats, one block at a time, then bends the peaks and writes
 * 16-bit samples. `Start` fills a free channel and hands it over through `IsFree`, and `Add` gives
 * it back the same way once the sound has ended or faded out. In between, the game's thread
 * changes only atomics, which the mixer picks up at its next block.
 */
#include "engine/sound/sound_mixer.h"

#include <algorithm>
#include <cmath>

int SoundMixer::Start(const std::int16_t* samples, std::size_t frames, std::size_t frame, bool loop, Gains gains) {
    for (int i = 0; i < Channels; ++i) {
        Channel& channel = _channels[std::size_t(i)];
        if (!IsFree(i)) continue;
        channel.Samples = samples;
        channel.Frames = frames;
        channel.Next = std::min(frame, frames);
        // Samples in the middle of a sound may be far from zero, so starting there at full volume
        // would click; from 0 the first block fades in.
        channel.Now = frame == 0 ? gains : Gains{0, 0};
        channel.IsWanted.store(true, std::memory_order_relaxed);
        Set(i, loop, gains);
        // This must come last: the release makes the plain fields above visible to the mixer,
        // which reads `IsFree` with acquire before it touches them.
        channel.IsFree.store(false, std::memory_order_release);
        return i;
    }
    return -1;
}

void SoundMixer::Set(int index, bool loop, Gains gains) {
    Channel& channel = _channels[std::size_t(index)];
    channel.IsLoop.store(loop, std::memory_order_relaxed);
    channel.Left.store(gains.Left, std::memory_order_relaxed);
    channel.Right.store(gains.Right, std::memory_order_relaxed);
}

void SoundMixer::Render(std::int16_t* out, std::size_t frames) {
    // `_sum` has room for one block, so 1200 frames are rendered as 512, 512 and 176.
    while (frames > 0) {
        const std::size_t count = std::min(frames, Block);
        RenderBlock(out, count);
        out += count * 2;
        frames -= count;
    }
}

void SoundMixer::RenderBlock(std::int16_t* out, std::size_t frames) {
    std::fill_n(_sum.begin(), frames * 2, 0.0f);
    const bool isHeld = _isHeld.load(std::memory_order_relaxed);
    for (Channel& channel : _channels)
        if (!channel.IsFree.load(std::memory_order_acquire)) Add(channel, frames, isHeld);
    for (std::size_t i = 0; i < frames * 2; ++i) {
        // Many sounds at once are louder than a sample can be, so their peaks are flattened instead of cut off.
        constexpr float knee = 0.7f;
        const float size = std::abs(_sum[i]);
        // A sum of 1.0 becomes 0.7 + 0.3 * tanh(1), about 0.93. The result never passes 1, so it
        // fits 16 bits however many sounds play.
        const float bent = size <= knee ? size : knee + (1 - knee) * std::tanh((size - knee) / (1 - knee));
        out[i] = std::int16_t(std::copysign(bent, _sum[i]) * 32767);
    }
}

void SoundMixer::Add(Channel& channel, std::size_t frames, bool isHeld) {
    const bool isWanted = channel.IsWanted.load(std::memory_order_relaxed);
    const bool isLoop = channel.IsLoop.load(std::memory_order_relaxed);
    const bool isHeard = isWanted && !isHeld;
    const Gains goal =
        isHeard ? Gains{channel.Left.load(std::memory_order_relaxed), channel.Right.load(std::memory_order_relaxed)}
                : Gains{0, 0};
    const Gains from = channel.Now;
    channel.Now = goal;
    // A sound just held or stopped is still mixed for one block while it fades; after that a held
    // one no longer moves on. A wanted sound at volume 0 counts as heard, so it keeps its pace.
    const bool isSilent = from.Left == 0 && from.Right == 0 && !isHeard;
    if (!isSilent) {
        // Gliding from 0 to 1 over 512 frames, the last frame gets 511/512, and the next block
        // begins at exactly 1.
        const float left = (goal.Left - from.Left) / float(frames), right = (goal.Right - from.Right) / float(frames);
        for (std::size_t i = 0; i < frames; ++i) {
            if (channel.Next >= channel.Frames) {
                if (!isLoop) break;
                channel.Next = 0;
            }
            const std::int16_t* sample = channel.Samples + 2 * channel.Next++;
            _sum[2 * i] += float(sample[0]) * (1 / 32768.0f) * (from.Left + left * float(i));
            _sum[2 * i + 1] += float(sample[1]) * (1 / 32768.0f) * (from.Right + right * float(i));
        }
    }
    // Nothing may touch the channel after this, as the game can refill it at once. A looping sound
    // that stands at its end stays taken and wraps in the next block.
    if (!isWanted || (channel.Next >= channel.Frames && !isLoop)) channel.IsFree.store(true, std::memory_order_release);
}
