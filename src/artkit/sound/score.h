#pragma once

// A whole sound as designers write it: one note of its own layers, or parts of music with chords, melodies and drums.

#include <map>
#include <string>
#include <vector>

#include "artkit/sound/instrument.h"

namespace artkit::sound {

/// The instruments that all sounds share, by name.
using Band = std::map<std::string, Instrument>;
Band ReadBand(const Document& document);

class Score {
public:
    /// Reads a sound's description. `band`, the shared instruments, has to live for as long as the score.
    Score(const Document& document, const Band& band);
    /// Returns the sound ready for a file: as loud as all others, without a silent end.
    Stereo Render() const;

private:
    struct Note {
        double Start, Length;  // in seconds
        double Pitch, Velocity;
    };
    struct Track {
        const Instrument* Player = nullptr;
        double Volume = 1, Pan = 0, Room = 1, Loose = 0, Strum = 0.016;
        double From = 60;    // the lowest pitch for the tones of chords
        bool Close = false;  // plays the chord's nearest tones above `From`, instead of beginning with its root
        std::vector<Note> Notes;
    };
    struct Chord {
        double Start;  // in bars from the part's beginning
        std::vector<int> Tones;
        int Bass;
    };
    struct Part {
        int Bars = 0;
        std::vector<Chord> Chords;
        std::map<std::string, std::vector<std::vector<std::string>>> Lines;  // by track: bars, each a list of steps
    };

    void ReadTracks(Members description, const Band& band);
    Part ReadPart(Members description) const;
    std::vector<std::vector<std::string>> ReadBars(const Members& description, const std::string& name,
                                                   const std::string& text) const;
    void CheckStep(const Members& description, const std::string& name, const std::string& step) const;
    void Write(const Part& part, int firstBar);
    void WriteStep(Track& track, const Part& part, const std::string& step, double bar, double start, double length);
    std::vector<double> TonesOf(const Track& track, const Part& part, double bar, int count) const;
    double SecondsAt(double bar) const;
    Stereo Mix() const;

    double _tempo = 120, _swing = 0, _length = 0;
    int _beats = 4, _bars = 0;
    bool _loop = false, _mono = false;
    double _level = 0, _roomSeconds = 0, _roomMix = 0;
    std::optional<Instrument> _own;  // the instrument of the sound's own layers, played once at the start
    std::map<std::string, Track> _tracks;
};

}  // namespace artkit::sound
