#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <numeric>
#include <set>

#include "economy/formulas/formula_keeper.h"
#include "economy/formulas/purchasing_price_service.h"
#include "economy/stock/stock_manager.h"
#include "engine/assets/data_file.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/level_data_model.h"
#include "gamedata/life/orders_data_model.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/progression/update_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "support/game_test.h"
#include "ui/facilities/building/rules/upgrade_gains.h"
#include "ui/facilities/purchase/purchasing_service.h"
#include "units/unit_kinds.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace {

using PointerHelper::LoadData;
using PointerHelper::LoadModel;
using Materials = std::vector<ScriptableIntInt>;

constexpr int Coins = 3, Bucks = 5, Workers = 32;

std::string NameOfKind(int sid) {
    return PointerHelper::LoadTitle(sid);
}

/// The worlds to which a content update brings things.
std::vector<int> WorldsOf(const std::string& updateId) {
    const auto* update = LoadModel<UpdateDataModel>()->GetItem(updateId);
    return update ? update->Lands : std::vector<int>{};
}
bool IsSoldIn(int world, int sid) {
    const auto* model = LoadModel<ShopUnitDataModel>();
    const ShopUnitDataItem* item = model->IsContains(sid) ? model->GetItem(sid) : nullptr;
    return item && item->IsVisible && !item->UnitInstance.empty() &&
           std::ranges::count(WorldsOf(item->UpdateId), world);
}
int LevelAt(int experience) {
    int reached = 0;
    for (const ExperienceLevelData& level : LoadModel<LevelDataModel>()->GetItem()->ExperienceLevelDatas)
        if (level.CapacityCurrent <= experience) reached = level.Index;
    return reached;
}

/// A player who does what the quests ask, and nothing else. It tells what players have at the least when a quest comes,
/// and finds what is wrong with the quest.
class Follower {
public:
    Follower() {
        for (const auto& [world, name] : {std::pair{1, "Brannock"}, {2, "ReraDed"}}) {
            const Json save =
                ParseJson(DataFile::Read(fmt::format("content/saves/WorldSaveData_{}.json", name)).value());
            for (const auto& [key, record] : save.items())
                if (record.is_object() && record.contains("SId"))
                    _buildings[record["SId"]].push_back(record.value("lvl", 0));
        }
    }

    std::vector<std::string> Faults;
    int Experience = 0;

    int Level() const { return LevelAt(Experience); }
    /// Gives the experience that the level takes, if the player has less.
    void Reach(int wanted) {
        for (const ExperienceLevelData& level : LoadModel<LevelDataModel>()->GetItem()->ExperienceLevelDatas)
            if (level.Index == wanted) Experience = std::max(Experience, level.CapacityCurrent);
    }
    void Do(const QuestDataItem& quest) {
        _world = quest.Worlds.front();
        Reach(WorldManager::GetWorldOpenLevel(WorldName(_world)));
        _drags.clear();
        for (const MissionData& mission : quest.Missions) Do(mission);
        constexpr int mostEqualDrags = 6;
        for (const auto& [recipe, times] : _drags)
            if (times > mostEqualDrags)
                Faults.push_back(fmt::format("asks to make {} {} times", NameOfMaterial(recipe), times));
        for (const auto& [sid, count] : quest.Reward) {
            if (sid == StockManager::Experience) Experience += count;
            _stock[{_world, sid}] += count;
        }
    }

private:
    static std::string NameOfMaterial(int recipe) {
        return fmt::format("{} ({})", NameOfKind(LoadData<CraftingDataModel>(recipe)->OutMaterialId), recipe);
    }

