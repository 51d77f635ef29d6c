/*
 * Checks the editing side of the server: changing rows in commented JSON sources, taking and
 * sorting uploaded saves, and a UnitsConstructorServer through which several devices edit the same
 * sources. Many results are compared as exact text, since comments and spacing written by hand
 * have to outlive a change. The server's tests lay out a small source tree, send requests named by
 * controller and action, and read the files after Save. Accepted edits must survive a restart even
 * before they are saved, and what one device holds is refused to the others until it is given back
 * or liberated.
 */
#include "localserver/units_constructor.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "localserver/content_uploads.h"
#include "localserver/source_rows.h"
#include "support/temporary_folder.h"

namespace {

TEST(SourceRows, ChangesOnlyItsRows) {
    // The uneven spacing and the comments matter: they show whether a row that nobody changed was
    // written out again.
    const std::string text = R"({
    // Kept
    "Other": [ 1,2 ],
    "List": [
        { "Name": "a", "V": { "x": 1 } },
        { "Name":"b" }, // why b
        { "Name": "c" }
    ]
}
)";
    // The rows map a name to its new content, or to nullopt where the row has to go.
    const auto with = [&](const SourceRows& rows) { return WithRows(text, "List", "Name", rows); };
    const auto replaced = [&](std::string_view old, std::string_view fresh) {
        return std::string(text).replace(text.find(old), old.size(), fresh);
    };
    EXPECT_EQ(with({}), text);
    // A changed row is written in a uniform style, while the comment behind it stays.
    EXPECT_EQ(with({{"b", Json{{"Name", "b"}, {"V", {{"x", 0.5}}}}}}),
              replaced(R"({ "Name":"b" })", R"({ "Name": "b", "V": { "x": 0.5 } })"));
    // A name that the list lacks is appended after the last row. An array of objects inside it
    // gets one line for each, indented a step deeper.
    EXPECT_EQ(with({{"d", Json{{"Name", "d"}, {"Rows", {{{"x", 1}}, {{"x", 2}}}}}}}), replaced(R"({ "Name": "c" })",
                                                                                               R"({ "Name": "c" },
        { "Name": "d", "Rows": [
            { "x": 1 },
            { "x": 2 }
        ] })"));
    // The comma before the last row has to go with it, or it would be left dangling before the
    // bracket; the comment in between goes too. Removing an unknown name changes nothing.
    EXPECT_EQ(with({{"c", std::nullopt}, {"unknown", std::nullopt}}), replaced(R"(, // why b
        { "Name": "c" })",
                                                                               ""));
    EXPECT_EQ(WithRows(R"({ "List": [] })", "List", "Name", {{"a", Json{{"Name", "a"}}}}),
              "{ \"List\": [\n    { \"Name\": \"a\" }\n] }");
    // Broken text and a missing list are errors even when there is no row to change.
    EXPECT_THROW(WithRows("{", "List", "Name", {}), JsonError);
    EXPECT_THROW(WithRows("{}", "List", "Name", {}), JsonError);
}

