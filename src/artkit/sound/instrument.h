#pragma once

// Instruments make single notes from layers of waves, strings, bars and noise, each with its own filters and envelope.
// A button's click is a note of its own instrument; music plays the instruments of instruments.json.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "artkit/sound/description.h"
#include "artkit/sound/signal.h"

namespace artkit::sound {

/// Returns the frequency of a pitch, which counts semitones as MIDI does: 69 is the A of 440 Hz.
double HertzOf(double pitch);
/// Reads a pitch such as "c4", "F#5" or "bb3"; no value when the text is no pitch.
std::optional<double> PitchOf(std::string_view text);

struct Layer {
    enum class Source { Sine, Triangle, Square, Saw, Noise, String, Bar };
    struct Partial {
        double Ratio = 1, Volume = 1, Ring = 1;
    };

    Source Wave = Source::Sine;
    std::optional<double> Pitch;  // the layer's own pitch, whatever note is played
    double Shift = 0;             // semitones above the played note
    double Volume = 1, Pan = 0, At = 0;

    double Attack = 0.002, Hold = 0, Decay = 0, Sustain = 0;  // without decay, a note stays as loud as its source
    std::optional<double> Release;  // none: a sound that dies away by itself rings on after the note's end

    std::vector<std::pair<double, double>> Slide;  // the pitch over time: seconds, semitones
    double VibratoHertz = 0, VibratoDepth = 0, TremoloHertz = 0, TremoloDepth = 0;
    std::vector<double> LowPass, HighPass, BandPass;  // in hertz: one value, or from, to and seconds
    double Resonance = 0.7, Drive = 0;

    double Ring = 2, Bright = 0.5, Pluck = 0.2;  // for strings: seconds, how hard the nail is, where it plucks
    std::vector<Partial> Partials;               // the overtones of bars and bells

    explicit Layer(Members description);
    /// Returns when the layer falls silent, in seconds from the note's start.
    double End(double length) const;
    void Render(Stereo& out, double pitch, double length, std::uint64_t seed) const;

private:
    double NaturalEnd() const;
    bool RingsOn() const { return !Release && NaturalEnd() < 1e9; }
    double Envelope(double time, double length) const;
    double SlideAt(double time) const;
    std::vector<float> Raw(double pitch, std::size_t frames, std::uint64_t seed) const;
    std::vector<float> PluckedString(double hertz, std::size_t frames, std::uint64_t seed) const;
    std::vector<float> StruckBar(double hertz, std::size_t frames) const;
};

class Instrument {
public:
    explicit Instrument(std::vector<Members> layers);
    Stereo Play(double pitch, double length) const;

private:
    std::vector<Layer> _layers;
};

}  // namespace artkit::sound
