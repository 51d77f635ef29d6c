/*
 * Checks the built content and the saved towns against the design data that names them. The
 * fixture's constructor first gathers the names of pictures, clips, sounds and compositions; its
 * helpers then look names up there and write what they don't find into one shared stream. Two of
 * the tests compare that stream with an empty string at their end, so one run lists the gaps
 * together, while the shop test reports buildings one by one. Paths are relative, so the tests
 * have to run from the directory that holds build and content.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "engine/assets/data_file.h"
#include "engine/core/json.h"
#include "roads/tiles/road_config_data.h"

namespace {

namespace fs = std::filesystem;

Json Read(const fs::path& file) {
    return ParseJson(DataFile::Read(file).value());
}

/// Pictures, clips and sounds are looked up by names in the design data, and what isn't there is just not shown.
class LooksTest : public testing::Test {
protected:
    LooksTest() {
        ForEachFile("pictures", [&](const fs::path&, const Json& atlas) {
            const std::string name = atlas.at("name");
            // The tag is the two letters after the bracket: in 1_previews_(IC) the bracket is at
            // 11, and substr(12, 2) gives IC. Pictures of an atlas without a bracket go under the
            // empty tag.
            const std::size_t tag = name.find('(');
            for (const Json& sprite : atlas.at("sprites")) {
                sprites[tag == name.npos ? "" : name.substr(tag + 1, 2)].insert(sprite.at("name"));
                // Footprints are kept by picture name alone, without the tag, so if two atlases
                // share a name, the one read last counts.
                if (sprite.contains("footprint")) footprints[sprite.at("name")] = sprite["footprint"];
            }
        });
        ForEachFile("animations", [&](const fs::path&, const Json& controller) {
            for (const Json& clip : controller.value("clips", Json::array())) clips.insert(clip.at("name"));
        });
        // Only the stem is kept, because sounds are looked up without their extension.
        for (const auto& file : fs::directory_iterator(built / "sounds")) sounds.insert(file.path().stem());
        for (const Json& row : Model("CompositionDataModel", "_dataCollection")) compositions[row.at("Name")] = row;
    }

    // The parsed Json lives only for the call, so an action has to copy what it wants to keep.
    // Subfolders are not entered, and files come in no fixed order.
    template <class Action>
    void ForEachFile(const char* folder, Action action) {
        for (const auto& file : fs::directory_iterator(built / folder))
            if (file.path().extension() == ".json") action(file.path(), Read(file.path()));
    }
    // Parses the file anew at each call and returns a copy of the list. Since at() throws when the
    // list is not there, a renamed list fails the test instead of leaving it with nothing to
    // check.
    Json Model(const std::string& name, const char* list) const {
        return Read(built / "models" / (name + ".json")).at(list);
    }

    // An empty name asks for nothing and passes. The known names may be a set or a map, as only
    // contains is used. The owner is printed as JSON, so a string owner comes out in quotes.
    void Need(const auto& known, const std::string& name, const Json& owner) {
        if (!name.empty() && !known.contains(name)) missing << owner << ": " << name << "\n";
    }
    /// In the small size and in the shop's.
    void NeedPreview(const Json& unit) {
        // A tag that no atlas has gives an empty set here, and the preview is then reported as
        // missing.
        for (const char* tag : {"IC", "BS"}) Need(sprites[tag], unit.value("Preview", ""), unit["ID"]);
    }
    void NeedClips(const std::string& name, std::initializer_list<const char*> states) {
        for (const char* state : states) Need(clips, name + state, "clip");
    }
    /// A building at one of its levels, or its site.
    void CheckLook(const Json& look, const Json& building) {
        const std::string view = look.value("View", "");
        Need(sprites["IM"], view, building["ID"]);
        if (const auto cells = footprints.find(view); cells != footprints.end()) {
            const Json& area = building["Area"];
            // One unit of Area is two cells of a footprint, and an odd footprint is rounded up: 5
            // by 6 becomes (5 + 1) / 2 = 3 by (6 + 1) / 2 = 3. The town test doubles Area to get
            // back to cells.
            const std::array covered{(cells->second[0].get<int>() + 1) / 2, (cells->second[1].get<int>() + 1) / 2};
            if (covered[0] != area["W"] || covered[1] != area["H"])
                missing << building["ID"] << ": " << view << " covers other cells\n";
        }
        const Json animation = look.value("Animation", Json::object());
        // Iterating over an object gives its values, so the names of compositions are checked and
        // not the keys they stand under.
        for (const Json& composition : animation) Need(compositions, composition, building["ID"]);
    }
    /// Every tile of a road: with all ways to go on, and its crosswalks.
    void CheckTiles(int road) {
        // Fifteen sets of links, written as four binary digits: 5 becomes 0101. Counting from 1
        // leaves out the tile that leads nowhere.
        for (int links = 0b0001; links <= 0b1111; ++links) {
            const auto sides = RoadChararacteristic::GetRoadChararacteristicFromId(fmt::format("{:04b}", links));
            // Find may have no tile for a combination, which is no fault: only a tile that exists
            // must have its picture.
            for (const Side crossWalk : {Side::None, Side::Up, Side::Left, Side::Right, Side::Down})
                if (const auto tile = RoadConfigData::Find(RoadType(road), sides, crossWalk))
                    Need(sprites["IM"], tile->RoadSprite, road);
        }
    }

    const fs::path built = "build/content/files";
    std::map<std::string, std::set<std::string>> sprites;  // by the tag of their atlas
    std::map<std::string, Json> footprints, compositions;
    std::set<std::string> clips, sounds;
    std::ostringstream missing;
};

TEST_F(LooksTest, WhatTheDesignNamesCanBeSeenAndHeard) {
    ForEachFile("models", [&](const fs::path& file, const Json& model) {
        if (file.stem() == "ZoneDataModel" || !model.contains("Admin")) return;
        for (const Json& building : model["Admin"]) {
            NeedPreview(building);
            Need(sprites["BS"], building.value("DonatePreview", ""), building["ID"]);
            for (const char* sound : {"AudioLoop", "AudioFx"}) Need(sounds, building.value(sound, ""), building["ID"]);
            // The building's own record is a look too. Levels are passed together with their
            // building, because CheckLook takes the ID and the Area from there.
            CheckLook(building, building);
            for (const Json& level : building.value("devel", Json::array())) CheckLook(level, building);
        }
    });
    for (const Json& road : Model("RoadDataModel", "list")) {
        NeedPreview(road);
        CheckTiles(road["ID"]);
    }
    for (const Json& material : Model("MaterialDataModel", "dataList"))
        Need(sprites["IC"], material["Preview"], material["ID"]);
    // A static part is looked up among the pictures tagged SA, any other among the clips. Both are
    // sets of the same type, so the choice yields a reference and copies nothing.
    for (const auto& [name, composition] : compositions)
        for (const Json& part : composition["Elements"])
            Need(part.value("IsStatic", false) ? sprites["SA"] : clips, part["Name"], name);

    for (const Json& car : Model("CarsCitizenDataModel", "Cars"))
        NeedClips(car["View"], {"_walk", "_walk_back", "_brake", "_brake_back", "_turn_bot_side", "_turn_top_side",
                                "_turn_bot_top", "_turn_top_bot"});
    for (const char* walkers : {"Citizens", "SmartInvaders"})
        for (const Json& walker : Model("CarsCitizenDataModel", walkers))
            NeedClips(walker["Preview"],
                      {"_walk", "_walk_back", "_run", "_run_back", "_stop_pause", "_stop_pause_back"});
    // Animals need the same ten clips as the four workers named here, and the set keeps a repeated
    // view from being checked twice.
    std::set<std::string> workers{"Axe", "Pickaxe", "Sickle", "Gatherer"};
    for (const Json& animal : Model("CarsCitizenDataModel", "Animals")) workers.insert(animal["View"]);
    for (const std::string& worker : workers)
        NeedClips(worker, {"_WalkTop", "_WalkSideTop", "_WalkSide", "_WalkSideBottom", "_WalkBottom", "_InteractTop",
                           "_InteractSideTop", "_InteractSide", "_InteractSideBottom", "_InteractBottom"});
    EXPECT_EQ(missing.str(), "");
}

/// Players get what they saw on the card. A field's card has something growing, and bridges are for sale to nobody.
TEST_F(LooksTest, TheShopShowsWhatIsBuiltFirst) {
    Json pictures;
    // Both atlases go into one map from preview to view; a preview found in both takes its value
    // from the second.
    for (const char* atlas : {"1_previews_(IC)", "2_previews_(IC)"})
        pictures.update(Read(fs::path("content/pictures") / atlas / "atlas.json").at("again"));
    ForEachFile("models", [&](const fs::path&, const Json& model) {
        for (const Json& building : model.value("Admin", Json::array())) {
            const Json levels = building.value("devel", Json::array());
            if (levels.empty() || building["type"] == "Field" || building["type"] == "Bridge") continue;
            // This has to come before the comparison, where [] would add a null for an unknown
            // preview and then fail on it.
            if (!pictures.contains(building["Preview"])) continue;
            EXPECT_EQ(pictures[building["Preview"]], levels.front()["View"]) << building["ID"];
        }
    });
}

/// What a new player finds, and the mayor's city, must not stand in the sea or in each other.
TEST_F(LooksTest, TownsHaveRoomForEverything) {
    // Bridges and zones get no entry, and the loop over the towns passes over units that have
    // none.
    std::map<int, Json> areas;
    ForEachFile("models", [&](const fs::path&, const Json& model) {
        for (const Json& building : model.value("Admin", Json::array()))
            if (building["type"] != "Bridge" && building["type"] != "Zones") areas[building["ID"]] = building["Area"];
    });
    for (const Json& road : Model("RoadDataModel", "list")) areas[road["ID"]] = {{"W", 3}, {"H", 3}};

    const fs::path saves = "content/saves";
    const std::pair<const char*, Json> towns[] = {{"1", Read(saves / "WorldSaveData_Brannock.json")},
                                                  {"2", Read(saves / "WorldSaveData_ReraDed.json")},
                                                  {"1", Read(saves / "Mayor.json").at("1").at("UnitsManager")}};
    for (const auto& [world, town] : towns) {
        const Json cells = Read(fs::path("content/worlds") / world / "Matrices/Territory.json");
        // The first key of the file is itself JSON, an array with the number of rows in second
        // place. Cells are stored column by column: with 40 rows, x 2 and y 5 are at 2 * 40 + 5 =
        // 85.
        const int rows = Json::parse(cells.begin().key())[1];
        // Made anew for each town, so the two towns in world 1 do not collide.
        std::set<std::pair<int, int>> taken;
        for (const auto& [key, unit] : town.items()) {
            if (!unit.contains("SId") || !areas.contains(unit["SId"])) continue;
            const Json& area = areas[unit["SId"]];
            const int width = 2 * area["W"].get<int>(), height = 2 * area["H"].get<int>();
            bool hasRoom = true;
            // One loop covers both directions: at a width of 6, i = 13 is the cell at X + 1, Y +
            // 2.
            for (int i = 0; i < width * height; ++i) {
                const int x = unit["X"].get<int>() + i % width, y = unit["Y"].get<int>() + i / width;
                // With &= the right side is worked out even after a failure, so the unit's other
                // land cells are still marked for the units that follow. A cell already taken
                // makes emplace return false, so of two overlapping units the later one is
                // reported.
                hasRoom &= cells.front().at(std::size_t(x * rows + y)) != 0 && taken.emplace(x, y).second;
            }
            if (!hasRoom) missing << key << "\n";
        }
    }
    EXPECT_EQ(missing.str(), "");
}

}  // namespace
