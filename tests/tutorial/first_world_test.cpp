#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/common/common_game_data_model.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/material_data_model.h"
#include "gamedata/progression/dialog_data_model.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "gamedata/world/vector_extension.h"
#include "support/game_test.h"
#include "units/admin_unit_controller.h"
#include "units/unit_kinds.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

using PointerHelper::LoadData;
using PointerHelper::LoadModel;

/// Tutorials and cut scenes name ids and cells in their code. Changes of the content must keep these ids and cells.
class FirstWorldTest : public GameTest {
protected:
    static constexpr int Coins = 3, Woodcutter = 81, Warehouse = 321, Field = 392, Cottage = 57, Bakery = 703;
    static constexpr int OldHut = 5019, BlueCottage = 5345, PetrolStation = 308, LumberMill = 44, Coal = 364;

    template <class TModel>
    static const typename TModel::Item& Design(int id) {
        if (const auto* item = LoadData<TModel>(id)) return *item;
        throw std::out_of_range("the design data has lost " + std::to_string(id));
    }
    static const UnitBase& Only(int sid) {
        const Units units = UnitsManager::GetMany.BySid(sid);
        EXPECT_EQ(units.size(), 1u) << sid;
        return *units.at(0);
    }
    static Int2 CellOf(const UnitBase& unit) { return unit.UnitData.Position(); }
    static auto CountInStock(int sid) { return std::ranges::count(UnitsManager::GetStockUnits(), sid, &UnitData::SId); }

    static void CheckBuildings() {
        for (const int sid : {Woodcutter, Warehouse, Field})
            EXPECT_TRUE(Only(sid).UnitData.Level() == 1 && Only(sid).UnitData.ActionState() == ActionState::SimpleStage)
                << sid;
        EXPECT_EQ(CellOf(Only(OldHut)), Int2(104, 170));
        EXPECT_TRUE(Only(OldHut).UnitAdminData->AdminData.Config.IsMovable);
        EXPECT_EQ(CountInStock(BlueCottage), 1);
        for (const auto& [sid, cell] : {std::pair{PetrolStation, Int2(134, 140)}, {LumberMill, Int2(46, 196)}}) {
            const UnitBase& site = Only(sid);
            const Config& config = site.UnitAdminData->AdminData.Config;
            EXPECT_EQ(CellOf(site), cell);
            EXPECT_TRUE(site.UnitAdminData->IsFoundation()) << sid;
            EXPECT_FALSE(config.IsMovable || config.IsRotatable || config.IsCanBePuttedInStock) << sid;
        }
    }

    static void CheckRoads() {
        const Units roads = UnitsManager::GetRoad.All();
        std::size_t position = 8;
        for (const int y : {182, 176, 170}) {
            const UnitBase& tile = *roads.at(position++);
            EXPECT_EQ(CellOf(tile), Int2(110, y));
            EXPECT_EQ(tile.UnitData.SId(), 560);
            EXPECT_NE(tile.UnitData.IsUndestruct(), true);
        }
        const Int2 lasting[] = {{56, 200},  {56, 206},  {56, 212},  {56, 218}, {62, 218},
                                {128, 146}, {134, 146}, {140, 146}, {140, 140}};
        for (const Int2 cell : lasting) {
            const auto isIt = [&](const UnitBase* tile) {
                return CellOf(*tile) == cell && tile->UnitData.IsUndestruct() == true;
            };
            EXPECT_TRUE(std::ranges::any_of(roads, isIt)) << cell.x << ", " << cell.y;
        }
    }

    static void CheckShop(const UnitAdminItem& kind, Int2 cell) {
        SCOPED_TRACE(kind.sId);
        EXPECT_TRUE(UnitsManager::GetMany.BySid(kind.sId).empty() && CountInStock(kind.sId) == 0);
        const UnitInstance& first = Design<ShopUnitDataModel>(kind.sId).UnitInstance.at(0);
        EXPECT_TRUE(first.Cost.size() == 1 && first.Cost[0].Key == Coins);
        EXPECT_TRUE(first.UserLevel <= 1 && first.HappinessLevel <= 1 && !first.InfrastructureRequirements.IsCorrect());
        EXPECT_GT(kind.Level(0).UpgradeTime, 0);
        EXPECT_EQ(Int2(first.ShopSpawnPosition), cell);
        EXPECT_TRUE(GridManager::IsThereAnyPlaceOnGrid(cell, kind.Area.ToVector2Int()));
    }

    /// What is bought first stands where it may be built.
    static void CheckFirstPlaces() {
        for (const ShopUnitDataItem& item : LoadModel<ShopUnitDataModel>()->GetCollection())
            for (const UnitInstance& instance : item.UnitInstance) {
                const Int2 cell(instance.ShopSpawnPosition);
                if (cell == Int2(0)) continue;
                const Int2 size = UnitKind::OfSid(item.Sid)->AdminData(item.Sid)->Area.ToVector2Int();
                EXPECT_TRUE(GridManager::IsThereAnyPlaceOnGrid(cell, size)) << item.Sid;
            }
    }

