/*
 * Answers a "Find" tap with a flight of the camera, a window or a short explanation. The table
 * near the end gives each event one to three steps, and TrySearchWithService runs them in order
 * until one returns true, so a false from a step means "try the next". Steps that look for
 * buildings or offers mostly fill a local Ways and return what GoNearest answers. Goals about
 * levels and annexes are translated into other goals: annexes come back in through
 * TrySearchWithService, levels go on to SearchSystem.
 */
#include "progression/search/search_services.h"

#include <algorithm>

#include "activities/order_table_manager.h"
#include "activities/transition_map_controller.h"
#include "economy/account/main_interface_service.h"
#include "economy/events/event_data.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/life/annex_data_model.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "progression/search/building_search.h"
#include "progression/search/material_search.h"
#include "progression/search_action_helper.h"
#include "progression/search_system.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "roads/wishes/wish_notification.h"
#include "social/social_data_manager.h"
#include "ui/facilities/dialogs/remove_from_stock_search_helper_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/navigation/navigation_window.h"
#include "ui/main/navigation/side_panel_service.h"
#include "ui/social/social_window.h"
#include "units/actions/unit_action_base.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace search_steps {
namespace {

using namespace SearchActionHelper;
using Goal = const SearchParams&;
using Units = std::vector<UnitBase*>;

// The answer is fixed at true, so a step can end the search with "return Explain(...)" when words
// are all it has to offer.
bool Explain(const char* textKey) {
    WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale(textKey), {});
    return true;
}

// The sids of all kinds in one data model, or an empty list if the model cannot be loaded. It lets
// a goal that names no kinds search a whole category of buildings.
template <class TModel>
Sids AllOf() {
    Sids kinds;
    if (const auto* model = PointerHelper::LoadModel<TModel>())
        for (const auto& kind : model->GetCollection()) kinds.push_back(kind.sId);
    return kinds;
}

// ---- buildings

bool FindLevel(Goal goal) {
    Ways ways(WindowPriority::High);
    BuildingSearch::AddLevels(ways, goal);
    return ways.GoNearest();
}

// Shared by FindBuilding, which takes the kinds from the goal, and FindFacility, which takes them
// from a data model.
bool Visit(const Sids& kinds) {
    Ways ways(WindowPriority::High);
    BuildingSearch::AddVisits(ways, kinds);
    return ways.GoNearest();
}
bool FindBuilding(Goal goal) {
    return Visit(goal.Storage);
}
// Leaves the goal unread, since its event already implies the facility. The parameter is there
// only to give the function the signature that the table of steps needs.
template <class TModel>
bool FindFacility(Goal) {
    return Visit(AllOf<TModel>());
}

bool FindInShop(Goal goal) {
    Ways ways(WindowPriority::High);
    ways.AddShop(goal.Storage);
    return ways.GoNearest();
}
// False when none of the kinds is in the stock, which sends ConfirmUnitReplaceFromStock on to the
// shop and then to buildings that stand in the town.
bool FindStored(Goal goal) {
    return OpenStockOnAnyOf(goal.Storage);
}

// Looks only at buildings on open land whose upgrade is running. If there is none the answer is
// false, and the next step in the table, FindBuilding, leads to a building of the same kinds
// without asking for an upgrade.
bool FindUpgrade(Goal goal) {
    std::vector<UnitBase*> units = UnitsOfKinds(goal.Storage, true);
    std::erase_if(units, [](const UnitBase* unit) { return !unit->IsUpgrade(); });
    return PointOnFirst(units);
}

// Tries named buildings first, then kinds from the goal, then a whole category. A named building
// is pointed at whether or not its income is ready, so the kinds matter only when none of the ids
// belongs to an existing unit.
bool FindIncome(Goal goal) {
    if (PointOnFirst(UnitsByIds(goal.Ids))) return true;
    Sids kinds = goal.Storage;
    // Storage may hold sids that are not units. They have to go before the check for an empty
    // list: a goal with nothing but such sids then falls back to all living kinds for ReadyHut, or
    // to all golden kinds otherwise, instead of searching for buildings that cannot exist.
    std::erase_if(kinds, [](int sid) { return !AdminDataHelper::IsUnit(sid); });
    const bool isRent = goal.EventType == EventType::ReadyHut;
    if (kinds.empty()) kinds = isRent ? AllOf<LivingDataModel>() : AllOf<GoldenDataModel>();
    Ways ways(WindowPriority::High);
    BuildingSearch::AddIncome(ways, kinds);
    return ways.GoNearest();
}

