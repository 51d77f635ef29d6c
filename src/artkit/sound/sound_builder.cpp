#include "artkit/sound/sound_builder.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <optional>
#include <set>
#include <vector>

#include "artkit/parallel.h"
#include "artkit/sound/score.h"
#include "artkit/source_file.h"

namespace artkit {

namespace {

using namespace sound;
namespace fs = std::filesystem;

// Where the comment's text stands in the files written here, and how long it is.
constexpr std::size_t StampPlace = 56, StampSize = 32;

void Put(std::string& out, std::size_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.push_back(static_cast<char>(value >> (8 * i)));
}

// A plain 16-bit file. Its comment holds the digest of what it was made from, so that no list of digests has to be
// kept.
std::string WaveFile(const Stereo& sound, const std::string& stamp) {
    const std::size_t channels = sound.Left == sound.Right ? 1 : 2;
    const std::size_t size = sound.Frames() * channels * 2;
    std::string file;
    file.reserve(size + 100);
    file += "RIFF";
    Put(file, 4 + 24 + 20 + StampSize + 8 + size, 4);
    file += "WAVEfmt ";
    Put(file, 16, 4);
    Put(file, 1, 2);
    Put(file, channels, 2);
    Put(file, SampleRate, 4);
    Put(file, SampleRate * channels * 2, 4);
    Put(file, channels * 2, 2);
    Put(file, 16, 2);
    file += "LIST";
    Put(file, 12 + StampSize, 4);
    file += "INFOICMT";
    Put(file, StampSize, 4);
    file += stamp;
    file += "data";
    Put(file, size, 4);
    for (std::size_t i = 0; i < sound.Frames(); ++i)
        for (const auto* side : {&sound.Left, &sound.Right})
            if (side == &sound.Left || channels == 2)
                Put(file, static_cast<std::size_t>(std::lround(std::clamp((*side)[i], -1.0f, 1.0f) * 32767)), 2);
    return file;
}

// The digest in a clip written by an earlier build; empty when there is none.
std::string StampOf(const fs::path& clip) {
    std::string start(StampPlace + StampSize, '\0');
    std::ifstream stream(clip, std::ios::binary);
    if (!stream.read(start.data(), static_cast<std::streamsize>(start.size()))) return {};
    return start.compare(StampPlace - 8, 4, "ICMT") == 0 ? start.substr(StampPlace) : "";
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