    /// Workers come back after each step; everything else is gone, and nothing that the steps earn is counted.
    static void Pay(std::vector<ScriptableIntInt> cost, const std::string& step) {
        EXPECT_EQ(CheckService::Sum(cost, StockManager::Bucks), 0) << step;
        EXPECT_TRUE(StockManager::Check().IsEnough(cost)) << step;
        std::erase_if(cost, [](const ScriptableIntInt& part) { return part.Key == StockManager::Workers; });
        if (cost.empty()) return;
        EXPECT_TRUE(StockManager::Transaction().Remove({.Materials = cost})) << step;
    }
    static void PayRecipe(int id) {
        EXPECT_GT(Design<CraftingDataModel>(id).CraftingTime, 0) << id;
        Pay(Design<CraftingDataModel>(id).Formula, fmt::format("recipe {}", id));
    }
    static void PayBuilding(const UnitAdminItem& kind) {
        const UnitInstance& first = Design<ShopUnitDataModel>(kind.sId).UnitInstance.at(0);
        for (const auto& cost : {first.Cost, first.LevelCost, kind.Level(0).Cost})
            Pay(cost, fmt::format("building {}", kind.sId));
    }
    static void CheckMoney() {
        PayRecipe(Design<BuildingDataModel>(Woodcutter).Level(0).CraftIds.at(0));
        Pay(Design<StoreHouseDataModel>(Warehouse).Level(1).Cost, "the warehouse's second level");
        PayBuilding(Design<LivingDataModel>(Cottage));
        PayRecipe(Design<FieldDataModel>(Field).Level(0).CraftId);
        PayBuilding(Design<BuildingDataModel>(Bakery));
        PayRecipe(Design<BuildingDataModel>(Bakery).Level(0).CraftIds.at(0));
    }

    static void CheckQuests() {
        const QuestDataModel& quests = *LoadModel<QuestDataModel>();
        std::vector<int> first;
        for (const QuestDataItem& quest : quests.Collection())
            if (quest.ParentId == quests.StartingQuestDataItem().Id && std::ranges::count(quest.Worlds, 1) > 0)
                first.push_back(quest.Id);
        EXPECT_EQ(first, std::vector{82});
        const MissionData& harvest = Design<QuestDataModel>(82).Missions.at(0);
        EXPECT_TRUE(harvest.Id == 1 && harvest.Event == EventType::ReadyCraft && harvest.Amount == 1);
        EXPECT_EQ(harvest.Crafting, std::vector{Design<FieldDataModel>(Field).Level(0).CraftId});
        EXPECT_EQ(harvest.Target, std::vector{Field});
        for (const int unused : {5, 12, 268}) EXPECT_FALSE(quests.GetItem(unused)) << unused;
        EXPECT_TRUE(quests.GetItem(89));
    }

    static void CheckInterface() {
        const auto& items = LoadModel<MainInterfaceDataModel>()->GetItem()->Items;
        for (const int id : {3, 4, 8, 12, 13, 14, 15}) {
            const auto element = MainInterfaceElement(id);
            const auto item = std::ranges::find(items, element, &MainInterfaceElementItem::Element);
            EXPECT_TRUE(item != items.end() && item->IsActive == (id <= 4)) << id;
            EXPECT_TRUE(UserManager::MainUi().IsEnabled(element)) << id;
        }
    }

    static void CheckPorts() {
        EXPECT_TRUE(Design<MaterialDataModel>(Coal).IsTransportable);
        for (const PortAdminItem& port : LoadModel<PortDataModel>()->GetCollection()) {
            const DeliveryUnit& vehicle = port.DeliveryUnits.at(0);
            EXPECT_TRUE(vehicle.Cost.empty() && vehicle.Containers.at(0).Cost.empty()) << port.sId;
        }
        const StoreHouseAdminItem& warehouse = Design<StoreHouseDataModel>(Warehouse);
        for (int position = 1; position < warehouse.LevelsCount(); ++position)
            EXPECT_GE(warehouse.Level(position).Capacity, 140);
    }

    static void CheckCutScenes() {
        for (const int id : {2, 6, 7, 52, 53, 55, 58, 59, 60, 79, 195, 196})
            EXPECT_TRUE(LoadData<DialogDataModel>(id)) << id;
        const int avatar = 5407;
        for (const int sid : {avatar, 35, 44, 45, 302, 305, 309, 563, 599, 3665, 1001, 1004, 1005, 1007, 1008, 1009})
            EXPECT_TRUE(LoadData<CommonGameDataModel>(sid)) << sid;
        // The land ends just above the fishermen's beach at (-11.4, -48.8), and their boat lies off it.
        const auto isLand = [](Vec2 point) {
            const GridNode* node = GridManager::ReadonlyNode(Int2(VectorExtension::toGridDimension(point)));
            return node && node->IsInteracting;
        };
        EXPECT_TRUE(isLand({-9.5f, -47}));
        EXPECT_FALSE(isLand({-13.08f, -49.8f}));
    }
};

TEST_F(FirstWorldTest, HasWhatTutorialsAndCutScenesRelyOn) {
    CheckBuildings();
    CheckRoads();
    CheckShop(Design<LivingDataModel>(Cottage), {98, 176});
    CheckShop(Design<BuildingDataModel>(Bakery), {116, 176});
    CheckFirstPlaces();
    CheckQuests();
    CheckInterface();
    CheckPorts();
    CheckCutScenes();
    CheckMoney();

    Restart();
    CheckRoads();
}

}  // namespace
