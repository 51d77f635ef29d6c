/*
 * Turns what a quest asks for into single steps, working backwards from the wish. A material leads
 * to its recipes, a recipe to its building and ingredients, a building to an upgrade or the shop,
 * and a lock of the shop to whatever opens it; the methods call each other until one of them can
 * do something by hand. Done lets the caller go on to its next requirement, while another outcome
 * is usually passed straight up. Shared state keeps this in bounds: _wishes stops circles, _vain
 * and _cleared hold back repeated tries, and _mayBuild tells whether a missing building may be
 * got. Handling takes game time, so success is read from the game afterwards, with the unit looked
 * up again by its id.
 */
#include "player/player.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <numeric>
#include <optional>
#include <tuple>

#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "engine/scene/object.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "placement/pick_up_manager.h"
#include "player/hands.h"
#include "player/town.h"
#include "progression/quest_manager.h"
#include "shop/lock_check_service.h"
#include "shop/shop_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/facilities/building/rules/upgrade_cost.h"
#include "units/units_manager.h"
#include "units/workers/techno_manager.h"
#include "world/grid_manager.h"
#include "world/world_manager.h"

using namespace Town;

// How the player gets what their quests ask for. Each of these functions does at most one thing.

// ---- materials

Player::Outcome Player::HaveAll(const std::vector<ScriptableIntInt>& materials) {
    // An empty list counts as Done, so things without a price pass at once.
    Outcome outcome = Outcome::Done;
    for (const auto& [sid, count] : materials) {
        outcome = Best(outcome, Have(sid, count));
        // Only an action ends the loop. If one material has to be waited for, the next can still
        // be worked on in the same turn.
        if (outcome == Outcome::Acted) break;
    }
    return outcome;
}
// Workers are not made like goods. If 2 are needed and 1 of 3 is free, the answer is Waits,
// because the busy ones come back; with only 1 in total it is Stuck.
Player::Outcome Player::Have(int sid, int count) {
    if (sid == TechnoManager::MainId)
        return StockManager::Data().WorkersAvailableCount() >= count ? Outcome::Done
               : TechnoManager::Total() >= count                     ? Outcome::Waits
                                                                     : Stuck("too few workers");
    if (Stock(sid) >= count) return Outcome::Done;
    // Only the gap is asked for: with 3 in stock and 5 needed, Make hears of 2 and picks its batch
    // by that.
    return Make(sid, count - Stock(sid));
}

/// Makes or buys more of a material, however much there is.
Player::Outcome Player::Make(int sid, int missing) {
    // Coins have no recipe here. When no order can be delivered the player waits, even if
    // DeliverOrder says Stuck, so a lack of coins does not count as a dead end.
    if (sid == Coins()) return DeliverOrder() == Outcome::Acted ? Outcome::Acted : Outcome::Waits;
    // A material that is already being got further up the chain cannot serve as its own
    // ingredient. This plain Stuck makes the caller try another recipe, without noting a
    // complaint.
    if (!_wishes.insert(sid).second) return Outcome::Stuck;
    Outcome outcome = Outcome::Stuck;
    std::vector<CraftingDataItem> recipes =
        PointerHelper::LoadModel<CraftingDataModel>()->GetRecipesProducingMaterial(sid);
    // Of the recipes that the player knows, rather the smallest batch that is enough.
    std::ranges::stable_sort(recipes, {}, [missing](const CraftingDataItem& recipe) {
        const int count = recipe.CountMaterial;
        // False sorts before true, so known recipes lead, and among them batches that are enough.
        // With 5 missing, batches of 3, 4, 5 and 10 are tried as 5, 10, 4, 3: the minus sign puts
        // the largest of the small ones first.
        return std::tuple(!IsKnown(recipe.formulaId), count < missing, count < missing ? -count : count);
    });
    for (const CraftingDataItem& recipe : recipes) {
        const Outcome next = Craft(recipe);
        if (next == Outcome::Acted) return next;
        // Remembers that something is under way but goes on, as a later recipe may allow an action
        // now.
        if (next == Outcome::Waits) outcome = next;
    }
    // Trees and rocks are the last resort, used only when no recipe can be worked on or waited
    // for.
    if (outcome == Outcome::Stuck)
        outcome = Clear([&](const UnitBase& unit) {
            const auto& outs = unit.UnitAdminData->AdminDataByCast<ResourceAdminItem>()->Outs;
            return std::ranges::count(outs, sid, &ScriptableIntInt::Key) > 0;
        });
    _wishes.erase(sid);
    return outcome == Outcome::Stuck ? Stuck("no source of " + TitleOf(sid)) : outcome;
}

