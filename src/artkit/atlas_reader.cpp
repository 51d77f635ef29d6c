#include "artkit/atlas_reader.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

namespace artkit {

namespace {

/// The members of atlas.json that are about single pictures; the others describe the whole atlas.
constexpr std::initializer_list<const char*> MembersForPictures = {"sprites", "again", "under", "zoomTo",
                                                                   "sharesNames"};

AtlasSource ReadSettings(const std::string& name, const Json& settings) {
    AtlasSource atlas;
    atlas.Name = name;
    Members members(settings, "atlas.json");
    atlas.Density = members.Number("density", 2);
    atlas.Scale = members.Number("scale", 1);
    atlas.IsWorld = members.Text("kind", "interface") == "world";
    atlas.Padding = members.Whole("padding", atlas.IsWorld ? 8 : 4);
    members.Ignore(MembersForPictures);
    members.Done();
    if (atlas.Density <= 0 || atlas.Scale <= 0 || atlas.Padding < 1 || atlas.Padding > 64)
        throw std::runtime_error("density and scale must be above 0, and padding from 1 to 64");
    return atlas;
}

class AtlasReader {
public:
    AtlasFolders Read(const std::vector<SourceFile>& sources) {
        for (const SourceFile& source : sources)
            if (IsPicture(source)) ReadPicture(source);
        for (const auto& [name, folder] : _folders)
            if (folder.Settings.From) ReadAtlas(name, folder);
        return std::move(_result);
    }

private:
    struct Described {
        const SourceFile* From = nullptr;
        Json Text;
    };
    struct Folder {
        Described Settings;
        std::vector<Described> Descriptions;
        std::vector<const SourceFile*> Drawings;
    };

    void Report(const std::exception& error) { _result.Errors.push_back(error.what()); }
    /// Reports a mistake that would take pictures from the atlas, and marks the atlas as broken.
    void Break(const std::string& atlas, const std::exception& error) {
        _result.Broken.insert(atlas);
        Report(error);
    }

    void ReadPicture(const SourceFile& source) {
        const std::string atlas = source.Place.substr(9, source.Place.find('/', 9) - 9);
        const std::string extension = source.File.extension().string();
        Folder& folder = _folders[atlas];
        if (extension == ".svg") folder.Drawings.push_back(&source);
        if (extension != ".json") return;
        try {
            Json text = ParseJson(source.File, source.Text);
            if (!text.is_object()) throw SourceError(source.File, source.Text, 0, "an object in braces is needed");
            if (source.File.filename() == "atlas.json") {
                folder.Settings = {&source, std::move(text)};
                return;
            }
            for (const auto& [name, description] : text.items()) {
                if (!_library.emplace(name, description).second) {
                    throw SourceError(source.File, source.Text, FindMember(source.Text, name),
                                      name + ": there is another description of this name");
                }
            }
            folder.Descriptions.push_back({&source, std::move(text)});
        } catch (const std::exception& error) {
            Break(atlas, error);
        }
    }

