/*
 * Mixes, filters, echoes and measures stereo samples in memory. Filter and Room remember what went
 * before, so they need samples strictly in order, and each channel takes a filter of its own. The
 * `loop` flags treat a buffer as a ring: mixing wraps around its end, and the room and the rumble
 * filter run ahead, so that they reach the first frame with the loop's end still in them.
 */
#include "artkit/sound/signal.h"

#include <algorithm>
#include <cmath>

namespace artkit::sound {

void Stereo::Resize(std::size_t frames) {
    Left.resize(frames);
    Right.resize(frames);
}

void Stereo::Scale(float gain) {
    for (auto* side : {&Left, &Right})
        for (float& sample : *side) sample *= gain;
}

void Stereo::Mix(const Stereo& sound, std::size_t start, float left, float right, bool loop) {
    if (!loop && start + sound.Frames() > Frames()) Resize(start + sound.Frames());
    // A loop keeps its length, so it must already have frames here.
    std::size_t at = loop ? start % Frames() : start;
    for (std::size_t i = 0; i < sound.Frames();) {
        // Each run stops at the end of the source or of the buffer, whichever comes first. 130
        // frames mixed into a loop of 100 from frame 90 go in as runs of 10, 100 and 20.
        const std::size_t count = std::min(sound.Frames() - i, Frames() - at);
        for (std::size_t k = 0; k < count; ++k) {
            Left[at + k] += sound.Left[i + k] * left;
            Right[at + k] += sound.Right[i + k] * right;
        }
        i += count;
        at = 0;
    }
}

std::size_t FramesOf(double seconds) {
    return static_cast<std::size_t>(std::lround(std::max(0.0, seconds) * SampleRate));
}
float FromDecibels(double decibels) {
    return static_cast<float>(std::pow(10.0, decibels / 20));
}

double Noise::Next() {
    _state ^= _state << 13;
    _state ^= _state >> 7;
    _state ^= _state << 17;
    return static_cast<double>(static_cast<std::int64_t>(_state)) / 9223372036854775808.0;
}

void Filter::Tune(double hertz, double resonance) {
    // The tangent grows without bound towards half the sample rate, so the pitch is held between
    // 10 and 19845 Hz. Tuning leaves the memories alone, which lets a running filter go on from
    // where it was.
    const double g = std::tan(Pi * std::clamp(hertz, 10.0, SampleRate * 0.45) / SampleRate);
    _damping = 1 / resonance;
    _a1 = 1 / (1 + g * (g + _damping));
    _a2 = g * _a1;
    _a3 = g * _a2;
}

void Filter::Feed(double input) {
    const double rest = input - _memory2;
    _band = _a1 * _memory1 + _a2 * rest;
    _low = _memory2 + _a2 * _memory1 + _a3 * rest;
    _high = input - _damping * _band - _low;
    // The memories change last, because the outputs are worked out from their old values.
    _memory1 = 2 * _band - _memory1;
    _memory2 = 2 * _low - _memory2;
}

Room::Room(double seconds) {
    // The echoes' lengths have no common factors, so that the echoes never fall together into a tone.
    constexpr std::array<int, 8> lengths = {1117, 1277, 1447, 1579, 1747, 1913, 2089, 2281};
    for (std::size_t i = 0; i < _echoes.size(); ++i) {
        _echoes[i].Line.resize(lengths[i]);
        // Makes an echo fall to a thousandth (-60 dB) after `seconds`. For one second, the line of
        // 1117 samples gets about 0.84 a round; longer lines get less, so that they fade equally
        // fast.
        _echoes[i].Gain = static_cast<float>(std::pow(10.0, -3.0 * lengths[i] / SampleRate / seconds));
    }
}

void Room::Process(float inLeft, float inRight, float& outLeft, float& outRight) {
    constexpr float softness = 0.35f;  // a room's walls take the high tones first
    std::array<float, 8> heard;
    float sum = 0;
    for (std::size_t i = 0; i < _echoes.size(); ++i) {
        Echo& echo = _echoes[i];
        echo.Damped += (1 - softness) * (echo.Line[echo.Position] - echo.Damped);
        heard[i] = echo.Damped * echo.Gain;
        sum += heard[i];
    }
    outLeft = outRight = 0;
    for (std::size_t i = 0; i < _echoes.size(); ++i) {
        Echo& echo = _echoes[i];
        const bool left = i % 2 == 0;
        const float sign = i / 2 % 2 == 0 ? 1.0f : -1.0f;
        (left ? outLeft : outRight) += heard[i] * sign;
        // Each line gets back its own echo less a quarter of the sum of all eight. This spreads
        // the sound without changing its energy: eight equal echoes v come back as v - 2v = -v. It
        // needs the whole sum, hence the two passes.
        echo.Line[echo.Position] = (left ? inLeft : inRight) + heard[i] - sum * 0.25f;
        if (++echo.Position == echo.Line.size()) echo.Position = 0;
    }
}

void AddRoom(Stereo& sound, const Stereo& send, double seconds, double mix, bool loop) {
    if (!loop) sound.Resize(std::max(sound.Frames(), send.Frames() + FramesOf(seconds)));
    Room room(seconds);
    const float gain = static_cast<float>(mix);
    float left = 0, right = 0;
    // This pass only fills the lines; its output is dropped.
    if (loop)
        for (std::size_t i = 0; i < send.Frames(); ++i) room.Process(send.Left[i], send.Right[i], left, right);
    for (std::size_t i = 0; i < sound.Frames(); ++i) {
        const bool fed = i < send.Frames();
        room.Process(fed ? send.Left[i] : 0, fed ? send.Right[i] : 0, left, right);
        sound.Left[i] += left * gain;
        sound.Right[i] += right * gain;
    }
}

void RemoveRumble(Stereo& sound, bool loop) {
    for (auto* side : {&sound.Left, &sound.Right}) {
        Filter filter;
        filter.Tune(35, 0.7);
        // Settles the filter on the last half second, or on the whole of a shorter loop, before
        // the samples are overwritten.
        if (loop)
            for (std::size_t i = side->size() - std::min(side->size(), FramesOf(0.5)); i < side->size(); ++i)
                filter.Feed((*side)[i]);
        for (float& sample : *side) {
            filter.Feed(sample);
            sample = static_cast<float>(filter.High());
        }
    }
}

double Loudness(const Stereo& sound, bool loop) {
    // Weighs the tones as they are heard: the ear, and a phone's loudspeaker, hear little below 150 Hz and a bit more
    // above 1500 Hz.
    std::vector<double> power(sound.Frames());
    for (const auto* side : {&sound.Left, &sound.Right}) {
        Filter lows, highs;
        lows.Tune(150, 0.7);
        highs.Tune(1500, 0.7);
        for (std::size_t i = 0; i < side->size(); ++i) {
            lows.Feed((*side)[i]);
            highs.Feed(lows.High());
            const double heard = lows.High() + 0.5 * highs.High();
            power[i] += heard * heard / 2;
        }
    }
    const std::size_t window = loop ? power.size() : FramesOf(0.2);
    // The floor keeps the logarithm finite: silence gives -120 dB.
    double sum = 0, most = 1e-12;
    for (std::size_t i = 0; i < power.size(); ++i) {
        sum += power[i];
        if (i >= window) sum -= power[i - window];
        // A sound shorter than the window is still divided by the whole window, so 0.1 s of steady
        // noise measures 3 dB less than 0.2 s.
        most = std::max(most, sum / static_cast<double>(window));
    }
    return 10 * std::log10(most);
}

float Peak(const Stereo& sound) {
    float peak = 0;
    for (const auto* side : {&sound.Left, &sound.Right})
        for (float sample : *side) peak = std::max(peak, std::abs(sample));
    return peak;
}

void Limit(Stereo& sound) {
    constexpr float knee = 0.6f, top = 0.89f;
    for (auto* side : {&sound.Left, &sound.Right})
        for (float& sample : *side) {
            const float size = std::abs(sample);
            // The slope of tanh begins at 1, so the curve leaves the knee without a corner and
            // nears `top`: 0.89 becomes about 0.82.
            if (size > knee)
                sample = std::copysign(knee + (top - knee) * std::tanh((size - knee) / (top - knee)), sample);
        }
}

}  // namespace artkit::sound