    void Do(const MissionData& mission) {
        using enum EventType;
        const int kind = mission.Target.empty() ? 0 : mission.Target.front();
        switch (mission.Event) {
            case ReadyUpgrade:
                return Own(kind, std::max(1, mission.Level), 1);
            case StartUpgrade:
                return Own(kind, std::max(1, mission.Level), mission.Amount);
            case BuyFromShop:
                return Own(kind, 1, mission.Amount);
            case ReadyHut:
            case ReadyGolden:
                return Own(mission.MapSids.front(), 1, 1);
            case AddToStock:
                return Need(kind, mission.Amount);
            case ReadyCraft:
            case StartCrafting:
                for (int times = mission.Amount; times > 0; --times)
                    Craft(*LoadData<CraftingDataModel>(mission.Crafting.front()));
                return;
            case LevelUp:
                if (kind == StockManager::Experience) Reach(mission.Amount);
                return;
            case UnlockLand:
                Pay(WorldManager::GetCostForWorldOpen(mission.Land));
                return ExpectElement(MainInterfaceElement::MapButton);
            case VisitLand:
                return ExpectElement(MainInterfaceElement::MapButton);
            case SwapMaterialSwapHouse:
            case StartMissionHouse:
                return Own(kind, 1, 1);
            case SpeedUpCrafting:
            case SpeedUpUpgrade:
            case ImmediatelyCompleteUpgrade:
            case ForceRefreshMaterialSwapHouse:
                return Faults.push_back(fmt::format("mission {} costs bucks", mission.Id));
            case WishComplete:
                return ExpectLevel(3, "wishes");
            case DeliverOrder:
                Own(kind, 1, 1);
                return ExpectLevel(FirstOrders(), "orders");
            case ConfirmUnitReplace:
            case PutUnitInStock:
            case RemoveUnit:
                return ExpectElement(MainInterfaceElement::TransformButton);
            case VisitMayor:
            case VisitFriend:
            case TotalFriendsRefresh:
            case SelectNickname:
            case ChooseAvatar:
                return ExpectElement(MainInterfaceElement::FriendButton);
            default:
                return;
        }
    }

    void ExpectLevel(int level, const std::string& what) {
        if (Level() < level) Faults.push_back(fmt::format("comes at level {}, and {} at {}", Level(), what, level));
    }
    void ExpectElement(MainInterfaceElement element) {
        const auto& items = LoadModel<MainInterfaceDataModel>()->GetItem()->Items;
        const auto item = std::ranges::find(items, element, &MainInterfaceElementItem::Element);
        ExpectLevel(item->UnlockedUserLevel, fmt::format("button {}", int(element)));
    }
    int FirstOrders() const {
        for (const OrdersDataItem& table : LoadModel<OrdersDataModel>()->GetAll())
            if (int(table.World) == _world) return table.OrderCount.Number3;
        return 0;
    }

    // ---- buildings
    void Own(int sid, int level, int count) {
        std::vector<int>& levels = _buildings[sid];
        std::ranges::sort(levels, std::greater());
        const auto* zone = LoadData<ZoneDataModel>(sid);
        if (zone && levels.empty()) levels.push_back(zone->IsOpenedByDefault);
        while (std::ssize(levels) < count) {
            Buy(sid, int(std::ssize(levels)));
            levels.push_back(0);
        }
        const UnitAdminItem& kind = *UnitKind::OfSid(sid)->AdminData(sid);
        for (int i = 0; i < count; ++i)
            for (int& at = levels[std::size_t(i)]; at < std::min(level, kind.LevelsCount()); ++at) {
                const UnitLevelItem next = kind.Level(at);
                Own(next.InfrastructureRequirements);
                Pay(next.Cost);
            }
    }
    void Own(const InfrastructureRequirement& need) {
        if (need.IsCorrect()) Own(need.Sid, need.Level, need.Count);
    }
    void Buy(int sid, int copy) {
        const ShopUnitDataItem* item = IsSoldIn(_world, sid) ? LoadData<ShopUnitDataModel>(sid) : nullptr;
        if (!item || item->UnitInstance.empty() || (item->MaxCountOnMap > 0 && copy >= item->MaxCountOnMap))
            return Faults.push_back("the shop does not sell " + NameOfKind(sid));
        const UnitInstance& next = item->UnitInstance[std::min(std::size_t(copy), item->UnitInstance.size() - 1)];
        ExpectLevel(next.UserLevel, NameOfKind(sid));
        Own(next.InfrastructureRequirements);
        Pay(next.Cost);
        Pay(next.LevelCost);
    }
    void Pay(const Materials& cost) {
        for (const auto& [sid, count] : cost)
            if (sid == Bucks)
                Faults.push_back(fmt::format("costs {} bucks", count));
            else if (sid != Coins && sid != Workers)
                Need(sid, count);
    }