Player::Outcome Player::Craft(const CraftingDataItem& recipe) {
    Outcome outcome = Outcome::Stuck;
    std::vector<Source> sources = SourcesOf(recipe.formulaId);
    for (const Source& source : sources)
        for (UnitBase* unit : UnitsOf({source.Sid})) {
            if (unit->UnitData.Level() < source.Level) continue;
            // A busy building, or one left alone for now, is worth waiting for, but another of its
            // kind may be free, so the search goes on.
            if (unit->UnitData.ActionState() != ActionState::SimpleStage || IsVain(unit->UnitData.Id())) {
                outcome = Outcome::Waits;
                continue;
            }
            // Asked only after a free building of sufficient level is found, so ingredients are
            // not gathered for a recipe that has nowhere to be made.
            if (const Outcome materials = HaveAll(recipe.Formula); materials != Outcome::Done) return materials;
            const int id = unit->UnitData.Id();
            const Outcome crafting = CraftAt(*unit, recipe);
            // The pointer is fetched again because time has passed in CraftAt. Watchers hear of
            // the recipe only if the building is really at work.
            if (unit = UnitsManager::GetSingle.ById(id); unit && unit->IsCrafting()) Dragged.Raise(recipe.formulaId);
            return crafting;
        }
    // A building that is merely busy is no reason to get a second one.
    if (outcome == Outcome::Waits || !_mayBuild) return outcome;
    for (const Source& source : sources)
        if (const Outcome owning = Own({source.Sid}, source.Level, 1); owning != Outcome::Stuck) return owning;
    return Outcome::Stuck;
}

Player::Outcome Player::CraftAt(UnitBase& unit, const CraftingDataItem& recipe) {
    const int id = unit.UnitData.Id(), sid = unit.UnitData.SId();
    if (!OpenUnit(unit)) return GiveUp(id, "cannot open " + TitleOf(sid));
    const bool isSeen =
        Hands::DragTo(fmt::format("UnitInteractionV3Window/recipe{}", recipe.formulaId), Hands::Middle());
    Hands::Wait(0.5);
    const UnitBase* after = UnitsManager::GetSingle.ById(id);
    // The drag alone proves nothing, so the building itself is asked whether it is crafting.
    const bool isStarted = after && after->IsCrafting();
    Tell(fmt::format("{} {} at {}",
                     isStarted ? "makes"
                     : isSeen  ? "fails to make"
                               : "does not see how to make",
                     TitleOf(recipe.OutMaterialId), TitleOf(sid)));
    CloseWindows();
    return isStarted ? Outcome::Acted : GiveUp(id, "a recipe does not start");
}