// A named building is passed over if it knows none of the wanted recipes at any level, so the
// first one that fits is used. Without a fit, the search widens to the kinds in the goal and all
// kinds that make the recipes.
bool FindMaker(Goal goal) {
    for (UnitBase* named : UnitsByIds(goal.Ids))
        if (SafeOpenUnitInteractionOnCraftPanel(*named, goal.Crafting)) return true;
    // Kinds from the goal stay in front of those found through recipes. KindsThatMake has already
    // added related kinds to its own result, but the goal's kinds have not been through that,
    // hence the second call of WithRelatedKinds on the joined list.
    Sids kinds = goal.Storage;
    std::ranges::copy(KindsThatMake(goal.Crafting), std::back_inserter(kinds));
    Ways ways(WindowPriority::High);
    BuildingSearch::AddMakers(ways, WithRelatedKinds(kinds), goal.Crafting, goal.EventType == EventType::StartCrafting);
    return ways.GoNearest();
}

// ---- trees, rocks and the like

bool FindGathering(Goal goal) {
    // Only the first named unit that still exists is tapped, even if the goal names several. Tap
    // always answers true, so the kinds in Storage are not looked at in that case.
    if (const std::vector<UnitBase*> named = UnitsByIds(goal.Ids); !named.empty()) return Tap(*named.front());
    Ways ways(WindowPriority::High);
    BuildingSearch::AddGatherings(ways, goal.Storage);
    return ways.GoNearest();
}

// ---- people in the streets

bool ShowWalker(CitizenEntity& walker) {
    // The callback keeps the bubble and not the walker, because it runs after this function has
    // returned and the walker is only borrowed here. The position is read once, at the start of
    // the flight.
    FlyTo(walker.Position(), [bubble = walker.WishNotification] {
        if (bubble) bubble->StartIlluminate();
    });
    return true;
}
// Always ends the search: without a ready wish, or if the wish has no walker, the player gets an
// explanation.
bool ShowWish(Goal) {
    const CitizenWishesComponent* wish = CarsCitizenMoveManager::CitizenWishSystem().ReadyWish();
    return wish && wish->EntityBase ? ShowWalker(*wish->EntityBase) : Explain("flash:1584711790");
}
// Walkers carry a name but no sid, while the goal lists sids of scouts. The data of the kinds
// joins the two: a kind matches if its Preview equals the walker's name and its Sid is among the
// ids. If no such scout is in the streets, false lets FinishMissionHouse go on to the mission
// house.
bool ShowScout(Goal goal) {
    const std::vector<CitizenDataItem>& kinds = PointerHelper::LoadData<CarsCitizenDataModel>({})->Citizens;
    for (CitizenEntityBase* walker : CarsCitizenMoveManager::CitizenSpawnedSystem().SpawnedCitizen()) {
        auto* scout = dynamic_cast<ScoutCitizenEntity*>(walker);
        const auto isHim = [&](const CitizenDataItem& kind) {
            return kind.Preview == walker->Name() && std::ranges::count(goal.Ids, kind.Sid) > 0;
        };
        if (scout && std::ranges::any_of(kinds, isHim)) return ShowWalker(*scout);
    }
    return false;
}

// ---- windows

/// Points at the order office if an order that can be filled wants these goods, since it pays more than a sale.
bool PointAtFillableOrder(Goal goal) {
    // There may be no order table yet; the search then goes on to the next step.
    if (!OrderTableManager::Exists()) return false;
    const auto isAsked = [&](const ScriptableIntInt& need) { return std::ranges::count(goal.Storage, need.Key) > 0; };
    const auto wants = [&](const ActiveOrder& order) {
        return OrdersTableMediator::CanBeFilled(order) && std::ranges::any_of(order.Needed(), isAsked);
    };
    Units offices = UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit);
    // At level 0 the office is still a building site, which cannot take an order.
    std::erase_if(offices, [](const UnitBase* office) { return office->UnitData.Level() == 0; });
    // The order of the two conditions matters, as PointOnFirst moves the camera. It may run only
    // once a suitable order is found, and it answers false if no finished office exists.
    return std::ranges::any_of(OrderTableManager::Mediator().ActiveOrders(), wants) && PointOnFirst(offices);
}

