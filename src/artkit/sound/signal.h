#pragma once

// The small parts that every sound is made of: a stereo buffer, a filter, a room and a few measures. None of them knows
// of files or notes.

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace artkit::sound {

constexpr int SampleRate = 44100;
constexpr double Pi = 3.14159265358979323846;

struct Stereo {
    std::vector<float> Left;
    std::vector<float> Right;

    Stereo() = default;
    explicit Stereo(std::size_t frames) : Left(frames), Right(frames) {}
    std::size_t Frames() const { return Left.size(); }
    void Resize(std::size_t frames);
    void Scale(float gain);
    /// Adds `sound` from frame `start` on. In a loop, what passes the end goes on at the beginning.
    void Mix(const Stereo& sound, std::size_t start, float left, float right, bool loop);
};

std::size_t FramesOf(double seconds);
float FromDecibels(double decibels);

/// Random numbers that are the same on every machine, so that the same description gives the same file.
class Noise {
public:
    explicit Noise(std::uint64_t seed) : _state(seed * 0x9E3779B97F4A7C15ull + 0x2545F4914F6CDD1Dull) {}
    double Next();  // from -1 to 1

private:
    std::uint64_t _state;
};

/// A filter of two poles that gives low, band and high pass at once. It may be retuned while it runs, without a click.
class Filter {
public:
    void Tune(double hertz, double resonance);
    void Feed(double input);
    double Low() const { return _low; }
    double Band() const { return _damping * _band; }
    double High() const { return _high; }

private:
    double _damping = 1, _a1 = 0, _a2 = 0, _a3 = 0;
    double _memory1 = 0, _memory2 = 0;
    double _low = 0, _band = 0, _high = 0;
};

/// The echo of a small warm room: eight echoes of unlike lengths that feed each other.
class Room {
public:
    explicit Room(double seconds);
    void Process(float inLeft, float inRight, float& outLeft, float& outRight);

private:
    struct Echo {
        std::vector<float> Line;
        std::size_t Position = 0;
        float Gain = 0;
        float Damped = 0;
    };
    std::array<Echo, 8> _echoes;
};

/// Adds the echo of a room to a sound; `send` is the sound that the room echoes. At the beginning of a loop, the room
/// still echoes the loop's end.
void AddRoom(Stereo& sound, const Stereo& send, double seconds, double mix, bool loop);

/// Takes out the low tones that no phone plays, and the offset that makes a sound end with a click.
void RemoveRumble(Stereo& sound, bool loop);

/// Returns how loud a sound is to the ear, in decibels of full scale: its loudest fifth of a second, or all of a loop.
double Loudness(const Stereo& sound, bool loop);
float Peak(const Stereo& sound);

/// Rounds off samples that would pass full scale; quieter ones stay as they are.
void Limit(Stereo& sound);

}  // namespace artkit::sound