/// When there is nothing better to do, lets idle buildings make what is scarce, as long as the story goes on.
bool Player::KeepBusy() {
    const auto isAside = [](const QuestStateData* quest) { return quest->Data->IsAdditionalBranch; };
    // True for an empty list as well, so without any quest nothing is started either.
    if (std::ranges::all_of(QuestManager::Collection().GetCurrentQuests(), isAside)) return false;
    constexpr int plenty = 30;
    UnitBase* best = nullptr;
    const CraftingDataItem* scarcest = nullptr;
    // Leaves a reserve for the quests: one worker must stay free, and coins must cover ten times
    // the price, so a recipe for 50 coins needs 500 in stock. Other goods need only be enough.
    const auto isCheap = [](const ScriptableIntInt& cost) {
        return cost.Key == TechnoManager::MainId ? StockManager::Data().WorkersAvailableCount() > cost.Value
                                                 : Stock(cost.Key) >= cost.Value * (cost.Key == Coins() ? 10 : 1);
    };
    for (UnitBase* unit : UnitsManager::GetMany.All()) {
        if (!unit->UnitAdminData || unit->UnitData.ActionState() != ActionState::SimpleStage) continue;
        if (!IsWithinReach(*unit) || IsVain(unit->UnitData.Id())) continue;
        for (const int id : RecipesOf(*unit)) {
            const CraftingDataItem& recipe = *PointerHelper::LoadData<CraftingDataModel>(id);
            const int out = recipe.OutMaterialId;
            // Goods stop being worth making at 30 in stock; coins have no such limit.
            if (out != Coins() && Stock(out) >= plenty) continue;
            // Only a product with a smaller stock replaces the choice, so on a tie the building
            // found first keeps it.
            if (scarcest && Stock(scarcest->OutMaterialId) <= Stock(out)) continue;
            if (!std::ranges::all_of(recipe.Formula, isCheap)) continue;
            best = unit;
            scarcest = &recipe;
        }
    }
    return best && CraftAt(*best, *scarcest) == Outcome::Acted;
}

/// Spends a material on something that the player builds or improves anyway.
Player::Outcome Player::Spend(int sid) {
    Outcome outcome = Outcome::Stuck;
    // Goes through a list of its own, since Upgrade handles the game and the manager's list may
    // change meanwhile.
    for (UnitBase* unit : Units(UnitsManager::GetMany.All())) {
        if (!unit->UnitAdminData || unit->Class() == UnitClass::ResourcedUnit || !IsWithinReach(*unit)) continue;
        if (unit->UnitAdminData->AdminData.LevelsCount() == 0 || !unit->UnitAdminData->IsCanUpgrade()) continue;
        const UnitLevelItem* next = unit->UnitAdminData->Level(1);
        // Only units whose next level costs this very material are of use, whatever else that
        // level may cost.
        if (!next || !std::ranges::count(next->Cost, sid, &ScriptableIntInt::Key)) continue;
        if (unit->IsUpgrade()) continue;
        const Outcome upgrade = Upgrade(*unit);
        if (upgrade == Outcome::Acted) return upgrade;
        if (upgrade == Outcome::Waits) outcome = upgrade;
    }
    return outcome;
}

Player::Outcome Player::Clear(const std::function<bool(const UnitBase&)>& isWanted) {
    Outcome outcome = Outcome::Stuck;
    for (UnitBase* unit : Units(UnitsManager::GetMany.ByType(UnitClass::ResourcedUnit))) {
        if (!IsWithinReach(*unit) || !isWanted(*unit)) continue;
        // A worker has already been sent here, or the last try failed. Another tree or rock may
        // still do, so this only sets the outcome for the case that none is left.
        if (_cleared.contains(unit->UnitData.Id()) || IsVain(unit->UnitData.Id())) {
            outcome = Outcome::Waits;
            continue;
        }
        const auto& kick = unit->UnitAdminData->AdminDataByCast<ResourceAdminItem>()->Kick;
        // The first one that is free to clear settles the matter: if its price cannot be met yet,
        // the others are not looked at.
        if (const Outcome materials = HaveAll(kick); materials != Outcome::Done) return materials;
        const int id = unit->UnitData.Id();
        const std::string title = TitleOf(unit->UnitData.SId());
        if (!Hands::TapUnit(*unit)) return GiveUp(id, "cannot reach " + title);
        Hands::Wait(0.5);
        if (!Hands::Tap("CollectBubble/collect", 1)) return GiveUp(id, "sees no button to clear " + title);
        // Noted only after the button was hit, so that later turns wait for this one and do not
        // send a second worker.
        _cleared[id] = Now();
        Tell("clears " + title);
        Hands::Wait(1);
        return Outcome::Acted;
    }
    return outcome;
}