/// Leads a player who has none of the goods that they search for to a source of them.
bool FindWhatIsMissing(Goal goal) {
    // One piece of any of the goods is enough to skip the search for a source. With goods 5 and 8
    // and counts of 0 and 2, the result is false, and the next step explains how to hand goods
    // over.
    const auto isThere = [](int sid) { return StockManager::Data().Count(sid) > 0; };
    return std::ranges::none_of(goal.Storage, isThere) && SearchMaterialSource(goal);
}
// The last resort for RemoveFromStock. The window shows one icon only, so it takes the first of
// the goods, with the number still lacking instead of the full count. Without goods there is
// nothing to show, and the search fails.
bool ExplainHandingOver(Goal goal) {
    if (goal.Storage.empty()) return false;
    RemoveFromStockSearchHelperWindow::Params params;
    params.Description = PointerHelper::LoadLocale("flash:1583154449");
    params.IconFieldParams = {.Sid = goal.Storage.front(), .Count = goal.Missing};
    WindowManager::AddUnique<RemoveFromStockSearchHelperWindow>(WindowPriority::OverOtherWindows, std::move(params));
    return true;
}
// The tab is a template argument because the table holds plain function pointers, which cannot
// carry a value along.
template <SocialWindow::Tab Tab>
bool OpenFriends(Goal) {
    WindowManagerHelper::OpenFriendWindow(SocialWindow::Params(Tab));
    return true;
}
/// Opens the list of friends, or the search for new ones if the player's only friend is the mayor: visits to the mayor
/// do not count.
bool OpenFriendsToVisit(Goal goal) {
    const bool hasFriends = SocialDataManager::PlayerProfiles().AllFriendsCount() > 1;
    return hasFriends ? OpenFriends<SocialWindow::Tab::FriendsAll>(goal)
                      : OpenFriends<SocialWindow::Tab::FriendsSearch>(goal);
}
bool OpenFriendsAtMayor(Goal) {
    WindowManagerHelper::OpenFriendWindow(
        SocialWindow::Params(SocialWindow::Tab::FriendsAll, SocialDataManager::MayorId));
    return true;
}
// Ends the search in both cases: if the check of the friend button fails, no window is queued, but
// the goal still counts as answered.
bool OpenProfile(Goal) {
    if (MainInterfaceService::CheckForValidOnLevel(MainInterfaceElement::FriendButton, true))
        WindowManager::AddQueue<SocialWindow>(WindowPriority::High,
                                              SocialWindow::Params(SocialWindow::Tab::PlayerProfile));
    return true;
}
bool OpenCalendar(Goal) {
    using enum SidePanelService::Sections;
    // Explains the calendar of gifts to a player who has none: it appears on the second day, and only in one world.
    if (!SidePanelService::GetEnable(Calendar)) return Explain("search:calendar");
    WindowManager::AddUnique<NavigationWindow>(WindowPriority::High, NavigationWindow::Params(Calendar, 0));
    return true;
}
bool ExplainMinutes(Goal) {
    return Explain("search:minutes");
}
bool OpenTravelMap(Goal goal) {
    TransitionMapController::ActivateMap(goal.WorldName, TransitionMapMode::BaseMode);
    return true;
}

// ---- goals that stand for others

bool SearchForLevel(Goal goal) {
    // This level goes into the request for a building; the goal's own Level is not used.
    constexpr int BuildingLevel = 4;
    // The first sid that is experience, happiness or a building decides, and others are skipped.
    // For a list of a material and then a house, the material is passed over and the house is
    // searched for at level 4. Once SearchSystem has been called the answer is true, whatever
    // comes of that search.
    for (const int sid : goal.Storage) {
        if (AdminDataHelper::IsExperience(sid)) return Explain("flash:1583147400");
        if (sid == WorldManager::WorldData().Constant.Happiness)
            SearchSystem::SearchByPurchasing(sid);
        else if (AdminDataHelper::IsUnit(sid))
            SearchSystem::SearchByInfrastructureRequirement({.Sid = sid, .Level = BuildingLevel, .Count = 1});
        else
            continue;
        return true;
    }
    return false;
}

