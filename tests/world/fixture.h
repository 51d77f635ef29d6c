/*
 * Puts a small, fully loaded world under the tests that derive from it. The constructor writes the
 * game data first, starts the economy, the world and the units, and then loads the world
 * structure, the grid and the units in that order. A test body therefore begins with both zones in
 * place and adds its own units with Build. The data sets, the cell map and the territories refer
 * to each other by id, so a change in one has to be carried into the others.
 */
#pragma once
#include <filesystem>

#include "content/containers/world_lists.h"
#include "economy/fixture.h"
#include "foundation/lifecycle/loading_manager.h"
#include "gamedata/world/vector_extension.h"
#include "units/units_creator.h"
#include "units/units_start.h"
#include "world/grid_manager.h"
#include "world/map_system.h"
#include "world/world_start.h"
#include "world/zones/territory_view_component.h"

/// A world of 12 x 8 cells. Its upper half is the town, which is open; the lower half is the wood, which is not.
/// Nothing can be built on the first two columns.
class MapTest : public EconomyTest {
protected:
    // These ids have to match the data sets in WriteContent. Wood is a zone here and hides the
    // resource of that name which the tests of the economy use.
    static constexpr int Town = 425, Wood = 426, Rock = 910, Statue = 911;

    MapTest() {
        WriteContent();
        Start();
        StartWorld();
        StartUnits();
        // The paths leave out the "templates/" folder and the extension of the files that
        // WriteContent copies.
        SceneNavigator::Instance().UnitPrefab = "scene/unit";
        SceneNavigator::Instance().ZonePrefab = "scene/zone";
        structure.Read(ToJson(MakeWorld()));
        ContentManager::LoadedBundles<WorldReceiver>().ReceiveAssetsFromBundle({Ref<Asset>(&structure)});
        SceneNavigator::StartCoroutine(loading.Load(GameState::LoadingFromStart));
        SceneNavigator::StartCoroutine(grid.Load(GameState::LoadingFromStart));
        units.LoadData();
        SceneNavigator::StartCoroutine(units.Load(GameState::LoadingFromStart));
        Frame();
    }

    // Does not ask whether the cell is free, so a test can put two units on one cell.
    static UnitBase& Build(int sid, Int2 cell) {
        UnitData record(sid);
        record.SetPosition(cell);
        UnitBase* unit = UnitsCreator::CreateUnitBaseOnClone(std::move(record), true);
        UnitsManager::PushToWorldSave(*unit, true, true);
        return *unit;
    }
    // The sid has to belong to a loaded zone, because the pointer is dereferenced at once.
    static UnitBase& Zone(int sid) { return *UnitsManager::GetZone.GetZoneUnitBySid(sid); }

    // Handed to the bundle receiver by address. Declared before the managers, it is destroyed
    // after them.
    WorldStructureModel structure;
    LoadingManager loading;
    GridManager grid;
    UnitsManager units;

private:
    void WriteContent() const {
        // The source path is relative, so the tests have to run from the directory that holds
        // "content".
        for (const char* name : {"unit", "zone"}) {
            const std::string file = std::string("templates/scene/") + name + ".json";
            std::filesystem::create_directories((folder / file).parent_path());
            std::filesystem::copy_file("content/" + file, folder / file);
        }
        folder.Write("GameData/CommonGameDataModel.json", R"({"Data": [
            {"ID": 425, "type": "Zones", "TypedId": 2}, {"ID": 426, "type": "Zones", "TypedId": 2},
            {"ID": 910, "type": "Resource", "TypedId": 2}, {"ID": 911, "type": "Prestige", "TypedId": 2},
            {"ID": 912, "type": "Hut", "TypedId": 2}, {"ID": 914, "type": "Hut", "TypedId": 2},
            {"ID": 913, "type": "Booker", "TypedId": 2}]})");
        folder.Write("GameData/ZoneDataModel.json", R"({"Admin": [
            {"ID": 425, "Order": 1, "open": true, "reqzones": [426], "devel": [{"Id": 1}]},
            {"ID": 426, "Order": 2, "open": false, "reqzones": [425], "devel": [{"Id": 1}]}]})");
        // One unit of Area spans two cells each way: a rock built at {8, 3} covers columns 8 and 9
        // of rows 3 and 4.
        folder.Write("GameData/ResourceDataModel.json", R"({"Admin": [{"ID": 910, "Area": {"W": 1, "H": 1}}]})");
        folder.Write("GameData/DecoresDataModel.json",
                     R"({"Admin": [{"ID": 911, "Area": {"W": 1, "H": 1}, "devel": [{"Id": 1}]}]})");
        folder.Write("GameData/LivingDataModel.json",
                     R"({"Admin": [{"ID": 912, "Area": {"W": 2, "H": 1}, "devel": [{"Id": 1, "time": 20}]}]})");
        folder.Write("GameData/ShopUnitDataModel.json", R"({"dataList": [
            {"ID": 911, "LevelCount": 1}, {"ID": 912, "LevelCount": 3}, {"ID": 914, "LevelCount": 2}]})");
        folder.Write("GameData/BookerHouseDataModel.json", R"({"Admin": [{"ID": 913, "NumberOfReward": 3}]})");
    }
    static WorldStructureDataItem MakeWorld() {
        WorldStructureDataItem world;
        world.Id = 1;
        world.SizeAssignment({12, 8});
        // The zone numbers 1 and 2 are the OrderId values of the two territories below, and the
        // last value says whether the cell can be built on.
        for (short x = 0; x < 12; ++x)
            for (short y = 0; y < 8; ++y) world.State.Set({x, y, std::uint8_t(y < 4 ? 1 : 2), x >= 2});
        world.Territories = {Territory(1, Town, 0), Territory(2, Wood, 4)};
        return world;
    }
    static WorldStructureDataTerritory Territory(int order, int sid, float top) {
        WorldStructureDataTerritory territory;
        territory.OrderId = order;
        territory.SecurityId = sid;
        // The corners go round the outline, four rows high: a top of 4 gives rows 4 to 8.
        for (const Vec2 corner : {Vec2(0, top), Vec2(12, top), Vec2(12, top + 4), Vec2(0, top + 4)})
            territory.KeyPoints.push_back(VectorExtension::toWorldDimension(corner));
        return territory;
    }
};