// ---- buildings

Player::Outcome Player::Own(const std::vector<int>& kinds, int level, int count) {
    Units units = UnitsOf(kinds);
    if (std::ranges::count_if(units, [&](auto* unit) { return unit->UnitData.Level() >= level; }) >= count)
        return Outcome::Done;
    // The highest come first, so the goal is reached with the fewest upgrades. For two at level 3
    // and units at levels 1, 3 and 2, the order is 3, 2, 1: the first is good already, the second
    // is upgraded and the third is left alone.
    std::ranges::stable_sort(units, std::greater(), [](const UnitBase* unit) { return unit->UnitData.Level(); });
    int going = 0;
    Outcome outcome = Outcome::Stuck;
    for (UnitBase* unit : units) {
        if (going >= count) break;
        // Counts units that are good enough as well as those still on their way; both fill a place
        // in the goal.
        ++going;
        if (unit->UnitData.Level() >= level) continue;
        // Houses earn all the time, and can be improved meanwhile.
        const bool isAtWork =
            unit->IsUpgrade() || unit->IsReadyUpgrade() || (unit->IsProcess() && !RecipesOf(*unit).empty());
        outcome = isAtWork ? Outcome::Waits : Upgrade(*unit);
        if (outcome == Outcome::Acted) return outcome;
    }
    // Enough units exist and only their levels are lacking, so buying more would not help. With
    // two units for a goal of three, the code goes on to get another.
    if (going >= count) return outcome;
    // A building on closed land needs that land first.
    for (const int sid : kinds)
        for (const UnitBase* unit : UnitsManager::Cache().BySid(sid))
            if (const GridNode* node = GridManager::ReadonlyNode(unit->UnitData.Position());
                !IsWithinReach(*unit) && node)
                if (const UnitBase* zone = UnitsManager::GetZone.GetZoneUnitByOrder(node->ZoneId))
                    return Own({zone->UnitData.SId()}, 1, 1);
    // Any of the kinds will do, so they are tried in turn until one purchase acts. One that must
    // wait is remembered, but does not keep the next from being tried.
    for (const int sid : kinds) {
        const Outcome next = Buy(sid);
        if (next == Outcome::Acted) return next;
        if (next == Outcome::Waits) outcome = next;
    }
    return outcome;
}

Player::Outcome Player::Upgrade(UnitBase& unit) {
    const int sid = unit.UnitData.SId(), id = unit.UnitData.Id(), level = unit.UnitData.Level();
    if (IsVain(id)) return Outcome::Waits;
    const UnitLevelItem& next = *unit.UnitAdminData->Level(1);
    // What the level demands of other buildings comes before its price, so materials are not
    // collected for an upgrade that is still barred.
    if (const auto& infra = next.InfrastructureRequirements; infra.IsCorrect())
        if (const Outcome owning = Own({infra.Sid}, infra.Level, infra.Count); owning != Outcome::Done) return owning;
    // Land can be opened only next to open land. If none of its neighbours is open, the first of
    // them becomes the wish, and Own comes back here for it, step by step towards the town.
    if (const auto* zone = unit.UnitAdminData->AdminDataByCast<ZoneAdminItem>();
        zone && !zone->SurroundingAreas.empty() && std::ranges::none_of(zone->SurroundingAreas, IsOpenZone))
        return Own({zone->SurroundingAreas.front()}, 1, 1);
    if (const Outcome materials = HaveAll(UpgradeCostSubService::GetReqs(unit)); materials != Outcome::Done)
        return materials;
    // Checked apart from the price, so that the window is not opened while all workers are busy.
    if (StockManager::Data().WorkersAvailableCount() < 1) return Outcome::Waits;
    if (!OpenUnit(unit)) return GiveUp(id, "cannot open " + TitleOf(sid));
    // The wait is needed only if this button was there; the start button is tried in either case.
    if (Hands::Tap("UnitInteractionV3Window/improve")) Hands::Wait(1);
    const bool isSeen = Hands::Tap("UnitInteractionV3Window/start");
    Hands::Wait(1);
    const UnitBase* after = UnitsManager::GetSingle.ById(id);
    // A short upgrade may be over before this look, so a higher level or a finished upgrade that
    // waits to be opened counts as started too.
    const bool isStarted = after && (after->IsUpgrade() || after->UnitData.Level() > level || after->IsReadyUpgrade());
    Tell(fmt::format("{} {} to level {}",
                     isStarted ? "brings"
                     : isSeen  ? "fails to bring"
                               : "sees no way to bring",
                     TitleOf(sid), level + 1));
    CloseWindows();
    return isStarted ? Outcome::Acted : GiveUp(id, "an upgrade does not start");
}

