#include "artkit/sound/instrument.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <cmath>

namespace artkit::sound {

namespace {

constexpr double DefaultRelease = 0.06;
constexpr std::array<std::string_view, 7> SourceNames = {"sine", "triangle", "square", "saw", "noise", "string", "bar"};

/// Returns the correction that rounds the corner of a wave's jump over two samples: without it high notes sound like a
/// cheap toy.
double Corner(double phase, double step) {
    if (phase < step) {
        const double t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const double t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

/// Runs a filter over the samples. With two frequencies in `sweep`, the filter glides from the first to the second.
template <typename Output>
void Run(std::vector<float>& samples, const std::vector<double>& sweep, double resonance, Output output) {
    if (sweep.empty()) return;
    Filter filter;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        if (i % 32 == 0) {
            double hertz = sweep[0];
            if (sweep.size() > 1) {
                const double seconds = sweep.size() > 2 ? sweep[2] : static_cast<double>(samples.size()) / SampleRate;
                const double t = std::min(1.0, static_cast<double>(i) / SampleRate / seconds);
                hertz *= std::pow(sweep[1] / sweep[0], t);
            }
            if (i == 0 || sweep.size() > 1) filter.Tune(hertz, resonance);
        }
        filter.Feed(samples[i]);
        samples[i] = static_cast<float>(output(filter));
    }
}

}  // namespace

double HertzOf(double pitch) {
    return 440 * std::pow(2.0, (pitch - 69) / 12);
}

std::optional<double> PitchOf(std::string_view text) {
    constexpr std::array<int, 7> steps = {9, 11, 0, 2, 4, 5, 7};  // semitones above C of the notes a to g
    if (text.size() < 2) return {};
    const int letter = std::tolower(static_cast<unsigned char>(text[0]));
    if (letter < 'a' || letter > 'g') return {};
    int pitch = steps[static_cast<std::size_t>(letter - 'a')];
    text.remove_prefix(1);
    if (text[0] == '#' || text[0] == 'b') {
        pitch += text[0] == '#' ? 1 : -1;
        text.remove_prefix(1);
    }
    if (text.size() != 1 || text[0] < '0' || text[0] > '8') return {};
    return pitch + 12 * (text[0] - '0' + 1);
}

Layer::Layer(Members description) {
    const std::string wave = description.Text("wave", "sine");
    const auto source = std::find(SourceNames.begin(), SourceNames.end(), wave);
    if (source == SourceNames.end())
        description.Fail("wave", fmt::format("must be one of {}", fmt::join(SourceNames, ", ")));
    Wave = static_cast<Source>(source - SourceNames.begin());

    if (const std::string pitch = description.Text("pitch"); !pitch.empty()) {
        Pitch = PitchOf(pitch);
        if (!Pitch) description.Fail("pitch", "must be a note such as c4 or f#5");
    }
    Shift = description.Number("shift", 0, -60, 60);
    Volume = description.Number("volume", 1, 0, 4);
    Pan = description.Number("pan", 0, -1, 1);
    At = description.Number("at", 0, 0, 60);

    Attack = description.Number("attack", Attack, 0, 60);
    Hold = description.Number("hold", 0, 0, 60);
    Decay = description.Number("decay", 0, 0, 60);
    Sustain = description.Number("sustain", Decay > 0 ? 0 : 1, 0, 1);
    if (description.Has("release")) Release = description.Number("release", 0, 0, 60);

    Slide = description.Pairs("slide");
    if (const auto vibrato = description.Numbers("vibrato", 2); !vibrato.empty()) {
        VibratoHertz = vibrato[0];
        VibratoDepth = vibrato.size() > 1 ? vibrato[1] : 0.2;
    }
    if (const auto tremolo = description.Numbers("tremolo", 2); !tremolo.empty()) {
        TremoloHertz = tremolo[0];
        TremoloDepth = tremolo.size() > 1 ? tremolo[1] : 0.3;
    }
    for (auto [name, sweep] : {std::pair{"lowpass", &LowPass}, {"highpass", &HighPass}, {"bandpass", &BandPass}}) {
        *sweep = description.Numbers(name, 3);
        for (double value : *sweep)
            if (value <= 0) description.Fail(name, "takes hertz, or hertz from, hertz to and seconds, all above 0");
    }
    Resonance = description.Number("resonance", Resonance, 0.3, 40);
    Drive = description.Number("drive", 0, 0, 20);

    Ring = description.Number("ring", Ring, 0.01, 20);
    Bright = description.Number("bright", Bright, 0, 1);
    Pluck = description.Number("pluck", Pluck, 0.02, 0.5);
    for (Members partial : description.Objects("partials")) {
        Partials.push_back({partial.Number("ratio", 1, 0.1, 40), partial.Number("volume", 1, 0, 4),
                            partial.Number("ring", Ring, 0.001, 20)});
        partial.End();
    }
    if (Wave == Source::Bar && Partials.empty())
        // The overtones of a free bar of metal or wood, which are the same in every glockenspiel and marimba.
        Partials = {{1, 1, Ring}, {2.756, 0.35, Ring * 0.4}, {5.404, 0.18, Ring * 0.15}, {8.933, 0.08, Ring * 0.06}};
    if ((Wave == Source::String || Wave == Source::Bar) && (!Slide.empty() || VibratoDepth > 0))
        description.Fail("wave", "strings and bars keep their pitch: no slide, no vibrato");
    description.End();
}

double Layer::NaturalEnd() const {
    double end = Decay > 0 && Sustain == 0 ? Attack + Hold + Decay : 1e9;
    if (Wave == Source::String) end = std::min(end, Ring);
    if (Wave == Source::Bar) {
        double longest = 0;
        for (const Partial& partial : Partials) longest = std::max(longest, partial.Ring);
        end = std::min(end, longest);
    }
    return end;
}

double Layer::End(double length) const {
    return At + (RingsOn() ? NaturalEnd() : std::min(NaturalEnd(), length + Release.value_or(DefaultRelease)));
}

double Layer::Envelope(double time, double length) const {
    // Notes swell and fade as quarter waves, so that a loop whose end fades into its beginning stays as loud as before.
    double level = time < Attack ? std::sin(Pi / 2 * time / Attack) : 1;
    if (const double falling = time - Attack - Hold; Decay > 0 && falling > 0) {
        const double t = falling / Decay;
        level *= t < 1 ? Sustain + (1 - Sustain) * (std::exp(-6.9 * t) - 0.001) / 0.999 : Sustain;
    }
    const double release = Release.value_or(DefaultRelease);
    if (const double after = time - length; after > 0 && !RingsOn())
        level *= after < release ? std::cos(Pi / 2 * after / release) : 0;
    return level;
}

double Layer::SlideAt(double time) const {
    std::pair<double, double> before = {0, Slide.empty() || Slide[0].first > 0 ? 0 : Slide[0].second};
    for (const auto& point : Slide) {
        if (time < point.first)
            return before.second +
                   (point.second - before.second) * (time - before.first) / (point.first - before.first);
        before = point;
    }
    return before.second;
}

void Layer::Render(Stereo& out, double pitch, double length, std::uint64_t seed) const {
    const double seconds = End(length) - At;
    std::vector<float> samples = Raw(Pitch.value_or(pitch) + Shift, FramesOf(seconds), seed);
    if (Drive > 0)
        for (float& sample : samples)
            sample = static_cast<float>(std::tanh(sample * (1 + Drive)) / std::tanh(1 + Drive));
    Run(samples, HighPass, Resonance, [](const Filter& filter) { return filter.High(); });
    Run(samples, BandPass, Resonance, [](const Filter& filter) { return filter.Band(); });
    Run(samples, LowPass, Resonance, [](const Filter& filter) { return filter.Low(); });

    // Sounds that ring on have to end too: their last hundredth of a second fades to nothing.
    const double fade = std::min(0.01, seconds / 4);
    const std::size_t start = FramesOf(At);
    if (out.Frames() < start + samples.size()) out.Resize(start + samples.size());
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const double time = static_cast<double>(i) / SampleRate;
        double level = Volume * Envelope(time, length) * std::min(1.0, (seconds - time) / fade);
        if (TremoloDepth > 0) level *= 1 - TremoloDepth * (0.5 - 0.5 * std::cos(2 * Pi * TremoloHertz * time));
        const double sample = samples[i] * level;
        out.Left[start + i] += static_cast<float>(sample * std::min(1.0, 1 - Pan));
        out.Right[start + i] += static_cast<float>(sample * std::min(1.0, 1 + Pan));
    }
}

std::vector<float> Layer::Raw(double pitch, std::size_t frames, std::uint64_t seed) const {
    if (Wave == Source::String) return PluckedString(HertzOf(pitch), frames, seed);
    if (Wave == Source::Bar) return StruckBar(HertzOf(pitch), frames);
    std::vector<float> samples(frames);
    if (Wave == Source::Noise) {
        Noise noise(seed);
        for (float& sample : samples) sample = static_cast<float>(noise.Next());
        return samples;
    }
    const bool steady = Slide.empty() && VibratoDepth == 0;
    double phase = 0, step = HertzOf(pitch) / SampleRate;
    for (std::size_t i = 0; i < frames; ++i) {
        if (!steady && i % 8 == 0) {
            const double time = static_cast<double>(i) / SampleRate;
            const double swing = VibratoDepth * std::min(1.0, time / 0.3) * std::sin(2 * Pi * VibratoHertz * time);
            step = std::min(0.45, HertzOf(pitch + SlideAt(time) + swing) / SampleRate);
        }
        double value = 0;
        switch (Wave) {
            case Source::Triangle:
                value = 1 - 4 * std::abs(phase - 0.5);
                break;
            case Source::Saw:
                value = 2 * phase - 1 - Corner(phase, step);
                break;
            case Source::Square:
                value = (phase < 0.5 ? 1 : -1) + Corner(phase, step) -
                        Corner(phase < 0.5 ? phase + 0.5 : phase - 0.5, step);
                break;
            default:
                value = std::sin(2 * Pi * phase);
                break;
        }
        samples[i] = static_cast<float>(value);
        phase += step;
        if (phase >= 1) phase -= 1;
    }
    return samples;
}

/// Makes the sound of a plucked string from a wave in a delay line. On each round the wave loses a little, its high
/// tones first, as on a real string.
std::vector<float> Layer::PluckedString(double hertz, std::size_t frames, std::uint64_t seed) const {
    const double turn = 2 * Pi * hertz / SampleRate;
    const double dull = 0.5 - 0.45 * Bright;
    const double lost = std::atan2(dull * std::sin(turn), 1 - dull + dull * std::cos(turn)) / turn;
    const double delay = SampleRate / hertz - lost;
    const std::size_t whole = static_cast<std::size_t>(delay - 0.3);
    const double rest = delay - static_cast<double>(whole);  // 0.3 to 1.3, where the all-pass filter is steady
    const double allPass = (1 - rest) / (1 + rest);
    // The filter that softens the string's tone also weakens the fundamental. `gain` makes up for that, so that the
    // string is heard for `Ring` seconds.
    const double kept = std::hypot(1 - dull + dull * std::cos(turn), dull * std::sin(turn));
    const double gain = std::min(0.99999 / kept, std::pow(10.0, -3 / (hertz * Ring)) / kept);

    // A plucked string begins as noise: softer for a soft finger, and without the tones that have a node where the
    // finger plucks.
    std::vector<double> line(whole);
    Noise noise(seed);
    double soft = 0, mean = 0;
    const double touch = 0.15 + 0.8 * Bright;
    for (double& value : line) {
        soft += touch * (noise.Next() - soft);
        value = soft;
        mean += soft / static_cast<double>(whole);
    }
    const std::size_t node = std::max<std::size_t>(1, static_cast<std::size_t>(Pluck * static_cast<double>(whole)));
    std::vector<double> plucked(whole);
    double power = 0;
    for (std::size_t i = 0; i < whole; ++i) {
        plucked[i] = line[i] - line[(i + whole - node) % whole];
        power += plucked[i] * plucked[i];
    }
    const double level = 0.35 / std::sqrt(power / static_cast<double>(whole) + 1e-12);
    for (double& value : plucked) value *= level;

    std::vector<float> samples(frames);
    double last = 0, in = 0, out = 0;
    for (std::size_t i = 0, at = 0; i < frames; ++i) {
        const double value = plucked[at];
        const double softened = gain * ((1 - dull) * value + dull * last);
        last = value;
        out = allPass * (softened - out) + in;
        in = softened;
        plucked[at] = out;
        samples[i] = static_cast<float>(value);
        if (++at == whole) at = 0;
    }
    return samples;
}

std::vector<float> Layer::StruckBar(double hertz, std::size_t frames) const {
    std::vector<float> samples(frames);
    for (const Partial& partial : Partials) {
        const double turn = 2 * Pi * hertz * partial.Ratio / SampleRate;
        if (turn > Pi * 0.9) continue;
        // Each sample of a sine follows from the two before it, which is quicker than calling std::sin.
        const double fall = std::exp(-6.9 / (partial.Ring * SampleRate));
        const double turnBack = 2 * fall * std::cos(turn);
        double last = -std::sin(turn) / fall * partial.Volume, now = 0;
        for (std::size_t i = 0; i < std::min(frames, FramesOf(partial.Ring)); ++i) {
            samples[i] += static_cast<float>(now);
            const double next = turnBack * now - fall * fall * last;
            last = now;
            now = next;
        }
    }
    return samples;
}

Instrument::Instrument(std::vector<Members> layers) {
    for (Members& layer : layers) _layers.emplace_back(std::move(layer));
}

Stereo Instrument::Play(double pitch, double length) const {
    Stereo note;
    for (std::size_t i = 0; i < _layers.size(); ++i)
        _layers[i].Render(note, pitch, length, 1 + i + static_cast<std::uint64_t>(pitch * 7));
    return note;
}

}  // namespace artkit::sound