TEST(ContentUploads, TakesOnlyStartSavesAndTestPlayersFromWhoeverHasTheKey) {
    const TemporaryFolder folder;
    folder.Write("source/saves/WorldSaveData_Brannock.json", "old");
    folder.Write("data/x", "");
    const ContentUploads uploads(folder / "source", folder / "data", "key");
    const std::string worlds = "app/data/jsonWorldData/", users = "app/data/jsonUserData/", save = R"({"a": 1})";
    // The hash is worked out from the text itself, so each refusal below comes from the one
    // argument that differs from an accepted upload. A wrong hash needs the direct call further
    // down.
    const auto take = [&](const std::string& key, const std::string& path, const std::string& name,
                          const std::string& text, const char* type = "Upload") {
        return uploads.Take({key, type, path, name, Md5(text), text});
    };
    const std::string brannock = "WorldSaveData_Brannock.json";
    EXPECT_EQ(take("", worlds, brannock, save), "Cancel");
    EXPECT_EQ(take("key", worlds, brannock, save, "Delete"), "Cancel");
    EXPECT_EQ(take("key", worlds, brannock, "[]"), "Cancel");
    EXPECT_EQ(take("key", worlds, brannock, "{"), "Cancel");
    EXPECT_EQ(take("key", worlds, "../worlds/1/ZoneParams.json", save), "Cancel");
    EXPECT_EQ(take("key", worlds, "WorldSaveData_Undefined.json", save), "Cancel");
    EXPECT_EQ(take("key", "design/", brannock, save), "Cancel");
    EXPECT_EQ(take("key", users, brannock, save), "Cancel");
    EXPECT_EQ(uploads.Take({"key", "Upload", worlds, brannock, Md5("other"), save}), "HashNotEquals");
    EXPECT_EQ(folder.Read("source/saves/" + brannock), "old");
    EXPECT_EQ(take("key", worlds, brannock, save), "Uploaded");
    EXPECT_EQ(folder.Read("source/saves/" + brannock), save);
    // A world's save has to be a JSON object, but the file of the test players is taken as it
    // comes: x is no JSON at all.
    EXPECT_EQ(take("key", users, "_UserSave.json", "x"), "Uploaded");
    EXPECT_EQ(folder.Read("data/_UserSave.json"), "x");
    EXPECT_EQ(
        ContentUploads(folder / "source", folder / "data", "").Take({"", "Upload", worlds, brannock, Md5(save), save}),
        "Cancel");
    EXPECT_EQ(
        ContentUploads({}, folder / "data", "key").Take({"key", "Upload", users, "_UserSave.json", Md5("y"), "y"}),
        "Cancel");
}

TEST(ContentUploads, SortsUnitsByTheirIds) {
    const TemporaryFolder folder;
    const char* name = "WorldSaveData_ReraDed.json";
    const ContentUploads uploads(folder / "source", folder / "data", "key");
    // As text, 10 would come before 2, so the result shows that ids are compared as numbers. The
    // units' rows change places among the three slots that they had, while the comment and the row
    // U stay where they are.
    folder.Write(std::string("source/saves/") + name, R"({
    // Units
    "U_WorldUnit": ["10", "9", "2"],
    "U_WorldUnit_10": {"Id": 10},
    "U": {"Last": 10},
    "U_WorldUnit_9": {"Id": 9},
    "U_WorldUnit_2": {"Id": 2, "X": 1}
}
)");
    EXPECT_EQ(uploads.Sort(name), "Sorted");
    EXPECT_EQ(folder.Read(std::string("source/saves/") + name), R"({
    // Units
    "U_WorldUnit": ["2", "9", "10"],
    "U_WorldUnit_2": {"Id": 2, "X": 1},
    "U": {"Last": 10},
    "U_WorldUnit_9": {"Id": 9},
    "U_WorldUnit_10": {"Id": 10}
}
)");
    EXPECT_EQ(uploads.Sort("Mayor.json"), "Cancel");
    EXPECT_EQ(uploads.Sort("WorldSaveData_Brannock.json"), "Cancel") << "there is none";
}

