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

#include "artkit/atlas.h"
#include "artkit/parallel.h"
#include "artkit/png_file.h"
#include "artkit/sound/sound_builder.h"
#include "artkit/source_file.h"
#include "artkit/svg.h"

extern char** environ;

namespace artkit {

namespace {

namespace fs = std::filesystem;

struct Source {
    fs::path File;      // as it is opened and named in messages
    std::string Place;  // below the source folder, with slashes
    std::string Text;
};

/// What one build left behind: for every piece of work the digest of its sources and the files it wrote.
constexpr const char* LedgerName = "build.json";

/// Keeps other builds into the same folder waiting, tests that run side by side for example, and clears away what a
/// killed one was writing.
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
        ReadAtlases();
        for (const AtlasSource& atlas : _atlases) {
            // A mistake in one picture must not take others from the game: the last good atlas stays until it is
            // mended.
            const std::string name = "pictures/" + atlas.Name;
            const Json* old = Before(name);
            const bool hasOld = old && !(*old)["files"].empty();
            if (hasOld && _broken.contains(atlas.Name)) {
                _now["work"][name] = *old;
                continue;
            }
            Task(name, atlas.Digest(), [&] {
                std::vector<std::string> errors;
                auto files = BuildAtlas(atlas, _out, hasOld, errors);
                for (std::string& error : errors) Report(std::move(error));
                if (files.empty() && hasOld) files = (*old)["files"].get<std::vector<std::string>>();
                return std::pair(files, errors.empty());
            });
        }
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
            _before = Json::object();  // a first build, or one to distrust
        }
        if (!_before.is_object() || _before.value("tool", "") != _toolDigest) _isForeign = true;
        _now = {{"tool", _toolDigest}, {"work", Json::object()}};
    }

    /// What the last build noted about a piece of work.
    const Json* Before(const std::string& name) const {
        auto all = _before.find("work");
        if (all == _before.end()) return nullptr;
        auto found = all->find(name);
        return found == all->end() ? nullptr : &*found;
    }

    /// Does the work, which answers the files it wrote and whether it is complete, unless its last result still holds.
    /// May be called from several threads.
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
                // The last good files stay, so that a typing mistake does not take a window or a sound away.
                entry = {{"digest", ""}, {"files", old ? old->at("files") : Json::array()}};
            }
        }
        std::lock_guard lock(_mutex);
        ++(isKept ? _report.Unchanged : _report.Built);
        _now["work"][name] = std::move(entry);
    }

    void ReadSources() {
        for (const auto& entry : fs::recursive_directory_iterator(_source)) {
            // A tool that was killed while it wrote leaves a draft.
            if (!entry.is_regular_file() || entry.path().filename().string().starts_with('.') ||
                entry.path().extension() == DraftEnding)
                continue;
            std::string place = entry.path().lexically_relative(_source).generic_string();
            if (!place.starts_with("sounds/")) _sources.push_back({entry.path(), std::move(place), {}});
        }
        std::sort(_sources.begin(), _sources.end(), [](const Source& a, const Source& b) { return a.Place < b.Place; });
        ParallelFor(_sources.size(), [&](std::size_t i) {
            try {
                _sources[i].Text = ReadFile(_sources[i].File);
            } catch (const std::exception& error) {
                Report(error.what());
            }
        });
    }

    static bool IsPicture(const Source& s) {
        return s.Place.starts_with("pictures/") && std::count(s.Place.begin(), s.Place.end(), '/') > 1;
    }

    void ReadAtlases() {
        struct Described {
            const Source* From;
            Json Text;
        };
        std::map<std::string, std::vector<Described>> descriptions;  // by atlas
        std::map<std::string, std::vector<const Source*>> drawings;
        std::map<std::string, Json> settings;
        for (const Source& source : _sources) {
            if (!IsPicture(source)) continue;
            const std::string atlas = source.Place.substr(9, source.Place.find('/', 9) - 9);
            const std::string extension = source.File.extension().string();
            if (extension == ".svg") drawings[atlas].push_back(&source);
            if (extension != ".json") continue;
            try {
                Json text = ParseJson(source.File, source.Text);
                if (!text.is_object()) throw SourceError(source.File, source.Text, 0, "an object in braces is needed");
                if (source.File.filename() == "atlas.json") {
                    settings[atlas] = std::move(text);
                } else {
                    for (const auto& [name, description] : text.items()) {
                        if (!_library.emplace(name, description).second) {
                            throw SourceError(source.File, source.Text, FindMember(source.Text, name),
                                              name + ": there is another description of this name");
                        }
                    }
                    descriptions[atlas].push_back({&source, std::move(text)});
                }
            } catch (const std::exception& error) {
                _broken.insert(atlas);
                Report(error.what());
            }
        }
        for (auto& [name, setting] : settings) {
            AtlasSource atlas;
            atlas.Name = name;
            const fs::path file = _source / "pictures" / name / "atlas.json";
            try {
                Members members(setting, "atlas.json");
                atlas.Density = members.Number("density", 2);
                atlas.Scale = members.Number("scale", 1);
                atlas.IsWorld = members.Text("kind", "interface") == "world";
                atlas.Padding = members.Whole("padding", atlas.IsWorld ? 8 : 4);
                members.Ignore({"sprites", "again", "under", "zoomTo", "sharesNames"});  // they are read below
                members.Done();
                if (atlas.Density <= 0 || atlas.Scale <= 0 || atlas.Padding < 1 || atlas.Padding > 64) {
                    throw std::runtime_error("density, scale and padding must be above 0");
                }
            } catch (const std::exception& error) {
                Report(SourceError(file, error.what()).what());
                continue;
            }
            Json sprites = setting.value("sprites", Json::object());
            // The game finds sprites by their name alone, unless it asks their atlas or its kind for them.
            const bool sharesNames = setting.value("sharesNames", Json(false)) == true;
            auto add = [&](SpriteSource sprite) {
                if (auto own = sprites.find(sprite.Name); own != sprites.end()) {
                    sprite.Settings = *own;
                    sprites.erase(own);
                } else {
                    sprite.Settings = Json::object();
                }
                if (!sharesNames && !_spriteNames.insert(sprite.Name).second) {
                    Report(SourceError(sprite.File, ReadFile(sprite.File), sprite.Offset,
                                       sprite.Name + ": there is another picture of this name")
                               .what());
                }
                atlas.Sprites.push_back(std::move(sprite));
            };
            for (const Source* drawing : drawings[name]) {
                add({drawing->File.stem().string(), drawing->File, 0, drawing->Text, {}, {}});
            }
            for (const Described& file : descriptions[name]) {
                for (const auto& [sprite, description] : file.Text.items()) {
                    const std::size_t offset = FindMember(file.From->Text, sprite);
                    try {
                        if (sprite.starts_with('_')) continue;  // only a part of others
                        for (auto& [name, expanded] : Frames(sprite, description)) {
                            add({name, file.From->File, offset, {}, std::move(expanded), {}});
                        }
                    } catch (const std::exception& error) {
                        _broken.insert(name);
                        Report(
                            SourceError(file.From->File, file.From->Text, offset, sprite + ": " + error.what()).what());
                    }
                }
            }
            for (SpriteSource& sprite : DrawnAgain(file, setting, settings)) {
                // Small and large pictures of a thing share their name: they are asked for by the kind of their atlas.
                if (setting["again"].is_string())
                    sprite.Settings = Json::object(), atlas.Sprites.push_back(std::move(sprite));
                else
                    add(std::move(sprite));
            }
            for (const auto& [sprite, unused] : sprites.items()) {
                Report(SourceError(file, sprite + ": there is no such picture").what());
            }
            std::sort(atlas.Sprites.begin(), atlas.Sprites.end(),
                      [](const SpriteSource& a, const SpriteSource& b) { return a.Name < b.Name; });
            _atlases.push_back(std::move(atlas));
        }
    }

    /// An atlas can show what others draw at its own density: "again": { "Bakery": "bakery_2" }, or the name of an
    /// atlas that has such a list. "under": a part that lies beneath each, as wide as its footprint.
    std::vector<SpriteSource> DrawnAgain(const fs::path& file, const Json& setting,
                                         const std::map<std::string, Json>& settings) {
        std::vector<SpriteSource> sprites;
        const Json* list = setting.contains("again") ? &setting["again"] : nullptr;
        if (list && list->is_string()) {
            const auto other = settings.find(list->get<std::string>());
            list = other != settings.end() && other->second.contains("again") ? &other->second["again"] : nullptr;
        }
        if (!list || !list->is_object()) {
            if (setting.contains("again")) Report(SourceError(file, "'again' needs pictures by name").what());
            return sprites;
        }
        for (const auto& [name, used] : list->items()) {
            try {
                SpriteSource sprite{name, file, 0, {}, Expanded(_library, {{"use", used}}), {}};
                if (setting.contains("under")) LayUnder(sprite, used, setting["under"], setting.value("zoomTo", 0.0));
                sprites.push_back(std::move(sprite));
            } catch (const std::exception& error) {
                Report(SourceError(file, name + ": " + error.what()).what());
            }
        }
        return sprites;
    }

    /// Small things get a square. Those of fewer cells than `zoomTo` are drawn as large as one of so many would be.
    void LayUnder(SpriteSource& sprite, const Json& used, Json land, double zoomTo) const {
        constexpr double Inset = 0.6, SmallBelow = 4, Rim = 2;  // cells
        const Json cells = sprite.Description.value("footprint", Json{4, 4});
        const double width = cells[0], depth = cells[1], side = std::max({width, depth, 2.0});
        const bool isSmall = side < SmallBelow;
        const double landWidth = (isSmall ? side : width) - Inset, landDepth = (isSmall ? side : depth) - Inset;
        land["at"] = {(width - landWidth) / 2, (depth - landDepth) / 2};
        land["size"] = {landWidth, landDepth};
        sprite.Description = Expanded(_library, {{"footprint", cells}, {"parts", {land, {{"use", used}}}}});
        sprite.Zoom = std::max(1.0, (zoomTo + Rim) / (side + Rim));
    }

    /// A description with "frames": n draws n sprites NAME_0, NAME_1, ... with the parameter "step" counting them;
    /// "frames": {"heading": [90, 45, 0]} gives the parameter these values instead.
    std::vector<std::pair<std::string, Json>> Frames(const std::string& name, const Json& description) const {
        if (!description.is_object() || !description.contains("frames"))
            return {{name, Expanded(_library, description)}};
        Json frame = description;
        frame.erase("frames");
        const Json& wanted = description["frames"];
        const bool isCounted = wanted.is_number_integer();
        if (!isCounted && (!wanted.is_object() || wanted.size() != 1 || !wanted.front().is_array()))
            throw std::runtime_error("'frames' needs their number, or a parameter with its values");
        const std::string parameter = isCounted ? "step" : wanted.begin().key();
        const std::size_t count = isCounted ? wanted.get<std::size_t>() : wanted.front().size();
        std::vector<std::pair<std::string, Json>> frames;
        for (std::size_t i = 0; i < count; ++i) {
            frame[parameter] = isCounted ? Json(i) : wanted.front()[i];
            frames.emplace_back(fmt::format("{}_{}", name, i), Expanded(_library, frame));
        }
        return frames;
    }

    void BuildSmallFiles() {
        ParallelFor(_sources.size(), [&](std::size_t i) {
            const Source& source = _sources[i];
            if (IsPicture(source) || IsImported(source)) return;
            const std::string digest = Digest().Add(source.Text).Text();
            using Result = std::pair<std::vector<std::string>, bool>;
            if (source.Place == "fonts/fonts.json") {
                Task(source.Place, digest, [&] { return Result(CopyFonts(source), true); });
            } else if (source.Place.starts_with("animations/")) {
                // Checked at every build: it is the sprites that come and go.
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

    /// Mouse pointers are the system's business, which wants a picture file for each.
    std::vector<std::string> DrawCursor(const Source& source) {
        const std::string file = "cursors/" + source.File.stem().string() + ".png";
        WriteFile(_out / file, EncodePng(DrawSvg(source.Text, 1)));
        return {file};
    }

    bool IsImported(const Source& source) const {
        return std::any_of(_importer.Folders.begin(), _importer.Folders.end(),
                           [&](const std::string& folder) { return source.Place.starts_with(folder); });
    }

    /// One piece of work, since everything there may refer to everything else.
    void RunImporter() {
        if (!_importer.Import) return;
        Digest digest;
        digest.Add(_importer.Digest);
        for (const Source& source : _sources) {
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
            for (const std::string& file : result.Broken) {  // the last good one stays
                if (fs::exists(_out / file)) files.push_back(file);
            }
            const bool isComplete = result.Errors.empty();
            for (std::string& error : result.Errors) Report(std::move(error));
            return std::pair(files, isComplete);
        });
    }

    std::vector<std::string> Copy(const Source& source) {
        if (source.File.extension() != ".json") {
            WriteFile(_out / source.Place, source.Text);
        } else {
            ParseJson(source.File, source.Text);
            WriteFile(_out / source.Place, WithoutComments(source.Text));
        }
        return {source.Place};
    }

    void CheckAnimation(const Source& source) {
        const Json text = ParseJson(source.File, source.Text);
        std::string wanted;
        auto need = [&](bool good, const char* what) {
            if (!good) throw SourceError(source.File, source.Text, FindMember(source.Text, "clips"), what);
        };
        if (text.is_object() && text.contains("base") && !text.contains("clips")) return;  // shows the clips of others
        need(text.is_object() && text.contains("clips") && text["clips"].is_array(), "a list of \"clips\" is needed");
        for (const Json& clip : text["clips"]) {
            need(clip.is_object() && clip.contains("name"), "every clip needs a \"name\"");
            if (!clip.contains("frames")) continue;  // it moves things by curves
            need(clip["frames"].is_array() && clip.value("frameSeconds", 0.0) > 0,
                 "\"frames\" need a list and \"frameSeconds\" above 0");
            for (const Json& frame : clip["frames"]) {
                if (frame.is_string() && _spriteNames.contains(frame.get<std::string>())) continue;
                throw SourceError(source.File, source.Text, source.Text.find(frame.dump()),
                                  fmt::format("there is no sprite {}", frame.dump()));
            }
        }
    }

    /// fonts.json names fontconfig patterns; the fonts themselves come from the machine that builds.
    std::vector<std::string> CopyFonts(const Source& source) {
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

    /// Runs a program with exactly these words, no shell between, and answers what it prints.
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
    std::vector<Source> _sources;
    Library _library;
    std::vector<AtlasSource> _atlases;
    std::set<std::string, std::less<>> _spriteNames;
    std::set<std::string> _broken;  // atlases with descriptions that cannot be read
    BuildReport _report;
    std::mutex _mutex;
};

}  // namespace

BuildReport BuildContent(const fs::path& source, const fs::path& out, const std::string& toolDigest,
                         const Importer& importer, const std::string& soundDigest) {
    return Builder(source, out, toolDigest, importer).Run(soundDigest);
}

}  // namespace artkit
