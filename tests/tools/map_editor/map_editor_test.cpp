#include "tools/map_editor/map_editor.h"

#include <filesystem>

#include "engine/assets/data_file.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "server/configuration/tool_choice.h"
#include "support/game_test.h"
#include "tools/map_editor/map_panels.h"

namespace fs = std::filesystem;

namespace {

/// Plays the editor over a copy of the sources.
class MapEditorTest : public GameTest {
protected:
    MapEditorTest() : GameTest(NotStarted()) {
        fs::create_directories(sources);
        for (const char* part : {"worlds", "saves"})
            fs::copy(fs::path("content") / part, sources / part, fs::copy_options::recursive);
        fs::remove_all(sources / "worlds/1/Saves");  // what a developer has saved
        setenv("CONTENT_ADMIN_KEY", "of this run", 1);
        _tools.IsMapEditor = true;
        _tools.Source = sources.string();
        EXPECT_TRUE(Start());
        Wait(0.5);
    }

    static std::string PixelOf(Int2 cell) {
        const Vec2 point = VectorExtension::toWorldDimension(Vec2(cell) + 0.5f);
        const Vec2 pixel = InteractionSystem::CameraControl().WorldToScreenPoint(point);
        return fmt::format(" {} {} ", int(pixel.x), 720 - int(pixel.y));
    }
    void LookAt(Int2 cell) {
        const Vec2 point = VectorExtension::toWorldDimension(Vec2(cell) + 0.5f);
        Play(fmt::format("do look {} {} 4 ; wait 0.1", point.x, point.y));
    }
    Json Source(const fs::path& file) const { return ParseJson(DataFile::Read(sources / file).value()); }