class UnitsConstructorServerTest : public testing::Test {
protected:
    UnitsConstructorServerTest() {
        // Three of these six units reach the catalogue: 102 is a plant, 8 has an area without a
        // width and height, and 9 is not enabled. The field 392 leads through craft 30 to visual
        // 102, whose View gives the plant's pictures their name.
        folder.Write("source/design/all.json", R"({"storage": {
            "703": {"ID": 703, "type": "Building", "enable": 1, "Title": "t703", "Preview": "Bakery", "View": "site_6",
                    "market": 3, "Area": {"W": 3, "H": 2}, "devel": {
                "1": {"View": "bakery", "Animation": {"Upgrade": "Up", "Craft": "Smoke_bakery"}},
                "2": {"View": "bakery_2", "Animation": {"Upgrade": "Up"}}}},
            "392": {"ID": 392, "type": "Field", "enable": 1, "view": "field", "market": 10, "Area": {"W": 2, "H": 2},
                    "devel": {"1": {"View": "field", "craft": 30}}},
            "312": {"ID": 312, "type": "Booker", "enable": 1, "View": "books", "market": 8, "Area": {"W": 1, "H": 1},
                    "Animation": {"Infinity": "Idle"}},
            "102": {"ID": 102, "type": "Plant", "enable": 1, "View": "wheat"},
            "8": {"ID": 8, "type": "Building", "enable": 1, "View": "broken", "Area": "large"},
            "9": {"ID": 9, "type": "Building", "enable": 0, "View": "old", "Area": {"W": 1, "H": 1}}},
            "crafting": {"30": {"visual": 102}}})");
        folder.Write("source/texts/en.json", R"({"t703": "Old Mill Bakery"})");
        folder.Write(CompositionsPath, Compositions);
        folder.Write(OffsetsPath, Offsets);
        folder.Write(MarksPath, Marks);
        // What the build has worked out; the offsets under source/models are only exceptions to
        // it. There is no row for site_6, although Work asks for that picture too.
        folder.Write("built/offsets.json", R"({"_isometricOffsetsData": [
            {"SpriteName": "bakery", "Notification": {"x": 0, "y": 0.77}, "Sprite": {"x": 0, "y": -0.684}},
            {"SpriteName": "bakery_2", "Notification": {"x": 0, "y": 1}, "Sprite": {"x": 0, "y": -0.684}}]})");
        folder.Write("players/x", "");
        Restart();
    }
    // The new server is made before the old one is destroyed, so it starts from what was already
    // on the disk and not from anything written at the old one's end.
    void Restart() {
        constructor = std::make_unique<UnitsConstructorServer>(
            UnitsConstructorServer::Options{folder / "source", folder / "built", folder / "players", "secret"});
    }
    // The device's name stands where the game's requests have the player's id. The answer comes
    // back whole, for tests that expect an error at its top.
    Json Whole(const std::string& name, const std::string& data = {}, const std::string& device = "anna") {
        const auto slash = name.find('/');
        return ParseJson(constructor->Answer(game, {device, name.substr(0, slash), name.substr(slash + 1), data}));
    }
    // A top-level error fails the test here. The refusal of a unit is error 22 inside the data and
    // passes through, so the caller has to look for it.
    Json Ask(const std::string& name, const std::string& data = {}, const std::string& device = "anna") {
        const Json answer = Whole(name, data, device);
        EXPECT_EQ(answer["error"], 0) << name << ": " << answer;
        return answer["data"];
    }
    /// Of "unit"/"work", where `left` holds rows of offsets.
    Json Work(const std::string& taken, const std::string& old = {}, const std::string& left = {},
              const std::string& device = "anna") {
        // Both names may be given: one request then returns the old unit and opens the next. The
        // unitData is JSON kept as text within the JSON, so left is pasted in as rows parted by
        // commas.
        Json data = Json::object();
        if (!taken.empty()) data["new"] = taken, data["sprites"] = R"(["site_6", "bakery", "bakery_2"])";
        if (!old.empty()) data["old"] = old, data["unitData"] = R"({"SpritesOffset": [)" + left + "]}";
        return Ask("unit/work", data.dump(), device);
    }
    void Save() { Ask("saveData/saveJson", R"({"marked": true, "offsets": true, "compositions": true})"); }

    static constexpr const char *CompositionsPath = "source/models/CompositionDataModel.json",
                                *OffsetsPath = "source/models/IsometricOffsetsDataModel.json",
                                *MarksPath = "source/models/AnimationMandatoryDataModel.json";
    // Two stages of wheat stand here in reverse order and the other three are missing, so the
    // catalogue's row from wheat_1 to wheat_5 cannot simply be read off this list.
    static constexpr const char* Compositions = R"({
    // Walkers
    "AnimationMapping": [{ "WorkerAnimName": "Saw", "ElementDataNames": ["saw"] }],
    "_dataCollection": [
        { "Name": "Smoke_bakery", "Elements": [] },
        { "Name": "wheat_2", "Elements": [{ "Name": "ear" }] },
        { "Name": "wheat_1", "Elements": [] }
    ]
}
)";
    static constexpr const char* Offsets = "// Exceptions\n{ \"_isometricOffsetsData\": [] }\n";
    static constexpr const char* Marks = R"({ "_animationMandatoryDatas": [
    { "Name": "Smoke", "State": { "Static": false, "Important": false } }
] }
)";
    const TemporaryFolder folder;
    GameServer game{folder / "players.sqlite"};
    std::unique_ptr<UnitsConstructorServer> constructor;
};

