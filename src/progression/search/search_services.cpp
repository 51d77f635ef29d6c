#include "progression/search/search_services.h"

#include <algorithm>

#include "activities/order_table_manager.h"
#include "activities/transition_map_controller.h"
#include "economy/account/main_interface_service.h"
#include "economy/events/event_data.h"
#include "engine/core/log.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/life/annex_data_model.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "progression/search/material_search.h"
#include "progression/search_action_helper.h"
#include "progression/search_system.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "roads/wishes/wish_notification.h"
#include "shop/shop_manager.h"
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

bool Explain(const char* textKey) {
    WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale(textKey), {});
    return true;
}

// ---- buildings of any level

bool PointById(Goal goal) {
    return PointOnFirst(UnitsByIds(goal.Ids));
}
template <bool IsOnOpenZone>
bool PointByKind(Goal goal) {
    return PointOnFirst(SoonestFirst(UnitsOfKinds(goal.Storage, IsOnOpenZone)));
}
/// One whose income waits, or that is under construction, before the others of its kind.
template <bool (UnitBase::*Is)() const>
bool PointAt(Goal goal) {
    Units units = UnitsOfKinds(goal.Storage, true);
    std::erase_if(units, [](const UnitBase* unit) { return !(unit->*Is)(); });
    return PointOnFirst(units);
}
constexpr auto PointAtReady = PointAt<&UnitBase::IsReadyCraft>, PointAtUpgrade = PointAt<&UnitBase::IsUpgrade>;
bool ShowStored(Goal goal) {
    return OpenStockOnAnyOf(goal.Storage);
}
bool ShowInShop(Goal goal) {
    return ShopManager::OpenShopWindow(goal.Storage, false);
}

/// The one building of a family, or else its card in the shop.
template <UnitClass Family, class TModel>
bool ShowFacility(Goal) {
    if (PointOnFirst(UnitsManager::GetMany.ByType(Family))) return true;
    Sids kinds;
    if (const auto* model = PointerHelper::LoadModel<TModel>())
        for (const auto& kind : model->GetCollection()) kinds.push_back(kind.sId);
    ShopManager::OpenShopWindow(kinds, false);
    return true;
}

// ---- buildings below the goal's level

Units BelowLevel(Units units, Goal goal) {
    std::erase_if(units, [&](const UnitBase* unit) { return unit->UnitData.Level() >= goal.Level; });
    return units;
}
/// One that is under way to its next level is the one wanted, unless more are asked for, or another start. One that is
/// at work must finish that first.
bool UpgradeAny(Units units, Goal goal) {
    const bool isOneEnough = goal.EventType == EventType::ReadyUpgrade && goal.Count <= 1;
    units = BelowLevel(std::move(units), goal);
    if (!isOneEnough) std::erase_if(units, [](const UnitBase* unit) { return unit->IsUpgrade(); });
    std::ranges::stable_sort(units, {}, [](const UnitBase* unit) {
        return unit->IsReadyUpgrade() ? 0 : unit->IsUpgrade() ? 1 : unit->IsCrafting() ? 3 : 2;
    });
    return std::ranges::any_of(units, [](UnitBase* unit) { return SafeOpenUnitInteractionOnUpgradePanel(*unit); });
}
bool UpgradeById(Goal goal) {
    return UpgradeAny(UnitsByIds(goal.Ids), goal);
}
bool UpgradeByKind(Goal goal) {
    return UpgradeAny(UnitsOfKinds(goal.Storage, true), goal);
}
bool ShowStoredBelowLevel(Goal goal) {
    Sids kinds = goal.Storage;
    std::erase_if(kinds, [&](int sid) {
        const UnitData* stored = UnitsManager::GetUnitDataFromStockBySid(sid);
        return !stored || stored->Level() >= goal.Level;
    });
    return OpenStockOnAnyOf(kinds);
}
bool PointAtClosedBelowLevel(Goal goal) {
    return PointOnFirst(BelowLevel(UnitsOfKinds(goal.Storage, false), goal));
}

// ---- recipes

bool CraftById(Goal goal) {
    return OpenCraftPanelOfAny(UnitsByIds(goal.Ids), goal.Crafting);
}
bool CraftByKind(Goal goal) {
    return SearchBySidProducingThisCrafts(goal.Storage, goal.Crafting);
}
bool CraftAnywhere(Goal goal) {
    Sids kinds;
    const auto addKindsOf = [&](const auto* model, int recipe) {
        if (model) std::ranges::copy(model->GetProductionSources(recipe), std::back_inserter(kinds));
    };
    for (const int recipe : goal.Crafting) {
        addKindsOf(PointerHelper::LoadModel<BuildingDataModel>(), recipe);
        addKindsOf(PointerHelper::LoadModel<FieldDataModel>(), recipe);
    }
    return SearchBySidProducingThisCrafts(WithRelatedKinds(kinds), goal.Crafting);
}

