#include "artkit/sound/sound_builder.h"

#include <algorithm>
#include <fstream>
#include <optional>
#include <set>
#include <vector>

#include "artkit/parallel.h"
#include "artkit/sound/score.h"
#include "artkit/sound/sound_files.h"
#include "artkit/source_file.h"

namespace artkit {

namespace {

using namespace sound;
namespace fs = std::filesystem;

constexpr const char *WaveEnding = ".wav", *OggEnding = ".ogg";

/// Returns the digest of a clip's sources; empty when there is no such clip. The clip itself holds the digest, so that
/// no list is needed.
std::string StampOf(const fs::path& clip) {
    std::string start(StampedStart, '\0');
    std::ifstream(clip, std::ios::binary).read(start.data(), static_cast<std::streamsize>(start.size()));
    return StampIn(start);
}

/// Writes a sound to the path `clip` with ".wav" or ".ogg" added.
void WriteClip(const std::string& clip, const Stereo& sound, const std::string& stamp) {
    // A short noise is stored as plain samples: it has to be clean and to begin at once, and it takes little room.
    const bool isLong = sound.Frames() > 4 * SampleRate;
    WriteFile(clip + (isLong ? OggEnding : WaveEnding), isLong ? OggFile(sound, stamp) : WaveFile(sound, stamp));
    fs::remove(clip + (isLong ? WaveEnding : OggEnding));
}

/// Removes the clips whose description is gone: the game would still find them by their names.
void RemoveLeftOvers(const fs::path& clips, const std::set<std::string>& names) {
    if (!fs::exists(clips)) return;
    std::vector<fs::path> old;
    for (const auto& entry : fs::directory_iterator(clips))
        if (!names.contains(entry.path().stem().string()) && !StampOf(entry.path()).empty())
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
    // The largest descriptions, which are the music, come first, so that no core has to wait for them at the end.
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
            const std::string clip = out / "sounds" / files[i].stem();
            // Only sounds with tracks play the shared instruments. They are made anew when the instruments change, and
            // not at all while the file of instruments has a mistake.
            const bool shares = document.Content.contains("tracks");
            if (shares && !band) return;
            const std::string stamp = Digest().Add(toolDigest).Add(document.Text).Add(shares ? bandText : "").Text();
            if (StampOf(clip + WaveEnding) != stamp && StampOf(clip + OggEnding) != stamp)
                WriteClip(clip, Score(document, shares ? *band : nobody).Render(), stamp);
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