TEST_F(UnitsConstructorServerTest, TheCatalogueCountsLevelsAsTheGame) {
    const Json data = Ask("storage/read");
    ASSERT_EQ(data["Units"].size(), 3u);
    // The catalogue is expected by rising id: 312, 392, 703.
    const Json &books = data["Units"][0], &field = data["Units"][1], &bakery = data["Units"][2];
    EXPECT_EQ(bakery["Title"], "Old Mill Bakery");
    EXPECT_EQ(bakery["Size"], (Json{{"W", 3}, {"H", 2}}));
    // Level 0 shows the unit's own View, and the first entry of devel follows as level 1. The two
    // entries of the bakery thus make three levels.
    EXPECT_EQ(bakery["Levels"][0]["View"], "site_6");
    EXPECT_EQ(bakery["Levels"][0]["Animation"]["Craft"], "");
    EXPECT_EQ(bakery["Levels"][1]["Animation"]["Craft"], "Smoke_bakery");
    EXPECT_EQ(bakery["Levels"].size(), 3u);
    EXPECT_EQ(books["Levels"][0]["View"], "books");
    EXPECT_EQ(books["Levels"][1]["Animation"]["Infinity"], "Idle");
    std::vector<std::string> stages;
    // Five stages are listed although only two have compositions, and wheat_2 must bring its
    // element along.
    for (const Json& stage : field["Levels"][1]["PlantData"]) stages.push_back(stage["Name"]);
    EXPECT_EQ(stages, (std::vector<std::string>{"wheat_1", "wheat_2", "wheat_3", "wheat_4", "wheat_5"}));
    EXPECT_EQ(field["Levels"][1]["PlantData"][1]["Elements"][0]["Name"], "ear");
    EXPECT_EQ(data["Sections"][0], (Json{{"Key", 3}, {"Types", {"Building"}}}));
    EXPECT_EQ(data["AllTypes"].size(), 3u);
}

TEST_F(UnitsConstructorServerTest, LookingAtEverythingChangesNothing) {
    const Json offsets = Work("703")["SpritesOffset"];
    ASSERT_EQ(offsets.size(), 2u);
    EXPECT_EQ(offsets[0]["Sprite"]["y"], -0.684);
    // The tool adds a row at (0, 0) for each picture that has none.
    std::string rows = R"({"SpriteName": "site_6", "Notification": {"x": 0, "y": 0}, "Sprite": {"x": 0, "y": 0}})";
    for (const Json& row : offsets) rows += "," + row.dump();
    Work("", "703", rows);
    Ask("markedAnimations/open");
    // And it sends the animations that it has found itself.
    Ask("markedAnimations/write",
        R"([{"Name": "Axe", "State": {"New": true}}, {"Name": "Roof", "State": {"Static": true, "New": true}}])");
    Save();
    // The text must be the same to the byte. Neither a zero row for a picture without offsets nor
    // a row equal to the built one is an exception, and new animations that the file lacks are not
    // added.
    EXPECT_EQ(folder.Read(OffsetsPath), Offsets);
    EXPECT_EQ(folder.Read(CompositionsPath), Compositions);
    EXPECT_EQ(folder.Read(MarksPath), Marks);
}