Player::Outcome Player::Buy(int sid) {
    const ShopUnitDataItem* item = ShopManager::FindItem(sid);
    const UnitInstance* instance = item ? ShopManager::GetShopUnitDataInstance(*item, false) : nullptr;
    if (!instance) return Stuck("the shop does not sell " + TitleOf(sid));
    const LockCheckService locks = LockCheckService(sid).Calculate();
    // Each lock has its own way out: a used-up limit has none and is Stuck, while levels,
    // happiness and missing buildings become wishes themselves. Only the last can come back as
    // Done and let the purchase go on.
    if (locks.IsLockedByInstanceLimit) return Stuck("no more are sold of " + TitleOf(sid));
    if (locks.IsLockedByExpLevel) return ReachLevel(instance->UserLevel);
    if (locks.IsLockedByHapLevel) return ReachHappiness(instance->HappinessLevel);
    if (locks.IsLockedByInfra) {
        const auto& infra = instance->InfrastructureRequirements;
        if (const Outcome owning = Own({infra.Sid}, infra.Level, infra.Count); owning != Outcome::Done) return owning;
    }
    if (const Outcome materials = HaveAll(instance->Cost); materials != Outcome::Done) return materials;

    // Moves the view to where there is room, since the new building will appear there.
    if (IsVain(-sid)) return Outcome::Waits;
    // Kinds of the shop are noted in _vain by their negative sid, which keeps them apart from the
    // ids of units already standing in town.
    if (!Hands::Tap("shopButton", 3)) return GiveUp(-sid, "there is no shop button");
    Hands::Wait(1);
    const std::string tab(NameOf(ShopManager::MarketToTab(item->MarketId)));
    if (!Hands::Tap("ShopWindow/" + tab)) Wonder("sees no tab " + tab);
    Hands::Wait(0.7);
    const std::string price = fmt::format("ShopWindow/item{}/price", sid);
    // Looks before every swipe and stops once the price is in sight. Each swipe runs from 250
    // right of the middle to 250 left of it, 500 in all; after 12 of them the direction turns for
    // the other 12.
    for (int tries = 0; tries < 24 && !Hands::Sees(price); ++tries) {
        const Vec2 half(tries < 12 ? 250 : -250, 0);  // to the end, and back: the shop opens where the player left it
        Hands::Drag(Hands::Middle() + half, Hands::Middle() - half, 0.3);
        Hands::Wait(0.8);
    }
    Hands::Tap(price);
    Hands::Wait(0.3);
    // The price is still there, so the first tap did not take hold.
    if (Hands::Sees(price)) Hands::Tap(price);
    Hands::Wait(1.5);
    // What counts is whether a building is now in the hand, not whether the taps found their mark.
    if (!PickUpManager::IsPlacing()) {
        const Outcome outcome = GiveUp(-sid, "the shop does not hand out " + TitleOf(sid));
        CloseWindows();
        return outcome;
    }
    Tell("buys " + TitleOf(sid));
    return PlaceInHand() ? Outcome::Acted : GiveUp(-sid, "no place for " + TitleOf(sid));
}

