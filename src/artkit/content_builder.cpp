#include "artkit/content_builder.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <spawn.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <functional>
#include <mutex>
#include <set>

#include "artkit/atlas_reader.h"
#include "artkit/parallel.h"
#include "artkit/png_file.h"
#include "artkit/sound/sound_builder.h"
#include "artkit/source_file.h"
#include "artkit/svg.h"

extern char** environ;

namespace artkit {

namespace {

namespace fs = std::filesystem;

/// The file in which a build notes, for every piece of work, the digest of its sources and the files it wrote.
constexpr const char* LedgerName = "build.json";

/// Keeps other builds into the same folder waiting, such as those of parallel tests, and clears away what a killed
/// build was writing.
class OutputLock {
public:
    explicit OutputLock(const fs::path& out) {
        fs::create_directories(out);
        _file = open((out / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
        if (_file < 0 || flock(_file, LOCK_EX) != 0) throw SourceError(out, "cannot be written to");
        std::vector<fs::path> drafts;
        for (const auto& entry : fs::recursive_directory_iterator(out)) {
            if (entry.path().extension() == DraftEnding) drafts.push_back(entry.path());
        }
        for (const fs::path& draft : drafts) fs::remove(draft);
    }
    ~OutputLock() { close(_file); }
    OutputLock(const OutputLock&) = delete;

private:
    int _file;
};

class Builder {
public:
    Builder(const fs::path& source, const fs::path& out, std::string toolDigest, const Importer& importer)
        : _source(source), _out(out), _toolDigest(std::move(toolDigest)), _importer(importer) {}

    BuildReport Run(const std::string& soundDigest) {
        const OutputLock lock(_out);
        ReadLedger();
        ReadSources();
        BuildAtlases();
        BuildSmallFiles();
        RunImporter();
        if (fs::exists(_source / "sounds")) {
            try {
                BuildSounds(_source, _out, soundDigest);
            } catch (const std::exception& error) {
                Report(error.what());
            }
        }
        RemoveLeftovers();
        WriteLedger();
        std::sort(_report.Errors.begin(), _report.Errors.end());
        return std::move(_report);
    }

private:
    void Report(std::string error) {
        std::lock_guard lock(_mutex);
        _report.Errors.push_back(std::move(error));
    }

    void ReadLedger() {
        try {
            _before = Json::parse(ReadFile(_out / LedgerName));
        } catch (const std::exception&) {
            _before = Json::object();  // a first build, or a ledger that cannot be trusted
        }
        if (!_before.is_object() || _before.value("tool", "") != _toolDigest) _isForeign = true;
        _now = {{"tool", _toolDigest}, {"work", Json::object()}};
    }

    /// Returns what the last build noted about a piece of work; null if nothing.
    const Json* Before(const std::string& name) const {
        auto all = _before.find("work");
        if (all == _before.end()) return nullptr;
        auto found = all->find(name);
        return found == all->end() ? nullptr : &*found;
    }

    /// Does a piece of work, unless its last result still holds. `work` returns the names of its files, and whether
    /// they are complete. May be called from several threads.
    void Task(const std::string& name, const std::string& digest,
              const std::function<std::pair<std::vector<std::string>, bool>()>& work) {
        const Json* old = Before(name);
        const bool isKept = old && !_isForeign && old->value("digest", "") == digest &&
                            std::all_of(old->at("files").begin(), old->at("files").end(),
                                        [&](const Json& f) { return fs::exists(_out / f.get<std::string>()); });
        Json entry;
        if (isKept) {
            entry = *old;
        } else {
            try {
                auto [files, isComplete] = work();
                entry = {{"digest", isComplete ? digest : ""}, {"files", files}};
            } catch (const std::exception& error) {
                Report(error.what());
                // Keeps the last good files of a broken source, so that a typing mistake takes no window or sound out
                // of the game.
                entry = {{"digest", ""}, {"files", old ? old->at("files") : Json::array()}};
            }
        }
        std::lock_guard lock(_mutex);
        ++(isKept ? _report.Unchanged : _report.Built);
        _now["work"][name] = std::move(entry);
    }

    void ReadSources() {
        for (const auto& entry : fs::recursive_directory_iterator(_source)) {
            // Skips drafts, which a tool leaves when it is killed while it writes.
            if (!entry.is_regular_file() || entry.path().filename().string().starts_with('.') ||
                entry.path().extension() == DraftEnding)
                continue;
            std::string place = entry.path().lexically_relative(_source).generic_string();
            if (!place.starts_with("sounds/")) _sources.push_back({entry.path(), std::move(place), {}});
        }
        std::sort(_sources.begin(), _sources.end(),
                  [](const SourceFile& a, const SourceFile& b) { return a.Place < b.Place; });
        ParallelFor(_sources.size(), [&](std::size_t i) {
            try {
                _sources[i].Text = ReadFile(_sources[i].File);
            } catch (const std::exception& error) {
                Report(error.what());
            }
        });
    }

    void BuildAtlases() {
        AtlasFolders pictures = ReadAtlases(_sources);
        for (std::string& error : pictures.Errors) Report(std::move(error));
        _spriteNames = std::move(pictures.SpriteNames);
        const auto filesBefore = [&](const std::string& name) {
            const Json* old = Before(name);
            return old ? old->at("files").get<std::vector<std::string>>() : std::vector<std::string>();
        };
        // A mistake in one picture must not take others out of the game: the last good atlas stays until it is mended.
        for (const std::string& atlas : pictures.Broken)
            if (const std::string name = "pictures/" + atlas; !filesBefore(name).empty())
                _now["work"][name] = *Before(name);
        for (const AtlasSource& atlas : pictures.Atlases) {
            const std::string name = "pictures/" + atlas.Name;
            if (_now["work"].contains(name)) continue;
            Task(name, atlas.Digest(), [&] {
                const auto old = filesBefore(name);
                std::vector<std::string> errors;
                auto files = BuildAtlas(atlas, _out, !old.empty(), errors);
                for (std::string& error : errors) Report(std::move(error));
                return std::pair(files.empty() ? old : files, errors.empty());
            });
        }
    }

    void BuildSmallFiles() {
        ParallelFor(_sources.size(), [&](std::size_t i) {
            const SourceFile& source = _sources[i];
            if (IsPicture(source) || IsImported(source)) return;
            const std::string digest = Digest().Add(source.Text).Text();
            using Result = std::pair<std::vector<std::string>, bool>;
            if (source.Place == "fonts/fonts.json") {
                Task(source.Place, digest, [&] { return Result(CopyFonts(source), true); });
            } else if (source.Place.starts_with("animations/")) {
                // Animations are checked at every build, even unchanged ones: their sprites may have gone.
                try {
                    CheckAnimation(source);
                } catch (const std::exception& error) {
                    Report(error.what());
                }
                Task(source.Place, digest, [&] { return Result(Copy(source), true); });
            } else if (source.Place.starts_with("cursors/")) {
                Task(source.Place, digest, [&] { return Result(DrawCursor(source), true); });
            } else {
                Task(source.Place, digest, [&] { return Result(Copy(source), true); });
            }
        });
    }

    /// Draws a mouse pointer. The system shows the pointers, and wants a picture file for each.
    std::vector<std::string> DrawCursor(const SourceFile& source) {
        const std::string file = "cursors/" + source.File.stem().string() + ".png";
        WriteFile(_out / file, EncodePng(DrawSvg(source.Text, 1)));
        return {file};
    }

    bool IsImported(const SourceFile& source) const {
        return std::any_of(_importer.Folders.begin(), _importer.Folders.end(),
                           [&](const std::string& folder) { return source.Place.starts_with(folder); });
    }

    /// Lets the importer make all its files, such as the design data, in one piece of work, since everything in its
    /// folders may refer to everything else.
    void RunImporter() {
        if (!_importer.Import) return;
        Digest digest;
        digest.Add(_importer.Digest);
        for (const SourceFile& source : _sources) {
            if (IsImported(source)) digest.Add(source.Place).Add(source.Text);
        }
        const std::string name = "import";
        Task(name, digest.Text(), [&] {
            Importer::Result result = _importer.Import(_source);
            std::vector<std::string> files;
            for (const auto& [file, content] : result.Files) {
                WriteFile(_out / file, content);
                files.push_back(file);
            }
            for (const std::string& file : result.Broken) {  // the last good file stays
                if (fs::exists(_out / file)) files.push_back(file);
            }
            const bool isComplete = result.Errors.empty();
            for (std::string& error : result.Errors) Report(std::move(error));
            return std::pair(files, isComplete);
        });
    }

    std::vector<std::string> Copy(const SourceFile& source) {
        if (source.File.extension() != ".json") {
            WriteFile(_out / source.Place, source.Text);
        } else {
            ParseJson(source.File, source.Text);
            WriteFile(_out / source.Place, WithoutComments(source.Text));
        }
        return {source.Place};
    }

    void CheckAnimation(const SourceFile& source) {
        const Json text = ParseJson(source.File, source.Text);
        std::string wanted;
        auto need = [&](bool good, const char* what) {
            if (!good) throw SourceError(source.File, source.Text, FindMember(source.Text, "clips"), what);
        };
        // An animation without clips of its own may show those of its "base".
        if (text.is_object() && text.contains("base") && !text.contains("clips")) return;
        need(text.is_object() && text.contains("clips") && text["clips"].is_array(), "a list of \"clips\" is needed");
        for (const Json& clip : text["clips"]) {
            need(clip.is_object() && clip.contains("name"), "every clip needs a \"name\"");
            if (!clip.contains("frames")) continue;  // a clip without frames moves things by curves
            need(clip["frames"].is_array() && clip.value("frameSeconds", 0.0) > 0,
                 "\"frames\" need a list and \"frameSeconds\" above 0");
            for (const Json& frame : clip["frames"]) {
                if (frame.is_string() && _spriteNames.contains(frame.get<std::string>())) continue;
                throw SourceError(source.File, source.Text, source.Text.find(frame.dump()),
                                  fmt::format("there is no sprite {}", frame.dump()));
            }
        }
    }

    /// Copies the fonts that fonts.json names by fontconfig patterns. They come from the machine that builds.
    std::vector<std::string> CopyFonts(const SourceFile& source) {
        std::vector<std::string> files;
        const Json fonts = ParseJson(source.File, source.Text);
        for (const auto& [name, pattern] : fonts.items()) {
            const std::string wanted = pattern.get<std::string>(), family = wanted.substr(0, wanted.find(':'));
            const std::string found = Ask({"fc-match", "-f", "%{family}\n%{file}", wanted});
            const std::size_t end = found.find('\n');
            if (end == std::string::npos || found.substr(0, end).find(family) == std::string::npos) {
                throw SourceError(source.File, source.Text, FindMember(source.Text, name),
                                  fmt::format("the font '{}' is not installed", family));
            }
            const fs::path font = found.substr(end + 1);
            files.push_back("fonts/" + name + font.extension().string());
            WriteFile(_out / files.back(), ReadFile(font));
        }
        return files;
    }

    /// Runs a command of exactly these words, without a shell, and returns what it prints.
    static std::string Ask(const std::vector<std::string>& words) {
        std::vector<char*> arguments;
        for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
        arguments.push_back(nullptr);
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe to " + words[0]);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
        posix_spawn_file_actions_addclose(&actions, ends[0]);
        posix_spawn_file_actions_addclose(&actions, ends[1]);
        pid_t child = 0;
        const int failed = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ);
        posix_spawn_file_actions_destroy(&actions);
        close(ends[1]);
        std::string answer;
        char buffer[512];
        for (ssize_t size = 0; !failed && (size = read(ends[0], buffer, sizeof buffer)) > 0;) {
            answer.append(buffer, std::size_t(size));
        }
        close(ends[0]);
        if (failed) throw std::runtime_error(words[0] + " is not installed");
        int status = 0;
        waitpid(child, &status, 0);
        return answer;
    }

    void RemoveLeftovers() {
        std::set<std::string> kept;
        for (const Json& entry : _now["work"]) {
            for (const Json& file : entry["files"]) kept.insert(file.get<std::string>());
        }
        if (!_before.contains("work")) return;
        for (const Json& entry : _before["work"]) {
            for (const Json& file : entry["files"]) {
                std::error_code ignored;
                if (!kept.contains(file.get<std::string>())) fs::remove(_out / file.get<std::string>(), ignored);
            }
        }
    }

    void WriteLedger() {
        if (_now != _before) WriteFile(_out / LedgerName, _now.dump(1) + "\n");
    }

    const fs::path _source, _out;
    const std::string _toolDigest;
    const Importer& _importer;
    Json _before, _now;
    bool _isForeign = false;
    std::vector<SourceFile> _sources;
    std::set<std::string, std::less<>> _spriteNames;
    BuildReport _report;
    std::mutex _mutex;
};

}  // namespace

BuildReport BuildContent(const fs::path& source, const fs::path& out, const std::string& toolDigest,
                         const Importer& importer, const std::string& soundDigest) {
    return Builder(source, out, toolDigest, importer).Run(soundDigest);
}

}  // namespace artkit
