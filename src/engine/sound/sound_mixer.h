#pragma once
#include <array>
#include <atomic>
#include <cstddef>
#include <cstdint>

/// Mixes all sounds. `Render` runs on the device's own thread and never waits for the game's: a channel belongs to the
/// game while it is free, and to the mixer from `Start` until it is free again.
class SoundMixer {
public:
    static constexpr int Rate = 44100;  // frames per second, always two sides of 16 bits
    static constexpr int Channels = 64;

    struct Gains {
        float Left = 1, Right = 1;
    };

    /// Plays a sound from `frame` on, and answers its channel, or -1 when all are taken. A sound fades in unless it is
    /// played from its beginning. The samples must stay until the channel is free.
    int Start(const std::int16_t* samples, std::size_t frames, std::size_t frame, bool loop, Gains gains);
    /// Changes a sound's volumes, even every frame: the mixer glides from one to the next.
    void Set(int channel, bool loop, Gains gains);
    /// Fades a sound out within a hundredth of a second, which avoids a click, and frees the channel.
    void Stop(int channel) { _channels[std::size_t(channel)].IsWanted.store(false, std::memory_order_relaxed); }
    bool IsFree(int channel) const { return _channels[std::size_t(channel)].IsFree.load(std::memory_order_acquire); }
    bool IsLooping(int channel) const { return _channels[std::size_t(channel)].IsLoop.load(std::memory_order_relaxed); }
    /// True while the application is away: every sound then holds its place in silence.
    void SetHeld(bool held) { _isHeld.store(held, std::memory_order_relaxed); }

    void Render(std::int16_t* out, std::size_t frames);

private:
    static constexpr std::size_t Block = 512;

    struct Channel {
        std::atomic<bool> IsFree = true, IsWanted = false, IsLoop = false;
        std::atomic<float> Left = 0, Right = 0;  // the volumes to glide to
        const std::int16_t* Samples = nullptr;
        std::size_t Frames = 0, Next = 0;
        Gains Now;  // the volumes at the moment
    };
    void RenderBlock(std::int16_t* out, std::size_t frames);
    void Add(Channel& channel, std::size_t frames, bool isHeld);

    std::array<Channel, Channels> _channels;
    std::array<float, Block * 2> _sum;
    std::atomic<bool> _isHeld = false;
};