    // ---- materials
    /// Takes materials out of the stock, and makes what is missing in the largest batches that the player's workshops
    /// know.
    void Need(int sid, int count) {
        int& has = _stock[{_world, sid}];
        if (sid == Coins || !_wishes.insert(sid).second) return;
        const CraftingDataItem* recipe = has < count ? BestRecipe(sid) : nullptr;
        for (; recipe && has < count; has += recipe->CountMaterial) Craft(*recipe);
        if (has < count && !IsCleared(sid)) Faults.push_back("nothing makes " + NameOfKind(sid));
        has -= count;
        _wishes.erase(sid);
    }
    void Craft(const CraftingDataItem& recipe) {
        if (SourceOf(recipe.formulaId, true) == 0)
            Faults.push_back("nothing knows how to make " + NameOfMaterial(recipe.formulaId));
        ++_drags[recipe.formulaId];
        Pay(recipe.Formula);
    }
    const CraftingDataItem* BestRecipe(int sid) {
        const CraftingDataItem* best = nullptr;
        const CraftingDataModel& all = *LoadModel<CraftingDataModel>();
        for (const bool mayBuild : {false, true})
            for (const CraftingDataItem& recipe : all.GetRecipesProducingMaterial(sid))
                if ((!best || (!mayBuild && best->CountMaterial < recipe.CountMaterial)) &&
                    SourceOf(recipe.formulaId, mayBuild))
                    best = all.GetItem(recipe.formulaId);
        return best;
    }
    /// A building of this world that knows the recipe. With `mayBuild` a missing one is built.
    int SourceOf(int recipe, bool mayBuild) {
        std::vector<std::pair<int, int>> sources;  // kinds, and from which level on
        for (const BuildingAdminItem& kind : LoadModel<BuildingDataModel>()->GetCollection())
            for (const auto& [level, known] : kind.AllRecipes())
                if (std::ranges::count(known, recipe)) sources.emplace_back(kind.sId, level);
        for (const FieldAdminItem& kind : LoadModel<FieldDataModel>()->GetCollection())
            for (const auto& [level, grown] : kind.AllRecipes())
                if (grown == recipe) sources.emplace_back(kind.sId, level);
        std::erase_if(sources, [this](const auto& source) { return !IsSoldIn(_world, source.first); });
        for (const auto& [sid, level] : sources)
            if (std::ranges::any_of(_buildings[sid], [&](int has) { return has >= level; })) return sid;
        if (sources.empty() || !mayBuild) return 0;
        Own(sources.front().first, sources.front().second, 1);
        return sources.front().first;
    }
    static bool IsCleared(int sid) {
        return std::ranges::any_of(LoadModel<ResourceDataModel>()->GetCollection(), [&](const ResourceAdminItem& kind) {
            return std::ranges::count(kind.Outs, sid, &ScriptableIntInt::Key) > 0;
        });
    }

    int _world = 1;
    std::map<int, std::vector<int>> _buildings;  // levels by kind
    std::map<std::pair<int, int>, int> _stock;   // by world and material
    std::map<int, int> _drags;                   // by recipe, for the quest at hand
    std::set<int> _wishes;                       // against going round in circles
};