// ---- trees, rocks and the like

bool TapById(Goal goal) {
    return TapFirst(UnitsByIds(goal.Ids));
}
bool TapByKind(Goal goal) {
    return TapFirst(UnitsOfKinds(goal.Storage, true));
}
bool TapByYield(Goal goal) {
    return TapFirst(ResourcesWith(goal.Storage));
}
/// All that is left of it stands on closed land.
bool OpenItsLand(Goal goal) {
    return std::ranges::any_of(UnitsManager::GetMany.ByType(UnitClass::ResourcedUnit), [&](const UnitBase* unit) {
        const auto isWanted = [&](int sid) { return std::ranges::count(goal.Storage, sid) > 0; };
        const auto& outs = unit->UnitAdminData->AdminDataByCast<ResourceAdminItem>()->Outs;
        if (!isWanted(unit->UnitData.SId()) && std::ranges::none_of(outs, isWanted, &ScriptableIntInt::Key))
            return false;
        UnitBase* land = UnitsManager::GetZone.GetZoneByUnitPosition(unit->GetObject().WorldPosition());
        return land && SafeOpenUnitInteractionOnUpgradePanel(*land);
    });
}

// ---- people in the streets

bool ShowWalker(CitizenEntity& walker) {
    FlyTo(walker.Position(), [bubble = walker.WishNotification] {
        if (bubble) bubble->StartIlluminate();
    });
    return true;
}
bool ShowWish(Goal) {
    const CitizenWishesComponent* wish = CarsCitizenMoveManager::CitizenWishSystem().ReadyWish();
    return wish && wish->EntityBase ? ShowWalker(*wish->EntityBase) : Explain("flash:1584711790");
}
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

/// An order that wants these goods pays more than a sale.
bool PointAtFillableOrder(Goal goal) {
    if (!OrderTableManager::Exists()) return false;
    const auto isAsked = [&](const ScriptableIntInt& need) { return std::ranges::count(goal.Storage, need.Key) > 0; };
    const auto wants = [&](const ActiveOrder& order) {
        return OrdersTableMediator::CanBeFilled(order) && std::ranges::any_of(order.Needed(), isAsked);
    };
    Units offices = UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit);
    std::erase_if(offices, [](const UnitBase* office) { return office->UnitData.Level() == 0; });
    return std::ranges::any_of(OrderTableManager::Mediator().ActiveOrders(), wants) && PointOnFirst(offices);
}

