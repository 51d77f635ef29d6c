/*
 * Turns the written description of a sound into finished stereo samples, in two stages.
 * Construction reads the settings, then the tracks, then the parts, and writes the parts one after
 * another as timed notes into the lists of their tracks. Rendering leaves the score unchanged: it
 * mixes the note of the sound's own layers with the notes of the tracks, adds the room and brings
 * the result to its loudness. Text is checked during construction, so rendering works on seconds
 * and pitches alone.
 */
#include "artkit/sound/score.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <sstream>

namespace artkit::sound {

namespace {

/// The usual loudness of sounds, in decibels; a description's "level" is relative to it. Loops (music and ambient
/// sounds) are quieter than the short effects.
constexpr double EffectLoudness = -19, LoopLoudness = -24;

// Splits at any run of whitespace, so no word is ever empty; ReadPart relies on this when it looks
// at a step's first character.
std::vector<std::string> Words(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// A bar line counts only as a word of its own, with spaces around it. There is at least one bar,
// even for empty text, so the number of bars can serve as a divisor; a "|" at the end opens one
// more, empty bar.
std::vector<std::vector<std::string>> Bars(const std::string& text) {
    std::vector<std::vector<std::string>> bars(1);
    for (const std::string& word : Words(text)) {
        if (word == "|")
            bars.emplace_back();
        else
            bars.back().push_back(word);
    }
    return bars;
}

/// Returns the tones of a chord such as "C", "F#m7", "Bbmaj7" or "G7/B" as semitones above C, the root first; empty
/// when the name is unknown.
std::vector<int> ChordTones(std::string name, int& bass) {
    static const std::map<std::string, std::vector<int>> kinds = {
        {"", {0, 4, 7}},          {"m", {0, 3, 7}},         {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}},  {"6", {0, 4, 7, 9}},      {"m6", {0, 3, 7, 9}}, {"sus4", {0, 5, 7}},
        {"sus2", {0, 2, 7}},      {"add9", {0, 4, 7, 14}},  {"dim", {0, 3, 6}},   {"aug", {0, 4, 8}},
        {"7sus4", {0, 5, 7, 10}}, {"9", {0, 4, 7, 10, 14}},
    };
    // Cuts the note name off the front of the text and returns its semitone above C, or -1. Octave
    // 4 is added only because PitchOf needs one, and the remainder drops it again: "A" becomes
    // "A4", 69 % 12 = 9. What is left of the text is the chord's kind.
    const auto take = [](std::string& text) {
        std::string pitch = text.substr(0, text.size() > 1 && (text[1] == '#' || text[1] == 'b') ? 2 : 1);
        text.erase(0, pitch.size());
        const auto found = PitchOf(pitch + "4");
        return found ? static_cast<int>(*found) % 12 : -1;
    };
    bass = -1;
    // The bass has to go before the root is taken, or "/B" would stay in the name and no kind
    // would match. "G7/B" gives bass 11 and the tones 7, 11, 14, 17; letters left over after the
    // bass note make the name unknown.
    if (const auto slash = name.find('/'); slash != std::string::npos) {
        std::string low = name.substr(slash + 1);
        bass = low.empty() ? -1 : take(low);
        if (bass < 0 || !low.empty()) return {};
        name.erase(slash);
    }
    const int root = name.empty() ? -1 : take(name);
    const auto kind = kinds.find(name);
    if (root < 0 || kind == kinds.end()) return {};
    if (bass < 0) bass = root;
    std::vector<int> tones;
    // The tones are not folded back into one octave: "Am" is 9, 12, 16. TonesOf needs them rising
    // from the root to stack them.
    for (int step : kind->second) tones.push_back(root + step);
    return tones;
}

/// Returns a step of a melody without its mark, and how hard the note is played: "c5!" is an accent, "c5," is soft.
std::string Plain(const std::string& step, double& velocity) {
    velocity = step.ends_with('!') ? 1.0 : step.ends_with(',') ? 0.45 : 0.72;
    return step.ends_with('!') || step.ends_with(',') ? step.substr(0, step.size() - 1) : step;
}

/// Cuts off the silent end of a sound, 60 decibels below the rest: effects are short, to follow each other.
void TrimEnd(Stereo& sound) {
    std::size_t end = sound.Frames();
    // A thousandth of the peak is 60 decibels below it. At least one frame is kept, and a wholly
    // silent sound keeps its length, since nothing is quieter than a threshold of zero.
    const float quiet = Peak(sound) * 0.001f;
    while (end > 1 && std::abs(sound.Left[end - 1]) < quiet && std::abs(sound.Right[end - 1]) < quiet) --end;
    sound.Resize(end);
    // The cut may fall where the wave is not at zero, which would click, so the last 5 ms fade
    // linearly and the final sample becomes exactly 0.
    const std::size_t fade = std::min(end, FramesOf(0.005));
    for (std::size_t i = 0; i < fade; ++i)
        for (auto* side : {&sound.Left, &sound.Right})
            (*side)[end - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
}

std::vector<std::string> Split(const std::string& text, char mark) {
    std::vector<std::string> pieces;
    std::istringstream stream(text);
    for (std::string piece; std::getline(stream, piece, mark);) pieces.push_back(piece);
    return pieces;
}

}  // namespace

Band ReadBand(const Document& document) {
    Band band;
    Members instruments(document);
    for (const std::string& name : instruments.Names()) band.emplace(name, instruments.Objects(name));
    return band;
}

Score::Score(const Document& document, const Band& band) {
    Members description(document);
    description.Text("about");
    // The level is in decibels, added in Render to the usual loudness.
    _level = description.Number("level", 0, -30, 12);
    _loop = description.Flag("loop");
    _mono = description.Flag("mono");
    // A length of 0 means that none is given: Mix then lasts as long as the bars.
    _length = description.Number("length", 0, 0.01, 300);
    Members room = description.Object("room");
    _roomSeconds = room.Number("seconds", 0.8, 0.05, 6);
    // Without a "room" the mix is 0, and Mix leaves out the reverberation altogether.
    _roomMix = room.Number("mix", description.Has("room") ? 0.15 : 0, 0, 1);
    room.End();
    if (auto layers = description.Objects("layers"); !layers.empty()) _own.emplace(std::move(layers));

    // Tempo, beats, swing and tracks must be set before the parts are read: ReadBars checks steps
    // against the beats, ReadPart looks up the tracks, and Write turns places into seconds.
    _tempo = description.Number("tempo", 120, 20, 400);
    _beats = static_cast<int>(description.Number("beats", 4, 1, 12));
    _swing = description.Number("swing", 0, 0, 1);
    ReadTracks(description.Object("tracks"), band);
    std::map<std::string, Part> parts;
    Members written = description.Object("parts");
    for (const std::string& name : written.Names()) parts.emplace(name, ReadPart(written.Object(name)));
    std::vector<std::string> order = Words(description.Text("order"));
    // Without an order, each part is played once, sorted by name. With one, a part may come again:
    // "a b a" writes the notes of "a" twice, at different times.
    if (order.empty())
        for (const auto& part : parts) order.push_back(part.first);
    for (const std::string& name : order) {
        const auto part = parts.find(name);
        if (part == parts.end()) description.Fail("order", fmt::format("there is no part \"{}\"", name));
        Write(part->second, _bars);
        // The count of bars so far is also the first bar of the next part, so it may grow only
        // after the part is written.
        _bars += part->second.Bars;
    }
    description.End();

    if (!_own && _bars == 0) description.Fail("", "has neither layers nor parts: it would be silent");
    // Mix would find neither a length nor bars here and make a loop of zero frames.
    if (_loop && _bars == 0 && _length == 0) description.Fail("loop", "a loop of layers needs a length");
}

void Score::ReadTracks(Members description, const Band& band) {
    for (const std::string& name : description.Names()) {
        Members written = description.Object(name);
        Track track;
        // A track that names no instrument plays the one with its own name.
        const std::string player = written.Text("instrument", name);
        const auto found = band.find(player);
        if (found == band.end()) description.Fail(name, fmt::format("there is no instrument \"{}\"", player));
        // Points into the shared band instead of copying; entries of a std::map stay in place when
        // others are added.
        track.Player = &found->second;
        track.Volume = written.Number("volume", 1, 0, 4);
        track.Pan = written.Number("pan", 0, -1, 1);
        track.Room = written.Number("room", 1, 0, 4);
        track.Loose = written.Number("loose", 0, 0, 0.05);
        track.Strum = written.Number("strum", track.Strum, 0, 0.1);
        track.Close = written.Flag("close");
        const auto from = PitchOf(written.Text("from", "c4"));
        if (!from) written.Fail("from", "must be a note such as c4");
        track.From = *from;
        written.End();
        _tracks.emplace(name, std::move(track));
    }
}

Score::Part Score::ReadPart(Members description) const {
    Part part;
    for (const std::string& name : description.Names()) {
        const std::string text = description.Text(name);
        if (name == "chords") continue;
        if (!_tracks.contains(name)) description.Fail(name, "there is no such track");
        part.Lines[name] = ReadBars(description, name, text);
        part.Bars = std::max(part.Bars, static_cast<int>(part.Lines[name].size()));
    }
    if (description.Has("chords")) {
        const auto bars = Bars(description.Text("chords"));
        part.Bars = std::max(part.Bars, static_cast<int>(bars.size()));
        for (std::size_t bar = 0; bar < bars.size(); ++bar)
            for (std::size_t i = 0; i < bars[bar].size(); ++i) {
                Chord chord;
                // The chords of a bar share it evenly: the second of two in the part's third bar
                // starts at 2 + 1/2 = 2.5. A chord holds until the next one, so an empty bar keeps
                // the chord before it.
                chord.Start = static_cast<double>(bar) + static_cast<double>(i) / static_cast<double>(bars[bar].size());
                chord.Tones = ChordTones(bars[bar][i], chord.Bass);
                if (chord.Tones.empty()) description.Fail("chords", fmt::format("\"{}\" is no chord", bars[bar][i]));
                part.Chords.push_back(std::move(chord));
            }
    }
    for (const auto& [name, bars] : part.Lines) {
        // Shorter lines repeat until the part is full, so they must fit a whole number of times:
        // in a part of 8 bars, 2 bars are played four times, while 3 are refused.
        if (part.Bars % static_cast<int>(bars.size()) != 0)
            description.Fail(name, fmt::format("has {} bars, which do not fill the part's {}", bars.size(), part.Bars));
        for (const auto& bar : bars)
            for (const std::string& step : bar) {
                const char first = step[0];
                if (part.Chords.empty() && (first == '*' || first == '^' || (first >= '1' && first <= '9')))
                    description.Fail(name, fmt::format("\"{}\" needs chords in this part", step));
            }
    }
    return part;
}

std::vector<std::vector<std::string>> Score::ReadBars(const Members& description, const std::string& name,
                                                      const std::string& text) const {
    auto bars = Bars(text);
    for (std::size_t i = 0; i < bars.size(); ++i) {
        // The steps of a bar (its notes and rests) share its time evenly. A number of steps that does not fit the beats
        // is reported as a mistake.
        const int steps = static_cast<int>(bars[i].size());
        // Either number must divide the other: 4 beats take 1, 2, 4, 8 or 12 steps, but not 3 or
        // 6. The test for 0 comes first, as it keeps the remainder from dividing by zero.
        if (steps == 0 || (steps % _beats != 0 && _beats % steps != 0))
            description.Fail(name, fmt::format("bar {} has {} steps for {} beats", i + 1, steps, _beats));
        for (const std::string& step : bars[i]) CheckStep(description, name, step);
    }
    return bars;
}

void Score::CheckStep(const Members& description, const std::string& name, const std::string& step) const {
    double velocity;
    const std::string plain = Plain(step, velocity);
    if (plain == "." || plain == "-" || plain == "x" || plain == "*" || plain == "^") return;
    // A digit is a count for TonesOf, which starts at 1; "0" is refused because there is no such
    // tone.
    for (const std::string& piece : Split(plain, '+'))
        if (!PitchOf(piece) && !(piece.size() == 1 && piece[0] >= '1' && piece[0] <= '9'))
            description.Fail(name,
                             fmt::format("\"{}\" is neither a note, a tone of the chord, x, *, ^, - nor .", step));
}

/// Returns when a place in the music is played. The off-beat of a swinging tune comes late, at most on the last third
/// of its beat.
double Score::SecondsAt(double bar) const {
    const double beats = bar * _beats;
    // The tiny addition keeps a place such as 3.9999999999, left by adding fractions, from
    // counting as the end of the beat before.
    const double whole = std::floor(beats + 1e-9), rest = std::max(0.0, beats - whole), middle = 0.5 + _swing / 6;
    // Each half of the beat is stretched or squeezed evenly around the moved middle, so the order
    // of notes is kept. At 120 beats a minute, 4 beats to the bar and full swing, bar 1.125 is
    // beat 4.5, bent to 4.667 and played at 2.333 s instead of 2.25 s.
    const double bent = rest < 0.5 ? rest / 0.5 * middle : middle + (rest - 0.5) / 0.5 * (1 - middle);
    return (whole + bent) * 60 / _tempo;
}

// Returns `count` rising pitches of the chord sounding at `bar`, which counts from the part's
// beginning. The part must have at least one chord; its first also serves any place before it
// starts.
std::vector<double> Score::TonesOf(const Track& track, const Part& part, double bar, int count) const {
    const Chord* chord = &part.Chords.front();
    for (const Chord& next : part.Chords)
        if (next.Start <= bar + 1e-9) chord = &next;
    std::vector<double> tones;
    if (track.Close) {
        // Walks up by semitones and takes what belongs to the chord in any octave: from 60, "Am"
        // gives 60, 64, 69, 72. It ends only because a chord has tones.
        for (int pitch = static_cast<int>(track.From); static_cast<int>(tones.size()) < count; ++pitch)
            if (std::any_of(chord->Tones.begin(), chord->Tones.end(),
                            [&](int tone) { return (pitch - tone) % 12 == 0; }))
                tones.push_back(pitch);
        return tones;
    }
    double root = track.From;
    while ((static_cast<int>(root) - chord->Bass) % 12 != 0) ++root;
    tones.push_back(root);
    for (int i = 1; i < count; ++i) {
        const int size = static_cast<int>(chord->Tones.size());
        const double above = chord->Tones[static_cast<std::size_t>(i % size)] - chord->Tones[0] + 12.0 * (i / size);
        // The bass takes the place of the chord's root, and the others stack on the first root at
        // or above it. "G7/B" from 60 gives 71, 83, 86, 89: the root would be 79, and the next
        // tones lie 4, 7 and 10 above it. Past the last tone, the chord begins again an octave
        // higher.
        tones.push_back(root + std::fmod(chord->Tones[0] - chord->Bass + 12.0, 12.0) + above);
    }
    return tones;
}

void Score::Write(const Part& part, int firstBar) {
    for (const auto& [name, bars] : part.Lines) {
        Track& track = _tracks.at(name);
        for (int bar = 0; bar < part.Bars; ++bar) {
            const auto& steps = bars[static_cast<std::size_t>(bar) % bars.size()];
            const double share = 1.0 / static_cast<double>(steps.size());
            for (std::size_t i = 0; i < steps.size(); ++i) {
                const double at = bar + static_cast<double>(i) * share;
                // Both ends pass through the swing, so under full swing the first half of a beat
                // lasts twice as long as the second.
                const double start = SecondsAt(firstBar + at), end = SecondsAt(firstBar + at + share);
                // The track's list runs on through the parts, so a "-" at the start of a part can
                // prolong notes of the part before.
                if (steps[i] == "-") {
                    // The step "-" prolongs all notes of the step before it.
                    for (auto note = track.Notes.rbegin();
                         note != track.Notes.rend() && note->Start + note->Length > start - 0.1; ++note)
                        note->Length = std::max(note->Length, end - note->Start);
                } else if (steps[i] != ".") {
                    WriteStep(track, part, steps[i], at, start, end - start);
                }
            }
        }
    }
}

void Score::WriteStep(Track& track, const Part& part, const std::string& step, double bar, double start,
                      double length) {
    double velocity;
    const std::string plain = Plain(step, velocity);
    if (plain == "*" || plain == "^") {
        // Strums a chord: "*" goes down over all four strings, "^" lightly up over the upper three.
        std::vector<double> tones = TonesOf(track, part, bar, 4);
        if (plain == "^") {
            std::reverse(tones.begin(), tones.end());
            // After the reversal the lowest tone is last, so this drops it: 60, 64, 67, 72 becomes
            // 72, 67, 64.
            tones.pop_back();
            velocity *= 0.7;
        }
        for (std::size_t i = 0; i < tones.size(); ++i) {
            const double late = track.Strum * static_cast<double>(i);
            // What a string starts late is taken off its length, so the whole strum ends together
            // and a following "-" finds each of its notes.
            track.Notes.push_back({start + late, length - late, tones[i], velocity * 0.6});
        }
        return;
    }
    for (const std::string& piece : Split(plain, '+')) {
        // An "x" is played at the track's `From`, which suits drums that need no pitch.
        double pitch = track.From;
        if (piece.size() == 1 && piece[0] != 'x')
            pitch = TonesOf(track, part, bar, piece[0] - '0').back();
        else if (piece != "x")
            pitch = *PitchOf(piece);
        track.Notes.push_back({start, length, pitch, velocity});
    }
}

Stereo Score::Mix() const {
    const double bars = SecondsAt(_bars);
    Stereo dry(FramesOf(_length > 0 ? _length : bars));
    Stereo send(dry.Frames());
    if (_own) {
        // Pitch 69 is 440 Hz, so the shifts of the sound's own layers count from there.
        const Stereo note = _own->Play(69, _length);
        dry.Mix(note, 0, 1, 1, _loop);
        send.Mix(note, 0, 1, 1, _loop);
    }
    std::uint64_t seed = 0;
    for (const auto& [name, track] : _tracks) {
        // Seeds follow the order of the track names, so a new track changes the seeds of those
        // sorted after it.
        Noise hand(++seed);
        std::map<std::pair<double, long>, Stereo> played;  // a note that comes again is rendered only once
        for (const Note& note : track.Notes) {
            // Lengths are rounded to milliseconds, so 0.2498 s and 0.2503 s share one rendering.
            // Volume, velocity and pan stay out of the key, as they are applied while mixing.
            const auto key = std::pair{note.Pitch, std::lround(note.Length * 1000)};
            auto sound = played.find(key);
            if (sound == played.end()) sound = played.emplace(key, track.Player->Play(note.Pitch, note.Length)).first;
            const double start = std::max(0.0, note.Start + track.Loose * hand.Next());
            // With a looseness of 0.02, a draw of 0.5 makes a note 10 ms late here above, or 12
            // percent louder here.
            const double gain = track.Volume * note.Velocity * (1 + track.Loose * 12 * hand.Next());
            // Pan only lowers the far side: at 0.5 the left gets half and the right stays full.
            const auto left = static_cast<float>(gain * std::min(1.0, 1 - track.Pan));
            const auto right = static_cast<float>(gain * std::min(1.0, 1 + track.Pan));
            const auto room = static_cast<float>(track.Room);
            dry.Mix(sound->second, FramesOf(start), left, right, _loop);
            if (_roomMix > 0) send.Mix(sound->second, FramesOf(start), left * room, right * room, _loop);
        }
    }
    if (_roomMix > 0) AddRoom(dry, send, _roomSeconds, _roomMix, _loop);
    // Follows the room, so that its reverberation is folded into the middle too.
    if (_mono)
        for (std::size_t i = 0; i < dry.Frames(); ++i) dry.Left[i] = dry.Right[i] = (dry.Left[i] + dry.Right[i]) / 2;
    RemoveRumble(dry, _loop);
    return dry;
}

Stereo Score::Render() const {
    Stereo sound = Mix();
    // The gain is the wanted loudness less the measured one: an effect at level 3 that measures
    // -25 is raised by -19 + 3 + 25 = 9 decibels. Limiting comes after, since this gain can lift
    // the peaks.
    sound.Scale(FromDecibels((_loop ? LoopLoudness : EffectLoudness) + _level - Loudness(sound, _loop)));
    Limit(sound);
    // A loop keeps its exact length; a cut would shift its rhythm, and the fade would leave a gap
    // where it starts again.
    if (!_loop) TrimEnd(sound);
    return sound;
}

}  // namespace artkit::sound
