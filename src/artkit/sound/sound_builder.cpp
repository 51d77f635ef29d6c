#include "artkit/sound/sound_builder.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <optional>
#include <set>
#include <vector>

#include "artkit/parallel.h"
#include "artkit/sound/score.h"
#include "artkit/sound/wave_chunks.h"
#include "artkit/source_file.h"

namespace artkit {

namespace {

using namespace sound;
namespace fs = std::filesystem;

// The comment holds the digest of what a clip was made from, so that no list of digests has to be kept. It stands near
// the beginning.
constexpr std::size_t StampSize = 32, LongestStart = 128;

void Put(std::string& out, std::size_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.push_back(static_cast<char>(value >> (8 * i)));
}

std::string WaveFile(const Stereo& sound, const std::string& stamp) {
    // A short noise has to be clean and costs little. Music and surroundings take a quarter as much room when packed.
    constexpr std::size_t longest = 4 * SampleRate;
    const std::size_t channels = sound.Left == sound.Right ? 1 : 2;
    std::vector<std::int16_t> samples;
    samples.reserve(sound.Frames() * channels);
    for (std::size_t i = 0; i < sound.Frames(); ++i)
        for (const auto* side : {&sound.Left, &sound.Right})
            if (side == &sound.Left || channels == 2)
                samples.push_back(std::int16_t(std::lround(std::clamp((*side)[i], -1.0f, 1.0f) * 32767)));

    std::string comment = "LIST";
    Put(comment, 12 + StampSize, 4);
    comment += "INFOICMT";
    Put(comment, StampSize, 4);
    comment += stamp;
    const std::string chunks =
        sound.Frames() > longest ? PackedChunks(samples, channels, comment) : PlainChunks(samples, channels, comment);
    std::string file = "RIFF";
    Put(file, 4 + chunks.size(), 4);
    return file + "WAVE" + chunks;
}

// The digest in a clip written by an earlier build; empty when there is none.
std::string StampOf(const fs::path& clip) {
    std::string start(LongestStart, '\0');
    std::ifstream stream(clip, std::ios::binary);
    if (!stream.read(start.data(), static_cast<std::streamsize>(start.size()))) return {};
    const std::size_t comment = start.find("ICMT");
    return comment < LongestStart - StampSize - 8 ? start.substr(comment + 8, StampSize) : "";
}

// Clips whose description is gone would still be found by their names.
void RemoveLeftOvers(const fs::path& clips, const std::set<std::string>& names) {
    if (!fs::exists(clips)) return;
    std::vector<fs::path> old;
    for (const auto& entry : fs::directory_iterator(clips))
        if (entry.path().extension() == ".wav" && !names.contains(entry.path().stem().string()) &&
            !StampOf(entry.path()).empty())
            old.push_back(entry.path());
    for (const fs::path& clip : old) fs::remove(clip);
}

}  // namespace

void BuildSounds(const fs::path& source, const fs::path& out, std::string_view toolDigest) {
    const fs::path bandFile = source / "sounds" / "instruments.json";
    std::vector<fs::path> files;
    std::set<std::string> names;
    for (const auto& entry : fs::directory_iterator(source / "sounds")) {
        if (entry.path().extension() != ".json" || entry.path().filename() == bandFile.filename()) continue;
        files.push_back(entry.path());
        names.insert(entry.path().stem().string());
    }
    // The largest first, which are the music: no core waits for them at the end.
    std::sort(files.begin(), files.end(), [](const fs::path& a, const fs::path& b) {
        return std::pair(fs::file_size(b), a) < std::pair(fs::file_size(a), b);
    });

    std::vector<std::string> mistakes(files.size() + 1);
    std::optional<Band> band;
    std::string bandText;
    try {
        const Document document(bandFile);
        band = ReadBand(document);
        bandText = document.Text;
    } catch (const std::exception& error) {
        mistakes.back() = error.what();
    }

    const Band nobody;
    ParallelFor(files.size(), [&](std::size_t i) {
        try {
            const Document document(files[i]);
            const fs::path clip = out / "sounds" / files[i].stem().concat(".wav");
            // Only sounds with tracks change with the shared instruments, and have to wait for them.
            const bool shares = document.Content.contains("tracks");
            if (shares && !band) return;
            const std::string stamp = Digest().Add(toolDigest).Add(document.Text).Add(shares ? bandText : "").Text();
            if (StampOf(clip) != stamp)
                WriteFile(clip, WaveFile(Score(document, shares ? *band : nobody).Render(), stamp));
        } catch (const std::exception& error) {
            mistakes[i] = error.what();
        }
    });
    RemoveLeftOvers(out / "sounds", names);

    std::sort(mistakes.begin(), mistakes.end());
    std::string all;
    for (const std::string& mistake : mistakes)
        if (!mistake.empty()) all += (all.empty() ? "" : "\n") + mistake;
    if (!all.empty()) throw std::runtime_error(all);
}

}  // namespace artkit