bool ExplainHandingOver(Goal goal) {
    if (goal.Storage.empty()) return false;
    RemoveFromStockSearchHelperWindow::Params params;
    params.Description = PointerHelper::LoadLocale("flash:1583154449");
    params.IconFieldParams = {.Sid = goal.Storage.front(), .Count = goal.Count};
    WindowManager::AddUnique<RemoveFromStockSearchHelperWindow>(WindowPriority::OverOtherWindows, std::move(params));
    return true;
}
template <SocialWindow::Tab Tab>
bool OpenFriends(Goal) {
    WindowManagerHelper::OpenFriendWindow(SocialWindow::Params(Tab));
    return true;
}
bool OpenFriendsAtMayor(Goal) {
    WindowManagerHelper::OpenFriendWindow(
        SocialWindow::Params(SocialWindow::Tab::FriendsAll, SocialDataManager::MayorId));
    return true;
}
bool OpenProfile(Goal) {
    if (MainInterfaceService::CheckForValidOnLevel(MainInterfaceElement::FriendButton, true))
        WindowManager::AddQueue<SocialWindow>(WindowPriority::High,
                                              SocialWindow::Params(SocialWindow::Tab::PlayerProfile));
    return true;
}
bool OpenCalendar(Goal) {
    using enum SidePanelService::Sections;
    // It comes on the second day, and hangs in one world only.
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
    constexpr int BuildingLevel = 4;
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

bool SearchByAnnex(const AnnexEventParams& annex, SearchParams goal) {
    if (annex.EventType == EventType::ReadyAnnex) return false;
    const auto addNew = [](std::vector<int>& list, const std::vector<int>& more) {
        for (const int id : more)
            if (!std::ranges::count(list, id)) list.push_back(id);
    };
    addNew(goal.Storage, annex.Targets);
    addNew(goal.Crafting, annex.Crafting);
    goal.EventType = annex.EventType;
    goal.Count = annex.Required;
    return TrySearchWithService(goal);
}
bool SearchForAnnexes(Goal goal) {
    return std::ranges::any_of(goal.Annex, [&](int id) {
        const AnnexDataItem* annex = PointerHelper::LoadData<AnnexDataModel>(id);
        return annex && SearchByAnnex(annex->AnnexEventParams, goal);
    });
}

// ---- which steps belong to which goal

struct Service {
    EventType Event;
    bool (*Steps[6])(Goal);
};

// clang-format off
constexpr Service Services[] = {
    {EventType::AddToStock,                  {SearchMaterialSource}},
    {EventType::RemoveFromStock,             {PointAtFillableOrder, ExplainHandingOver}},
    {EventType::BuyFromShop,                 {ShowInShop}},
    {EventType::ConfirmUnitReplaceFromStock, {ShowStored, ShowInShop}},
    {EventType::CollectResource,             {TapById, TapByKind, TapByYield, OpenItsLand}},
    {EventType::StartCrafting,               {CraftById, CraftByKind, CraftAnywhere}},
    {EventType::ReadyCraft,                  {CraftById, CraftByKind, CraftAnywhere}},
    {EventType::StartUpgrade,                {UpgradeById, UpgradeByKind, ShowStoredBelowLevel, PointAtClosedBelowLevel, ShowInShop, PointAtUpgrade}},
    {EventType::ReadyUpgrade,                {UpgradeById, UpgradeByKind, ShowStoredBelowLevel, PointAtClosedBelowLevel, ShowInShop, PointAtUpgrade}},
    {EventType::ReadyGolden,                 {PointById, PointAtReady, PointByKind<true>, ShowStored, ShowInShop, PointByKind<false>}},
    {EventType::ReadyHut,                    {PointById, PointAtReady, PointByKind<true>, ShowStored, ShowInShop, PointByKind<false>}},
    {EventType::DeliverOrder,                {ShowFacility<UnitClass::OrderHouseUnit, OrderHouseDataModel>}},
    {EventType::StartMissionHouse,           {ShowFacility<UnitClass::MissionHouseUnit, MissionHouseDataModel>}},
    {EventType::FinishMissionHouse,          {ShowScout}},
    {EventType::WishComplete,                {ShowWish}},
    {EventType::LevelUp,                     {SearchForLevel}},
    {EventType::ReadyAnnex,                  {SearchForAnnexes}},
    {EventType::TotalFriendsRefresh,         {OpenFriends<SocialWindow::Tab::FriendsSearch>}},
    {EventType::VisitFriend,                 {OpenFriends<SocialWindow::Tab::FriendsAll>}},
    {EventType::VisitMayor,                  {OpenFriendsAtMayor}},
    {EventType::SelectNickname,              {OpenProfile}},
    {EventType::ChooseAvatar,                {OpenProfile}},
    {EventType::ConfirmUnitReplace,          {PointByKind<true>, ShowStored, ShowInShop}},
    {EventType::PutUnitInStock,              {PointByKind<true>, ShowStored, ShowInShop}},
    {EventType::RemoveUnit,                  {PointByKind<true>, ShowStored, ShowInShop}},
    {EventType::SpeedUpCrafting,             {CraftAnywhere}},
    {EventType::SpeedUpUpgrade,              {PointAtUpgrade, PointByKind<true>, ShowStored, ShowInShop}},
    {EventType::ImmediatelyCompleteUpgrade,  {PointAtUpgrade, PointByKind<true>, ShowStored, ShowInShop}},
    {EventType::SwapMaterialSwapHouse,       {PointByKind<true>, ShowStored, ShowInShop}},
    {EventType::ForceRefreshMaterialSwapHouse, {PointByKind<true>, ShowStored, ShowInShop}},
    {EventType::MinutesInGame,               {ExplainMinutes}},
    {EventType::MarkCalendar,                {OpenCalendar}},
    {EventType::VisitLand,                   {OpenTravelMap}},
    {EventType::UnlockLand,                  {OpenTravelMap}},
};
// clang-format on

}  // namespace
}  // namespace search_steps

bool TrySearchWithService(const SearchParams& goal) {
    for (const auto& [event, steps] : search_steps::Services)
        if (event == goal.EventType) return std::ranges::any_of(steps, [&](auto step) { return step && step(goal); });
    Log::Error("There is no SearchService for event - {}", NameOf(goal.EventType));
    return false;
}