// Rewrites its own copy of the goal into the one the annex asks for, so the next annex in the list
// starts again from the untouched original.
bool SearchByAnnex(const AnnexEventParams& annex, SearchParams goal) {
    // The rewritten goal still holds the list of annexes. An annex that itself waits for
    // ReadyAnnex would lead back to SearchForAnnexes with the same list, and the calls would never
    // end.
    if (annex.EventType == EventType::ReadyAnnex) return false;
    // Appends without duplicates and keeps the goal's own entries in front: {3, 5} and {5, 9} give
    // {3, 5, 9}.
    const auto addNew = [](std::vector<int>& list, const std::vector<int>& more) {
        for (const int id : more)
            if (!std::ranges::count(list, id)) list.push_back(id);
    };
    addNew(goal.Storage, annex.Targets);
    addNew(goal.Crafting, annex.Crafting);
    goal.EventType = annex.EventType;
    // Progress already made is not known here, so the whole requirement counts as missing: an
    // annex that requires 4 searches with both values at 4.
    goal.Count = goal.Missing = annex.Required;
    return TrySearchWithService(goal);
}
bool SearchForAnnexes(Goal goal) {
    // Tries annexes in the order of the goal and stops at the first whose search succeeds. Ids
    // without data are skipped.
    return std::ranges::any_of(goal.Annex, [&](int id) {
        const AnnexDataItem* annex = PointerHelper::LoadData<AnnexDataModel>(id);
        return annex && SearchByAnnex(annex->AnnexEventParams, goal);
    });
}

// ---- which steps belong to which goal

struct Service {
    EventType Event;
    // Tried from left to right, so the order is the preference. Slots that a row leaves out are
    // null and have to be skipped by the caller. A row with a fourth step needs a larger array.
    bool (*Steps[3])(Goal);
};

// clang-format off
constexpr Service Services[] = {
    {EventType::AddToStock,                    {SearchMaterialSource}},
    {EventType::RemoveFromStock,               {PointAtFillableOrder, FindWhatIsMissing, ExplainHandingOver}},
    {EventType::BuyFromShop,                   {FindInShop, FindBuilding}},
    {EventType::ConfirmUnitReplaceFromStock,   {FindStored, FindInShop, FindBuilding}},
    {EventType::CollectResource,               {FindGathering}},
    {EventType::StartCrafting,                 {FindMaker}},
    {EventType::ReadyCraft,                    {FindMaker}},
    {EventType::SpeedUpCrafting,               {FindMaker}},
    {EventType::StartUpgrade,                  {FindLevel}},
    {EventType::ReadyUpgrade,                  {FindLevel}},
    {EventType::SpeedUpUpgrade,                {FindUpgrade, FindBuilding}},
    {EventType::ImmediatelyCompleteUpgrade,    {FindUpgrade, FindBuilding}},
    {EventType::ReadyGolden,                   {FindIncome}},
    {EventType::ReadyHut,                      {FindIncome}},
    {EventType::ConfirmUnitReplace,            {FindBuilding}},
    {EventType::PutUnitInStock,                {FindBuilding}},
    {EventType::RemoveUnit,                    {FindBuilding}},
    {EventType::SwapMaterialSwapHouse,         {FindBuilding}},
    {EventType::ForceRefreshMaterialSwapHouse, {FindBuilding}},
    {EventType::DeliverOrder,                  {FindFacility<OrderHouseDataModel>}},
    {EventType::StartMissionHouse,             {FindFacility<MissionHouseDataModel>}},
    {EventType::FinishMissionHouse,            {ShowScout, FindFacility<MissionHouseDataModel>}},
    {EventType::WishComplete,                  {ShowWish}},
    {EventType::LevelUp,                       {SearchForLevel}},
    {EventType::ReadyAnnex,                    {SearchForAnnexes}},
    {EventType::TotalFriendsRefresh,           {OpenFriends<SocialWindow::Tab::FriendsSearch>}},
    {EventType::VisitFriend,                   {OpenFriendsToVisit}},
    {EventType::VisitMayor,                    {OpenFriendsAtMayor}},
    {EventType::SelectNickname,                {OpenProfile}},
    {EventType::ChooseAvatar,                  {OpenProfile}},
    {EventType::MinutesInGame,                 {ExplainMinutes}},
    {EventType::MarkCalendar,                  {OpenCalendar}},
    {EventType::VisitLand,                     {OpenTravelMap}},
    {EventType::UnlockLand,                    {OpenTravelMap}},
};
// clang-format on

}  // namespace
}  // namespace search_steps

bool TrySearchWithService(const SearchParams& goal) {
    // The first row with the event gives the final answer, even if that is false, so a second row
    // for the same event would never be reached. The error below is thus logged only for events
    // that have no row at all, not for searches that found nothing.
    for (const auto& [event, steps] : search_steps::Services)
        if (event == goal.EventType) return std::ranges::any_of(steps, [&](auto step) { return step && step(goal); });
    Log::Error("There is no SearchService for event - {}", NameOf(goal.EventType));
    return false;
}