    void ReadAtlas(const std::string& name, const Folder& folder) {
        const auto& [from, settings] = folder.Settings;
        AtlasSource atlas;
        try {
            atlas = ReadSettings(name, settings);
        } catch (const std::exception& error) {
            return Break(name, SourceError(from->File, error.what()));
        }
        Json ownSettings = settings.value("sprites", Json::object());
        // Refuses a second sprite of the same name, unless the atlas "sharesNames": the game finds a sprite by its name
        // alone, but in such an atlas by the atlas or its kind as well.
        const bool sharesNames = settings.value("sharesNames", Json(false)) == true;
        const auto add = [&](SpriteSource sprite) {
            sprite.Settings = Json::object();
            if (auto own = ownSettings.find(sprite.Name); own != ownSettings.end()) {
                sprite.Settings = *own;
                ownSettings.erase(own);
            }
            if (!sharesNames && !_result.SpriteNames.insert(sprite.Name).second) {
                Report(SourceError(sprite.File, ReadFile(sprite.File), sprite.Offset,
                                   sprite.Name + ": there is another picture of this name"));
            }
            atlas.Sprites.push_back(std::move(sprite));
        };
        for (const SourceFile* drawing : folder.Drawings)
            add({drawing->File.stem().string(), drawing->File, 0, drawing->Text, {}, {}});
        for (const Described& file : folder.Descriptions) {
            for (const auto& [sprite, description] : file.Text.items()) {
                if (sprite.starts_with('_')) continue;  // names that begin with _ are only parts of other pictures
                const std::size_t offset = FindMember(file.From->Text, sprite);
                try {
                    for (auto& [frame, expanded] : Frames(sprite, description))
                        add({frame, file.From->File, offset, {}, std::move(expanded), {}});
                } catch (const std::exception& error) {
                    Break(name, SourceError(file.From->File, file.From->Text, offset, sprite + ": " + error.what()));
                }
            }
        }
        for (SpriteSource& sprite : DrawnAgain(name, folder.Settings)) {
            // Lets a thing's small and large picture share their name: the game asks for one by the kind of its atlas.
            if (settings["again"].is_string())
                sprite.Settings = Json::object(), atlas.Sprites.push_back(std::move(sprite));
            else
                add(std::move(sprite));
        }
        for (const auto& [sprite, unused] : ownSettings.items())
            Report(SourceError(from->File, sprite + ": there is no such picture"));
        std::sort(atlas.Sprites.begin(), atlas.Sprites.end(),
                  [](const SpriteSource& a, const SpriteSource& b) { return a.Name < b.Name; });
        _result.Atlases.push_back(std::move(atlas));
    }

    /// Returns the pictures of other atlases that this one shows too, drawn again at its own density. atlas.json names
    /// them under "again", as { "Bakery": "bakery_2" }, or an atlas that has such a list. "under" describes the land
    /// beneath each picture, as wide as its footprint.
    std::vector<SpriteSource> DrawnAgain(const std::string& atlas, const Described& described) {
        const auto& [from, settings] = described;
        std::vector<SpriteSource> sprites;
        if (!settings.contains("again")) return sprites;
        const Json* list = &settings["again"];
        if (list->is_string()) {
            const auto other = _folders.find(list->get<std::string>());
            const Json* others = other == _folders.end() ? nullptr : &other->second.Settings.Text;
            list = others && others->contains("again") ? &(*others)["again"] : nullptr;
        }
        if (!list || !list->is_object()) {
            Break(atlas, SourceError(from->File, "'again' needs pictures by name"));
            return sprites;
        }
        for (const auto& [name, used] : list->items()) {
            try {
                SpriteSource sprite{name, from->File, 0, {}, Expanded(_library, {{"use", used}}), {}};
                if (settings.contains("under"))
                    LayUnder(sprite, used, settings["under"], settings.value("zoomTo", 0.0));
                sprites.push_back(std::move(sprite));
            } catch (const std::exception& error) {
                Break(atlas, SourceError(from->File, name + ": " + error.what()));
            }
        }
        return sprites;
    }

    /// Lays a piece of land under a sprite; small things get a square one. A thing of fewer cells than `zoomTo` is
    /// drawn larger, as if it had that many.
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

    /// Returns a description's sprites. "frames": n makes n sprites NAME_0, NAME_1, ... with the parameter "step"
    /// counting them; "frames": {"heading": [90, 45, 0]} gives "heading" these values instead.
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

    std::map<std::string, Folder> _folders;  // by the atlas's name
    Library _library;
    AtlasFolders _result;
};

}  // namespace

bool IsPicture(const SourceFile& source) {
    return source.Place.starts_with("pictures/") && std::count(source.Place.begin(), source.Place.end(), '/') > 1;
}

AtlasFolders ReadAtlases(const std::vector<SourceFile>& sources) {
    return AtlasReader().Read(sources);
}

}  // namespace artkit