/// What must never happen again to players with the prices of the design data.
class FairPlay : public GameTest {
protected:
    void Follow(int parent, const Follower& before) {
        for (const QuestDataItem& quest : LoadModel<QuestDataModel>()->Collection()) {
            if (quest.ParentId != parent) continue;
            const int world = quest.Worlds.front();
            if (before.Level() < WorldManager::GetWorldOpenLevel(WorldName(world))) _worldsWithAWelcome.insert(world);
            Follower player = before;
            player.Do(quest);
            for (const std::string& fault : player.Faults) ADD_FAILURE() << "quest " << quest.Id << " " << fault;
            player.Faults.clear();
            Follow(quest.Id, player);
        }
    }
    /// One that stands in this world, brought to that level.
    UnitBase& UnitOf(int sid, int level) {
        if (UnitsManager::GetMany.BySid(sid).empty()) Play(fmt::format("do build {}", sid));
        UnitBase& unit = *UnitsManager::GetMany.BySid(sid).front();
        unit.UnitData.SetLevel(level);
        return unit;
    }
    /// One can still be bought in this world.
    static bool HasRoomFor(int sid) {
        const int most = LoadData<ShopUnitDataModel>(sid)->MaxCountOnMap;
        return most == 0 || std::ssize(UnitsManager::GetMany.BySid(sid)) < most;
    }
    static int WorldMapOpensAt() {
        const auto& items = LoadModel<MainInterfaceDataModel>()->GetItem()->Items;
        return std::ranges::find(items, MainInterfaceElement::MapButton, &MainInterfaceElementItem::Element)
            ->UnlockedUserLevel;
    }
    static bool Contains(const Materials& materials, int sid) {
        return std::ranges::count(materials, sid, &ScriptableIntInt::Key) > 0;
    }
    static std::vector<const UnitAdminItem*> KindsSoldIn(int world) {
        std::vector<const UnitAdminItem*> kinds;
        for (const ShopUnitDataItem& item : LoadModel<ShopUnitDataModel>()->GetCollection())
            if (const UnitKind* family = UnitKind::OfSid(item.Sid);
                family && family->AdminData && IsSoldIn(world, item.Sid))
                if (const UnitAdminItem* kind = family->AdminData(item.Sid)) kinds.push_back(kind);
        return kinds;
    }
    /// Of the workshops that this world sells.
    static std::vector<const CraftingDataItem*> RecipesOf(int world) {
        std::vector<const CraftingDataItem*> all;
        for (const UnitAdminItem* kind : KindsSoldIn(world))
            if (const auto* workshop = dynamic_cast<const BuildingAdminItem*>(kind))
                for (const auto& [level, recipes] : workshop->AllRecipes())
                    for (const int recipe : recipes) all.push_back(LoadData<CraftingDataModel>(recipe));
        return all;
    }
    /// Something that this world sells or builds takes it.
    static bool IsOfUse(int world, int sid) {
        if (AdminDataHelper::IsCoin(sid) || AdminDataHelper::IsFood(sid) || sid == Bucks) return true;
        for (const UnitAdminItem* kind : KindsSoldIn(world)) {
            for (const UnitInstance& instance : LoadData<ShopUnitDataModel>(kind->sId)->UnitInstance)
                if (Contains(instance.LevelCost, sid) || Contains(instance.Cost, sid)) return true;
            for (int position = 0; position < kind->LevelsCount(); ++position)
                if (Contains(kind->Level(position).Cost, sid)) return true;
        }
        return false;
    }
    static constexpr int Never = 99;
    /// The level from which on a material can be had in that world, or with `again` without end: what grows on the land
    /// is cleared away once.
    static int MadeFrom(int world, int sid, bool again = false) {
        int from = Never;
        for (const ResourceAdminItem& kind : LoadModel<ResourceDataModel>()->GetCollection())
            if (!again && Contains(kind.Outs, sid)) from = 1;
        for (const MissionHouseAdminItem& camp : LoadModel<MissionHouseDataModel>()->GetCollection())
            for (const MissionHouseAdminItem::Scout& scout : camp.Researchers)
                if (again && IsSoldIn(world, camp.sId) &&
                    std::ranges::count(scout.Reward, sid, &ProbabilityElement::Sid))
                    from = LoadData<ShopUnitDataModel>(camp.sId)->UnitInstance.front().UserLevel;
        const auto look = [&](int kind, int recipe) {
            if (IsSoldIn(world, kind) && LoadData<CraftingDataModel>(recipe)->OutMaterialId == sid)
                from = std::min(from, LoadData<ShopUnitDataModel>(kind)->UnitInstance.front().UserLevel);
        };
        for (const BuildingAdminItem& kind : LoadModel<BuildingDataModel>()->GetCollection())
            for (const auto& [level, recipes] : kind.AllRecipes())
                for (const int recipe : recipes) look(kind.sId, recipe);
        for (const FieldAdminItem& kind : LoadModel<FieldDataModel>()->GetCollection())
            for (const auto& [level, recipe] : kind.AllRecipes()) look(kind.sId, recipe);
        return from;
    }