// Each round either confirms the present spot or carries the building closer to a free one, then
// looks again. False means that it was given back, so the caller must not count it as placed.
bool Player::PlaceInHand() {
    for (int tries = 0; tries < 15 && PickUpManager::IsPlacing(); ++tries) {
        // Fetched anew in every round, together with its position, because the last drag has moved
        // it.
        UnitBase& unit = *PickUpManager::ActiveUnitBase();
        const Int2 size = unit.ReplaceComponent->UnitSize(), at = PickUpManager::RelevantGridPosVector2();
        if (unit.ReplaceComponent->IsCanBePlaced && Hands::Tap("PlacementPanel/confirm")) {
            Hands::Wait(1.5);
            if (Hands::Tap("MainDashboard/cross")) Hands::Wait(1);  // a second one is offered
            return true;
        }
        const std::optional<Int2> best = PlaceNear(at, size);
        if (!best) break;
        const CameraControlBase& camera = InteractionSystem::CameraControl();
        const auto onScreen = [&](Int2 place) {
            // Aims at the centre of the footprint, not its corner: a building of 2 by 2 at 4, 6
            // has its centre at 5, 7.
            return camera.WorldToScreenPoint(VectorExtension::toWorldDimension(Vec2(place) + Vec2(size) / 2.0f));
        };
        const Vec2 from = onScreen(at), way = onScreen(*best) - from;
        const Vec2 reach = Hands::Middle() * 0.6f;
        // Shortens a long way so that the finger stays on the screen, keeping its direction. With
        // the middle at 640, 360 the reach is 384, 216; a way of 768, 100 gives the smallest of 1,
        // 0.5 and 2.16, so half is done now and the rest in later rounds. The inner max avoids
        // dividing by zero when one direction needs no movement.
        const float part =
            std::min({1.0f, reach.x / std::max(1.0f, std::abs(way.x)), reach.y / std::max(1.0f, std::abs(way.y))});
        Tell(fmt::format("carries {} from {} {} to {} {}", TitleOf(unit.UnitData.SId()), at.x, at.y, best->x, best->y));
        // If the building cannot be dragged, a tap on the goal is tried in place of it.
        if (!Hands::DragUnit(unit, way * part)) Hands::TapAt(from + way * part);
        Hands::Wait(0.6);
    }
    Wonder("finds no place for what is in their hand");
    // The hand must be emptied before the player goes on.
    if (!Hands::Tap("PlacementPanel/cancel")) Hands::Tap("MainDashboard/cross");
    Hands::Wait(1);
    return false;
}

bool Player::OpenUnit(UnitBase& unit) {
    const int id = unit.UnitData.Id();
    for (int tries = 0; tries < 3; ++tries) {
        // Looked up in every round, since the unit may vanish while the player waits; callers must
        // not rely on their old reference either.
        UnitBase* now = UnitsManager::GetSingle.ById(id);
        if (!now || !Hands::TapUnit(*now)) return false;
        Hands::Wait(1);
        if (!Hands::OpenWindows().empty()) return true;
    }
    return false;
}

// ---- other people