    const fs::path sources = folder / "sources";

private:
    ToolChoice _tools;
};

TEST_F(MapEditorTest, PaintsCellsAndSavesThem) {
    Play("tap data/loadMatrix ; key-down \"Left Shift\" ; wheel 640 300 2 ; wait 0.1 ; key-up \"Left Shift\"");
    LookAt({118, 184});
    Play("click" + PixelOf({118, 184}) + "right ; wait 0.1 ; tap data/saveMatrix");

    const fs::path file = "worlds/1/Matrices/Walkable.json";
    const MatrixContainer before = WorldFiles::ReadMatrix("content" / file),
                          after = WorldFiles::ReadMatrix(sources / file);
    ASSERT_EQ(after.Size, Int2(256, 256));
    for (int x = 0; x < 256; ++x)
        for (int y = 0; y < 256; ++y) {
            const bool isPainted = x >= 116 && x <= 120 && y >= 182 && y <= 186;
            ASSERT_EQ((after[{x, y}]), (isPainted ? 0 : before[{x, y}])) << x << " " << y;
        }
}

TEST_F(MapEditorTest, NoSinglePressLosesWork) {
    const auto cell = [] { return MapEditor::TwoDimensionalGrid()[{118, 184}]; };
    Play("tap data/loadMatrix");
    LookAt({118, 184});
    Play("click" + PixelOf({118, 184}) + "right ; wait 0.1 ; close ; wait 0.1");
    EXPECT_FALSE(App().Quits());
    EXPECT_EQ(cell(), 0);
    Play("tap data/loadMatrix ; wait 0.1");  // the developer insists
    EXPECT_EQ(cell(), 1);

    // What is placed joins what the file has, although nobody has pressed Load.
    Play("tap zones/setCenter ; click" + PixelOf({118, 184}) +
         "right ; wait 0.1 ; tap zones/saveZoneParams ; wait 0.1");
    const std::size_t count =
        ParseJson(DataFile::Read("content/worlds/1/ZoneParams.json").value())["CenterParams"].size();
    EXPECT_GE(Source("worlds/1/ZoneParams.json")["CenterParams"].size(), count);

    // A colleague's matrix has come meanwhile.
    AllowError("has been changed by others");
    DataFile::Replace(sources / "worlds/1/Matrices/Walkable.json", "{ \"[2,2]\": [1, 1, 1, 1] }");
    Play("tap data/saveMatrix ; wait 0.1");
    EXPECT_EQ(WorldFiles::ReadMatrix(sources / "worlds/1/Matrices/Walkable.json").Size, Int2(2, 2));
}

TEST_F(MapEditorTest, WhoSavesDoesNotInsistOnLosingTheRest) {
    Play("tap data/loadMatrix ; tap additional/loadWorldData");
    LookAt({118, 184});
    Play("click" + PixelOf({118, 184}) + "right ; wait 0.1 ; tap additional/beginHere ; close ; wait 0.1");
    Play("tap data/saveMatrix ; wait 0.1 ; close ; wait 0.1");
    EXPECT_FALSE(App().Quits()) << "where the camera begins is not saved yet";
    AllowError("has been changed by others");
    const fs::path file = "worlds/1/WorldCharacteristic.json";
    WorldFiles::Write(sources / file, Source(file), 2);
    Play("tap additional/saveWorldData ; wait 0.1 ; close ; wait 0.1");
    EXPECT_FALSE(App().Quits()) << "nor now";
    Play("close");
    EXPECT_TRUE(App().Quits());
}

TEST_F(MapEditorTest, SavingWhatWasLoadedChangesNoFile) {
    Play(
        "tap additional/loadWorldData ; tap additional/saveWorldData ; tap data/loadMatrix ; tap data/saveMatrix ; "
        "tap zones/loadZones ; tap zones/saveZoneParams ; tap spawnPoints/loadPoints ; wait 0.2 ; "
        "tap spawnPoints/savePoints ; wait 0.2");
    for (const auto& file : fs::recursive_directory_iterator("content/worlds/1")) {
        if (file.path().parent_path().filename() == "Saves") continue;
        const fs::path name = file.path().lexically_relative("content");
        EXPECT_EQ(DataFile::Read(sources / name), DataFile::Read(file.path())) << name;
    }
    EXPECT_EQ(DataFile::Read(sources / "worlds/1/Saves/WorldSaveData_Brannock.json"),
              DataFile::Read("content/saves/WorldSaveData_Brannock.json"));
}

TEST_F(MapEditorTest, NewPlayersGetTheUnitsOfTheMap) {
    Play("tap additional/loadWorldData ; tap data/loadMatrix");
    LookAt({118, 184});
    Play("tap bridge/moveBridge ; click" + PixelOf({119, 185}) +
         "right ; wait 0.1 ; tap additional/saveWorldData ; tap additional/upload ; wait 0.2");
    const Json tile = Source("saves/WorldSaveData_Brannock.json")["UnitsManager_Brannock_WorldUnit_1"];
    EXPECT_EQ(tile["X"], 118);  // buildings and roads stand on even cells
    EXPECT_EQ(tile["Y"], 184);
    Play("tap additional/saveWorldData");  // nobody else has published it
}

TEST_F(MapEditorTest, NewPlayersGetWhatTheDeveloperPutsIntoTheStock) {
    Play("tap additional/loadWorldData ; tap play ; do put-away 79 ; do build 605 ; tap play");
    Play("tap additional/saveWorldData");
    const Json save = Source("worlds/1/Saves/WorldSaveData_Brannock.json");
    EXPECT_EQ(save["UnitsManager_Brannock"]["StockUnit"]["79"].value("SId", 0), 321) << save["UnitsManager_Brannock"];
    EXPECT_FALSE(save.contains("UnitsManager_Brannock_WorldUnit_79"));
    EXPECT_FALSE(std::ranges::count(save["UnitsManager_Brannock_WorldUnit"], Json("79")));
    EXPECT_TRUE(save.contains("UnitsManager_Brannock_WorldUnit_5000")) << "players build under the numbers before";

    // A newer save from a colleague takes the place of this one, which is kept in case somebody wants it.
    WorldFiles::Write(sources / "saves/WorldSaveData_Brannock.json", Source("saves/WorldSaveData_Brannock.json"), 2);
    Play("tap additional/loadWorldData ; wait 0.1");
    EXPECT_EQ(Source("worlds/1/Saves/WorldSaveData_Brannock.1.json"), save);
    EXPECT_EQ(Source("worlds/1/Saves/WorldSaveData_Brannock.json"), Source("saves/WorldSaveData_Brannock.json"));

    // The map still shows the one before, which must not take its place unasked.
    AllowError("Go there to see it, or save again");
    Play("tap additional/saveWorldData ; wait 0.1");
    EXPECT_TRUE(Source("worlds/1/Saves/WorldSaveData_Brannock.json") == Source("saves/WorldSaveData_Brannock.json"));
}

TEST_F(MapEditorTest, ZonesComeIntoTheSaveOnce) {
    Play("tap additional/loadWorldData ; tap data/loadMatrix ; tap saveZones");
    Play("tap additional/saveWorldData ; wait 0.1 ; tap additional/saveWorldData ; wait 0.1");
    const Json save = Source("worlds/1/Saves/WorldSaveData_Brannock.json");
    std::vector<std::string> zones;  // with the ids that they get in the game of a new player
    for (const Json& id : save["UnitsManager_Brannock_WorldUnit"])
        if (save["UnitsManager_Brannock_WorldUnit_" + id.get<std::string>()].contains("order")) zones.push_back(id);
    EXPECT_EQ(zones, (std::vector<std::string>{"425", "426", "427", "428", "429", "430"}));
}

TEST_F(MapEditorTest, RefusesWhatWouldDestroyAFile) {
    const std::string walkable = DataFile::Read(sources / "worlds/1/Matrices/Walkable.json").value();

    AllowError("\"x\" is no size");
    Play("tap size/width ; erase 3 ; type x ; key Enter ; tap size/create ; wait 0.1");
    EXPECT_FALSE(MapEditor::PlaneDrawer());

    // Neither what was never loaded nor what belongs to another world replaces a file.
    AllowError("was not loaded");
    Play(
        "tap zones/saveZoneParams ; tap data/loadMatrix ; wait 0.1 ; tap data/world ; wait 0.2 ; "
        "tap data/world/list/rows/option[1] ; wait 0.2");
    EXPECT_EQ(MapEditor::CurrentWorldId(), WorldName::ReraDed);
    EXPECT_FALSE(MapEditor::SaveSatisfied());
    Play("tap zones/saveZoneParams ; wait 0.1");
    EXPECT_EQ(Source("worlds/2/ZoneParams.json"),
              ParseJson(DataFile::Read("content/worlds/2/ZoneParams.json").value()));

    // A friend's town stands on the same map.
    AllowError("The map shows a friend's town");
    const Json start = Source("worlds/1/Saves/WorldSaveData_Brannock.json");
    Play("tap data/world ; wait 0.2 ; tap data/world/list/rows/option[0] ; wait 0.2 ; tap additional/loadWorldData");
    Play("do visit-mayor ; wait 1 ; wait loaded ; wait 0.5 ; tap additional/saveWorldData ; wait 0.1");
    EXPECT_TRUE(Source("worlds/1/Saves/WorldSaveData_Brannock.json") == start);
    Play("do go-home ; wait 1 ; wait loaded ; wait 0.5");

    // A developer who spoils the start save is told where.
    AllowError("UnitsManager_Brannock_WorldUnit: \"x\" is no unit's id");
    AllowError("has been changed by others");
    Json save = Source("saves/WorldSaveData_Brannock.json");
    save["UnitsManager_Brannock_WorldUnit"].push_back("x");
    save["UnitsManager_Brannock_WorldUnit_x"] = {{"Id", 900}, {"SId", 321}, {"X", 2}, {"Y", 2}};
    WorldFiles::Write(sources / "worlds/1/Saves/WorldSaveData_Brannock.json", save, 1);
    Play(
        "tap data/world ; wait 0.2 ; tap data/world/list/rows/option[0] ; wait 0.2 ; tap additional/loadWorldData ; "
        "tap additional/saveWorldData ; tap additional/saveWorldData ; tap data/world ; wait 0.2 ; "
        "tap data/world/list/rows/option[1] ; wait 0.2");

    AllowError("Walkable.json: ");
    DataFile::Replace(sources / "worlds/2/Matrices/Walkable.json", "{ \"[4,4]\": [1, 2");
    Play("tap data/loadMatrix ; wait 0.1");
    EXPECT_EQ(MapEditor::TwoDimensionalGrid().Size, Int2(256, 256));  // of the world before
    EXPECT_EQ(DataFile::Read(sources / "worlds/1/Matrices/Walkable.json"), walkable);
}

TEST(MapEditorNumbers, HaveAPointOrAComma) {
    EXPECT_EQ(ParseEditorNumber("1.5"), 1.5f);
    EXPECT_EQ(ParseEditorNumber(" -1,5"), -1.5f);
    for (const char* text : {"", "x", "1.5,2", "1 2", "1e60"}) EXPECT_FALSE(ParseEditorNumber(text)) << text;
}

TEST(WorldFilesTest, AMatrixThatMakesNoWorldIsNotWritten) {
    const TemporaryFolder folder;
    MatrixContainer matrix(Int2(2, 4));
    matrix[{1, 2}] = 7;
    WorldFiles::WriteMatrix(folder / "a.json", matrix);
    EXPECT_EQ(folder.Read("a.json"), "{ \"[2,4]\": [\n  0,0,0,0,\n  0,0,7,0\n] }\n");

    matrix[{0, 0}] = 256;
    EXPECT_THROW(WorldFiles::WriteMatrix(folder / "a.json", matrix), std::runtime_error);
    EXPECT_THROW(WorldFiles::WriteMatrix(folder / "a.json", MatrixContainer(Int2(3, 4))), std::runtime_error);
    EXPECT_THROW(WorldFiles::WriteMatrix(folder / "a.json", MatrixContainer()), std::runtime_error);
    EXPECT_EQ((WorldFiles::ReadMatrix(folder / "a.json")[{1, 2}]), 7);
}

}  // namespace