    std::set<int> _worldsWithAWelcome;  // where a quest waits before they can be opened
};

TEST_F(FairPlay, QuestsAskForWhatOneCanDoByThenWithoutBucksAndWithoutDragging) {
    Follow(QuestDataModel::Root, {});
    EXPECT_TRUE(_worldsWithAWelcome.contains(2)) << "who opens it at once finds nothing to do there";
}

TEST_F(FairPlay, AnOrderTakesSixDragsAtMost) {
    for (const OrdersDataItem& table : LoadModel<OrdersDataModel>()->GetAll())
        for (const OrdersDataItem::Require& line : table.Requires) {
            int least = 99;
            for (const CraftingDataItem& recipe : LoadModel<CraftingDataModel>()->GetRecipesProducingMaterial(line.Sid))
                least = std::min(least, recipe.CountMaterial);
            const int most = (line.Quantity.Max - 1 + 2) / 5 * 5;
            EXPECT_LE(most, 6 * least) << NameOfKind(line.Sid) << " in world " << int(table.World);
        }
}

TEST_F(FairPlay, WhatOrdersAndRecipesAskForCanBeMadeAgainAndAgain) {
    const auto expectMade = [](int world, int sid, const std::string& where) {
        if (sid != Coins && sid != Workers && sid != Bucks) {
            EXPECT_LT(MadeFrom(world, sid, true), Never) << NameOfKind(sid) << where;
        }
    };
    for (const OrdersDataItem& table : LoadModel<OrdersDataModel>()->GetAll())
        for (const OrdersDataItem::Require& line : table.Requires)
            expectMade(int(table.World), line.Sid, fmt::format(" for an order in world {}", int(table.World)));
    for (const int world : {1, 2})
        for (const CraftingDataItem* recipe : RecipesOf(world))
            for (const auto& part : recipe->Formula)
                expectMade(world, part.Key, fmt::format(" for recipe {} in world {}", recipe->formulaId, world));
}

/// Or an upgrade that brings its recipe is paid for nothing. Goods travel, so it may be somebody in the other world.
TEST_F(FairPlay, SomebodyWantsWhatWorkshopsMake) {
    std::set<int> made, wanted;
    for (const OrdersDataItem& table : LoadModel<OrdersDataModel>()->GetAll())
        for (const OrdersDataItem::Require& line : table.Requires) wanted.insert(line.Sid);
    for (const int world : {1, 2})
        for (const CraftingDataItem* recipe : RecipesOf(world)) {
            made.insert(recipe->OutMaterialId);
            for (const auto& part : recipe->Formula) wanted.insert(part.Key);
        }
    for (const int sid : made)
        EXPECT_TRUE(wanted.contains(sid) || IsOfUse(1, sid) || IsOfUse(2, sid)) << NameOfKind(sid);
}

TEST_F(FairPlay, WhatIsMadeIsWorthWhatWentIntoIt) {
    for (const int world : {1, 2})
        for (const CraftingDataItem* recipe : RecipesOf(world)) {
            const int made = recipe->OutMaterialId;
            if (AdminDataHelper::IsCoin(made)) continue;
            const float worth = AdminDataHelper::GetMaterialData(made)->FirstCost.Count * float(recipe->CountMaterial);
            EXPECT_GE(worth, float(CraftingFirstCostService::CalculateFirstCost(*recipe)))
                << NameOfKind(made) << ", recipe " << recipe->formulaId;
        }
}

TEST_F(FairPlay, LandAtOnceCostsNoMoreThanAllThatItSaves) {
    constexpr double Together = 0.8;  // what the buy panel asks when several things are missing, be it a worker
    for (const ZoneAdminItem& land : LoadModel<ZoneDataModel>()->GetCollection())
        for (const ZoneLevelItem& level : land.Levels) {
            double goods = 0;
            for (const auto& [sid, count] : level.Cost)
                if (sid != Workers) goods += PurchasingService::CalculatePriceInDollarsSingle(sid, count);
            for (const auto& [sid, count] : level.SpecialCost)
                EXPECT_LE(count, int(goods * Together) + FormulaKeeper::GetPriceForSpeedUp(level.UpgradeTime))
                    << NameOfKind(land.sId);
        }
}