Player::Outcome Player::DeliverOrder() {
    const Units& houses = UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit);
    if (houses.empty() || houses.front()->UnitData.Level() < 1) return Outcome::Stuck;
    // Goods for an order may themselves cost coins, which leads back to this method. The house's
    // sid in _wishes ends that circle with Stuck, and Make turns it into Waits.
    if (!_wishes.insert(houses.front()->UnitData.SId()).second) return Outcome::Stuck;
    const int sid = houses.front()->UnitData.SId(), house = houses.front()->UnitData.Id();
    Outcome outcome = Outcome::Stuck;
    // No building is got just for the sake of an order. The old value is put back at the end, so a
    // new way out of the code between must restore it too, and remove the house from _wishes.
    const bool mayBuild = std::exchange(_mayBuild, false);
    const Json orders = Operations::Get().Run({"get", "orders"})["orders"];
    std::vector<std::size_t> order(orders.size());
    std::iota(order.begin(), order.end(), 0);
    // Sorts places in the list, not the orders themselves, so that the places stay valid: rewards
    // of 300, 100 and 200 give 1, 2, 0. The smallest reward comes first.
    std::ranges::stable_sort(order, {}, [&](std::size_t i) { return orders[i]["coins"].get<int>(); });
    for (const std::size_t i : order) {
        if (orders[i]["wait"] != 0) continue;
        std::vector<ScriptableIntInt> needs;
        for (const auto& [material, count] : orders[i]["needs"].items()) needs.push_back({std::stoi(material), count});
        const Outcome next = HaveAll(needs);
        // Orders that cannot be filled are passed over. The first that can be filled or waited for
        // settles the outcome, and the loop ends with it.
        if (next == Outcome::Stuck) continue;
        outcome = next;
        if (outcome == Outcome::Done && IsVain(house)) outcome = Outcome::Waits;
        if (outcome == Outcome::Done) {
            OpenUnit(*houses.front());
            for (int card = 0; card < int(orders.size()) && outcome != Outcome::Acted; ++card) {
                // The cards are searched for a check mark and not by the place in the list above,
                // so the first one that shows as ready is delivered.
                if (!Sight::Find(fmt::format("orders/order[{}]/check", card))) continue;
                Hands::Tap(fmt::format("orders/order[{}]", card), 1);
                Hands::Wait(0.6);
                if (!Hands::Tap("OrderTableWindow/deliver", 1)) continue;
                Tell("delivers an order");
                Hands::Wait(2);
                outcome = Outcome::Acted;
            }
            CloseWindows();
            if (outcome != Outcome::Acted) outcome = GiveUp(house, "does not see how to deliver an order");
        }
        break;
    }
    _mayBuild = mayBuild;
    _wishes.erase(sid);
    return outcome;
}

Player::Outcome Player::SendScout() {
    const Units& camps = UnitsManager::GetMany.ByType(UnitClass::MissionHouseUnit);
    if (camps.empty()) return Stuck("there is no scout camp");
    UnitBase& camp = *camps.front();
    const auto& scouts = camp.UnitAdminData->AdminDataByCast<MissionHouseAdminItem>()->Researchers;
    Outcome outcome = Outcome::Stuck;
    for (std::size_t i = 0; i < scouts.size(); ++i) {
        const Json scout =
            Operations::Get().Run({"get", "scout", std::to_string(camp.UnitData.Id()), std::to_string(i)});
        const bool isHome = scout["state"] == "home";
        // Still on the way. Another scout may be at home or back already, so the search goes on.
        if (!isHome && scout["left"].get<int>() > 0) {
            outcome = Outcome::Waits;
            continue;
        }
        // Only sending costs something; a scout who has returned is welcomed without a look at the
        // stock.
        if (isHome)
            if (const Outcome materials = HaveAll(scouts[i].Requirements); materials != Outcome::Done) {
                if (materials == Outcome::Acted) return materials;
                // This scout is too dear at the moment, but the next may ask for something else.
                continue;
            }
        const int id = camp.UnitData.Id();
        if (IsVain(id)) return Outcome::Waits;
        if (!OpenUnit(camp)) return GiveUp(id, "cannot open the scout camp");
        const std::string card = fmt::format("scouts/scout[{}]/", i);
        Hands::Tap(card + "picture", 1);
        Hands::Wait(0.8);
        const bool isSeen = Hands::Tap(card + (isHome ? "send" : "collect"), 1);
        Hands::Wait(1);
        CloseWindows();
        if (!isSeen) return GiveUp(id, "sees no button for a scout");
        Tell(isHome ? "sends a scout" : "welcomes a scout");
        return Outcome::Acted;
    }
    return outcome;
}