TEST_F(UnitsConstructorServerTest, WritesWhatChangedAndKeepsTheRest) {
    const std::string moved =
        R"({"SpriteName": "bakery", "Notification": {"x": 0, "y": 0.77}, "Sprite": {"x": 0.0100001, "y": -0.684}})";
    Work("703");
    // The Index lies above 2 to the power of 53, so it would lose digits if it passed through a
    // double; the read after the restart expects it whole.
    Ask("composition/write",
        R"({"Name": "Smoke_bakery", "Elements": [{"IsFlipX": true, "IsStatic": false, "Name": "Smoke",
        "SortingOrder": 2, "Index": 638712345678901234, "Coords": {"x": 0.5, "y": -1.25}}]})");
    // An empty composition that the file lacks leaves no trace there: the text expected after
    // saving has no wheat_4.
    Ask("composition/write", R"({"Name": "wheat_4", "Elements": []})");
    // Smoke already stands in the file, so it is written in spite of New, unlike Axe and Roof in
    // the test above. Its state grows from two fields to seven.
    Ask("markedAnimations/write", R"([{"Name": "Smoke", "State": {"Important": true, "New": true}}])");
    Work("", "703", moved);
    Restart();  // a kill loses nothing that was accepted
    // The x was sent as 0.0100001, so it has been rounded on the way in.
    EXPECT_EQ(Work("703")["SpritesOffset"][0]["Sprite"]["x"], 0.01);
    EXPECT_EQ(Ask("composition/read")[0]["Elements"][0]["Index"], 638712345678901234);
    Save();
    EXPECT_EQ(folder.Read(OffsetsPath), R"(// Exceptions
{ "_isometricOffsetsData": [
    { "SpriteName": "bakery", "Notification": { "x": 0.0, "y": 0.77 }, "Sprite": { "x": 0.01, "y": -0.684 } }
] }
)");
    const std::string smoke = R"({ "Name": "Smoke_bakery", "Elements": [])",
                      changed = R"({ "Name": "Smoke_bakery", "Elements": [
            { "IsFlipX": true, "IsStatic": false, "Name": "Smoke", "SortingOrder": 2, "Index": 638712345678901234, "Coords": { "x": 0.5, "y": -1.25 } }
        ])";
    // Just the row of Smoke_bakery is exchanged in the starting text, so a change to another row
    // or to the comment fails the test.
    EXPECT_EQ(folder.Read(CompositionsPath),
              std::string(Compositions).replace(std::string(Compositions).find(smoke), smoke.size(), changed));
    EXPECT_EQ(ParseJson(folder.Read(MarksPath))["_animationMandatoryDatas"][0]["State"].size(), 7u);

    // Back to what the build works out: the exception goes.
    Work("", "703",
         R"({"SpriteName": "bakery", "Notification": {"x": 0, "y": 0.77}, "Sprite": {"x": 0, "y": -0.684}})");
    Save();
    EXPECT_EQ(ParseJson(folder.Read(OffsetsPath))["_isometricOffsetsData"].size(), 0u);
}

TEST_F(UnitsConstructorServerTest, NobodyOverwritesWhatAnotherHolds) {
    const std::string row = R"({"SpriteName": "bakery", "Notification": {"x": 1, "y": 1}, "Sprite": {"x": 1, "y": 1}})";
    Work("703");
    EXPECT_EQ(Work("703", "", "", "ben")["error"], 22);
    // Anna already holds 703 and not 392, which is how a repeated request looks once the first has
    // been carried out.
    EXPECT_EQ(Work("703", "392", "")["SpritesOffset"].size(), 2u) << "a lost answer is asked for again";
    Ask("composition/write", R"({"Name": "A"})");
    EXPECT_EQ(Whole("composition/write", R"({"Name": "B"})", "ben")["error"], 25);
    Ask("markedAnimations/open");
    EXPECT_EQ(Whole("markedAnimations/open", "", "ben")["error"], 25);
    EXPECT_EQ(Whole("markedAnimations/write", "", "ben")["error"], 25);
    EXPECT_EQ(Ask("admin/getBusy", "", "ben"),
              (Json{{"Unit", {703}}, {"CompositionManagement", true}, {"MarkedAnimations", true}}));

    const auto liberate = [&](const char* password, const char* type, const char* unit) {
        return Ask("admin/liberate", Json{{"password", password}, {"type", type}, {"unit", unit}}.dump(), "ben");
    };
    // A wrong password is told by complete and not by an error, so Ask lets it pass. The next call
    // still finds 703 held, so nothing was freed.
    EXPECT_EQ(liberate("guess", "Unit", "703")["complete"], false);
    EXPECT_EQ(liberate("secret", "Unit", "703")["liberated"], Json::array({703}));
    EXPECT_EQ(liberate("secret", "MarkedAnimations", "0")["complete"], true);
    Work("703", "", "", "ben");
    EXPECT_EQ(Work("392", "703", row)["error"], 22) << "her offsets are refused, and nothing is taken";
    // Ben has freed the unit and the animations, but not the compositions. Anna holds those and is
    // asking herself, so they are not busy for her.
    EXPECT_EQ(Ask("admin/getBusy"),
              (Json{{"Unit", {703}}, {"CompositionManagement", false}, {"MarkedAnimations", false}}));
    Work("", "703", "", "ben");
    // Carl gets the 0.0 of the build and not the 1 from Anna's refused row; Ben gave the unit back
    // without rows.
    EXPECT_EQ(Work("703", "", "", "carl")["SpritesOffset"][0]["Sprite"]["x"], 0.0);
}

}  // namespace