TEST_F(FairPlay, EveryLevelBringsSomethingNewAndAUsefulRewardWhereverThePlayerIs) {
    const auto& levels = LoadModel<LevelDataModel>()->GetItem()->ExperienceLevelDatas;
    for (std::size_t i = 1; i + 1 < levels.size(); ++i)
        for (const int world : {1, 2}) {
            const ExperienceLevelData& level = levels[i];
            if (world == 2 && level.Index <= WorldMapOpensAt()) continue;
            const std::string where = fmt::format("at level {} in world {}", level.Index, world);
            const auto isSoldForCoins = [&](int sid) {
                return IsSoldIn(world, sid) &&
                       !Contains(LoadData<ShopUnitDataModel>(sid)->UnitInstance.front().Cost, Bucks);
            };
            EXPECT_TRUE(std::ranges::any_of(level.AvailableBuildings, isSoldForCoins)) << where;
            for (const int sid : level.AvailableBuildings)
                EXPECT_TRUE(world == 2 || !IsSoldIn(1, sid) || HasRoomFor(sid))
                    << NameOfKind(sid) << " stands from the beginning, and is called new " << where;
            for (const auto& [sid, count] : level.Rewards)
                EXPECT_TRUE(IsOfUse(world, sid)) << NameOfKind(sid) << " " << where;
        }
}

TEST_F(FairPlay, TheShopSellsNothingThatCannotBeUsedYet) {
    for (const int world : {1, 2})
        for (const UnitAdminItem* kind : KindsSoldIn(world)) {
            const int level = LoadData<ShopUnitDataModel>(kind->sId)->UnitInstance.front().UserLevel;
            if (dynamic_cast<const PortAdminItem*>(kind)) {
                EXPECT_GE(level, WorldMapOpensAt()) << NameOfKind(kind->sId) << " sends goods to another world";
            }
            const auto* workshop = dynamic_cast<const BuildingAdminItem*>(kind);
            if (!workshop) continue;
            const auto isPossible = [&](int recipe) {
                return std::ranges::all_of(LoadData<CraftingDataModel>(recipe)->Formula, [&](const auto& part) {
                    return part.Key == Workers || part.Key == Coins || AdminDataHelper::IsFood(part.Key) ||
                           MadeFrom(world, part.Key) <= std::max(1, level);
                });
            };
            EXPECT_TRUE(std::ranges::any_of(workshop->Levels.front().CraftIds, isPossible)) << NameOfKind(kind->sId);
        }
}

/// Where a tap opens a window of its own, nobody finds the button for an upgrade.
TEST_F(FairPlay, EveryLevelCanBeReachedAndSaysWhatItGives) {
    for (const int world : {1, 2}) {
        if (world == 2)
            Play(
                "do give 2 9000 3 99999 101 99 ; do recalculate-levels ; do buy-world 2 ; do travel ReraDed ; wait 1 ; "
                "wait loaded");
        for (const UnitAdminItem* kind : KindsSoldIn(world)) {
            const auto action = UnitKind::OfSid(kind->sId)->Action;
            if (action == UnitActionType::OrderHouseUnitAction || action == UnitActionType::PortUnitAction) {
                EXPECT_EQ(kind->LevelsCount(), 1) << NameOfKind(kind->sId);
            }
            if (kind->LevelsCount() < 2) continue;
            for (int level = 1; level < kind->LevelsCount(); ++level) {
                UnitBase& unit = UnitOf(kind->sId, level);
                const UpgradeInfoParams gains = GetUpgradeGains(unit);
                EXPECT_FALSE(gains.ProfitParams && gains.ProfitParams->Sid == kind->sId)
                    << NameOfKind(kind->sId) << " shows only its picture at level " << level + 1;
            }
        }
    }
}

}  // namespace