Player::Outcome Player::ReachLevel(int level) {
    if (StockManager::Levels().Experience().CurrentLevel() >= level) return Outcome::Done;
    // The wish is met again on many turns; _told keeps the same level from being announced each
    // time in a row.
    if (_told != level) Tell(fmt::format("needs level {}", level));
    _told = level;
    // Orders are what the player does for experience here. If none can be delivered they wait, and
    // do not call the wish hopeless.
    return DeliverOrder() == Outcome::Acted ? Outcome::Acted : Outcome::Waits;
}

/// Over the map of all worlds.
Player::Outcome Player::Travel(WorldName world, bool goes) {
    if (goes && WorldManager::CurrentWorldName() == world) return Outcome::Done;
    // Only opening a world has a price; with goes set, the world is taken as open and the player
    // just sets out.
    if (!goes)
        if (const Outcome materials = HaveAll(WorldManager::GetCostForWorldOpen(world)); materials != Outcome::Done)
            return materials;
    if (!Hands::Tap("mapButton", 3)) return Stuck("there is no map button");
    Hands::Wait(1.5);
    // Opening the map may start a tutorial. The step then ends here, before a tap that is not part
    // of it.
    if (TutorialManager::IsTutorialActive()) return Outcome::Acted;
    Hands::Tap(fmt::format("tile{}", NameOf(world)), 2);
    Hands::Wait(1);
    const bool isSeen = Hands::Tap(goes ? "TransitionMapWindow/go" : "TransitionMapWindow/buy", 2);
    Hands::Wait(3);
    Tell(fmt::format("{} {}", !isSeen ? "sees no way to" : goes ? "sets out for" : "opens", NameOf(world)));
    // After setting out there is nothing to close here; after a purchase or a failed try the map
    // is still in the way.
    if (!goes || !isSeen) CloseWindows();
    return Outcome::Acted;
}

/// Decorations make people happy.
Player::Outcome Player::ReachHappiness(int level) {
    if (StockManager::Levels().Happiness().CurrentLevel() >= level) return Outcome::Done;
    int best = 0;
    double bestGain = 0;
    for (const ShopUnitDataItem& item : ShopManager::ItemsOf(ShopTab::Decor)) {
        const UnitInstance* instance = ShopManager::GetShopUnitDataInstance(item, false);
        const auto* kind = PointerHelper::LoadData<DecoresDataModel>(item.Sid);
        if (!instance || !kind || LockCheckService(item.Sid).Calculate().IsLocked()) continue;
        if (instance->Cost.size() != 1 || instance->Cost.front().Key != Coins()) continue;
        // Happiness per coin: 20 for 100 coins gives 0.2 and beats 30 for 200, which gives 0.15. A
        // price of 0 is counted as 1 to avoid dividing by it.
        const double gain = double(kind->Levels.front().HappinessAmount) / std::max(1, instance->Cost.front().Value);
        // Starting from 0, this leaves out decorations that bring no happiness, and on a tie the
        // first stays.
        if (gain > bestGain) {
            best = item.Sid;
            bestGain = gain;
        }
    }
    return best ? Buy(best) : Stuck("no decoration is for sale");
}

/// Takes a building out of the stock, where "Find" shows it.
Player::Outcome Player::PutUp(const QuestStateData& quest, const MissionStateData& mission) {
    const std::string title = PointerHelper::LoadTitle(mission.Data.Target.front());
    LookFor(quest, mission);
    for (int i = 0; i < 12; ++i) {
        const std::string cell = fmt::format("StockV3Window/cell[{}]", i);
        const Object* shown = Sight::Find(cell);
        // Cells carry no number of the building, so it is known by its title, which has to appear
        // somewhere in the text of the cell.
        if (!shown || Sight::TextOf(*shown).find(title) == std::string::npos) continue;
        if (!Hands::Tap(cell + "/putUp", 1)) break;
        Hands::Wait(1.5);
        Tell("takes " + title + " out of the stock");
        PlaceInHand();
        return Outcome::Acted;
    }
    CloseWindows();
    return GiveUp(0, "does not see " + title + " in the stock");
}
