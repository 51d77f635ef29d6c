#include "ui/build/shop/shop_service.h"

#include <algorithm>

#include "economy/account/main_interface_service.h"
#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/raw_type_constants.h"
#include "foundation/lookups/texts.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "placement/pick_up_manager.h"
#include "roads/building/road_builder.h"
#include "server/time/unix_time.h"
#include "shop/lock_check_service.h"
#include "tutorial/tutorial_manager.h"
#include "ui/build/placement/transform_mode_window.h"
#include "ui/build/shop/shop_window.h"
#include "ui/facilities/houses/building_promise.h"
#include "ui/framework/fields/income_service.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/unit_kinds.h"
#include "units/units_creator.h"
#include "units/units_manager.h"

namespace {
/// Sorts the cards. Items of which the player already has as many as allowed come last.
void SortCards(std::vector<ShopItem::Params>& cards) {
    std::ranges::stable_sort(cards, {}, [](const ShopItem::Params& card) {
        const int order =
            ShopManager::OpenedUpdate() ? card.Order : ShopManager::GetOrderForUpdate(card.MarketId, card.Order);
        return std::pair(card.IsInstanceReachedLimit, order);
    });
}

/// The price of a building, including the first level if that takes no time to build.
ShopManager::Cost WholePrice(const UnitInstance& instance, const UnitBase& building) {
    ShopManager::Cost cost;
    for (const auto& [sid, amount] : instance.Cost) cost[sid] += amount;
    const UnitLevelItem* first = building.UnitAdminData ? building.UnitAdminData->Level(1) : nullptr;
    if (first && first->UpgradeTime < 1)
        for (const auto& [sid, amount] : instance.LevelCost) cost[sid] += amount;
    return cost;
}

/// What a building costs besides the first material of its price. Workers are left out, since they come back.
std::vector<ScriptableIntInt> FurtherCostOf(const UnitInstance& instance) {
    std::vector<ScriptableIntInt> costs(instance.Cost.begin() + 1, instance.Cost.end());
    std::ranges::copy_if(instance.LevelCost, std::back_inserter(costs),
                         [](const ScriptableIntInt& cost) { return cost.Key != StockManager::Workers; });
    return costs;
}

/// How long the first level takes to build, as a text; empty when that takes no time.
std::string BuildingTimeOf(int sid) {
    const UnitAdminItem* building = UnitKind::AdminDataOf(sid);
    const int seconds = building && building->LevelsCount() > 0 ? building->Level(0).UpgradeTime : 0;
    if (seconds == 0) return {};
    return Replace(PointerHelper::LoadLocale("shop:buildingTime"), "%s", UnixTime::SecondsToShortDate(seconds));
}

/// True when a later building of this kind will cost more than the one that the player buys now.
bool GetsDearer(const ShopUnitDataItem& item, const UnitInstance& bought) {
    const int currency = bought.Cost.front().Key;
    return CheckService::Sum(item.UnitInstance.back().Cost, currency) > CheckService::Sum(bought.Cost, currency);
}

std::string ContentsText(const ShopUnitDataItem& pack) {
    std::string text;
    for (const BuildProfit& part : pack.Profit)
        text +=
            fmt::format("{}+{} <sprite={}>", text.empty() ? "" : "  ", part.Count, IconHelper::GetSpriteName(part.Sid));
    return text;
}

/// True when the player has buildings of this kind, but all of them on land that is not opened yet.
bool StandsOnClosedLand(int sid) {
    return UnitsManager::GetMany.ByZoneState(sid, true).empty() && !UnitsManager::GetMany.BySid(sid).empty() &&
           UnitsManager::GetCount(sid, false) == int(UnitsManager::GetMany.BySid(sid).size());
}

/// The key of the text that tells why the player's buildings of this kind are of no use yet; empty when all are built.
const char* WhyUnusable(int sid) {
    if (StandsOnClosedLand(sid)) return "shop:closedLand";
    return UnitsManager::GetCount(sid, true) < UnitsManager::GetCount(sid, false) ? "shop:unfinished" : "";
}

const UnitInstance* NextInstanceOf(int sid) {
    const ShopUnitDataItem* item = ShopManager::FindItem(sid);
    return item ? ShopManager::GetShopUnitDataInstance(*item, false) : nullptr;
}
}  // namespace

// ---- the cards of a tab

const ShopManager::Items* ShopServiceV2::ItemsToShow(ShopTab tab) {
    if (!ShopManager::OrderedByTabsShopUnitData().contains(tab)) return nullptr;
    const auto& updates = ShopManager::OrderedByUpdatesShopUnitData();
    if (tab == ShopTab::UpdateContent && updates.contains(*ShopManager::OpenedUpdate()))
        return &updates.at(*ShopManager::OpenedUpdate());
    return &ShopManager::ItemsOf(tab);
}

std::optional<ShopServiceV2::ShopContentViewerPanelData> ShopServiceV2::GetDataForTabInit() {
    _itemDatas.Clear();
    const int searched = ShopManager::SidOfSearchedUnit();
    ShopManager::SetSidOfSearchedUnit(ShopManager::NoSid);

    ShopTab tab = ShopManager::CurrentShopTab();
    if (tab == ShopTab::UpdateContent && !ShopManager::OpenedUpdate()) tab = ShopTab::Living;
    const ShopManager::Items* items = ItemsToShow(tab);
    if (!items) return std::nullopt;
    ShopContentViewerPanelData data{.ShopTab = tab, .IsZeroAnchored = searched == ShopManager::NoSid};
    if (tab == ShopTab::Update) return data;

    _questTargetUnit = QuestMarkerService::GetUnitsInShop();
    std::vector<ShopItem::Params> cards;
    for (const ShopUnitDataItem& item : *items)
        if (auto card = GetShopItemData(item, tab == ShopTab::Administration, searched))
            cards.push_back(std::move(*card));
    SortCards(cards);
    for (ShopItem::Params& card : cards) {
        const int sid = card.Sid;
        if (sid == searched) data.SearchedIndex = int(_itemDatas.Size());
        _itemDatas[sid] = std::move(card);
    }
    return data;
}

std::optional<ShopItem::Params> ShopServiceV2::GetShopItemData(const ShopUnitDataItem& item, bool isAdmin,
                                                               int searchedSid) const {
    const UnitInstance* next = ShopManager::GetShopUnitDataInstance(item, false);
    if (!next || next->Cost.empty()) {
        Log::Warning("shop: {} has no price and is not listed", item.Sid);
        return std::nullopt;
    }
    const UnitInstance& instance = *next;
    LockCheckService locks(item, &instance);
    locks.Calculate();

    ShopItem::Params card;
    card.Sid = item.Sid;
    card.Order = item.DefaultOrder;
    card.MarketId = item.MarketId;
    card.ViewType = GetViewType(locks.IsLocked(), item.BackView);
    card.CurrentInstanceState = locks.InstanceCountText;
    card.Preview = IconHelper::GetSpriteName(item.Sid);
    card.Title = PointerHelper::LoadTitle(item.Sid);
    if (item.MarketId == ShopUnitSection::Pack) card.Contents = ContentsText(item);
    card.PassingCost = instance.Passing;
    card.LockDescriptionText = locks.LockDescription;
    card.LockOnlyRequiresHappiness = locks.LockOnlyRequiresHappiness;
    card.ActualCost = instance.Cost.front();
    card.FurtherCost = FurtherCostOf(instance);
    card.IsLocked = locks.IsLocked();
    card.IsQuestTarget = std::ranges::count(_questTargetUnit, item.Sid) > 0;
    card.IsAbandoned = item.isAbandoned;
    card.IsInstanceReachedLimit = locks.IsLockedByInstanceLimit;
    card.UnusableKey = WhyUnusable(item.Sid);
    card.IsNeedAdmin = isAdmin;
    card.IsTutorialTweenAnimatedLoop = TutorialManager::IsTutorialActive() && item.Sid == searchedSid;
    card.IsVisibilityInteraction = !TutorialManager::IsTutorialActive() || item.Sid == searchedSid;

    card.UnlockButtonAction = [backView = item.BackView, passing = instance.Passing](ShopItem::Params params) {
        return TryUnlockBuilding(std::move(params), backView, passing);
    };
    card.BuyButtonAction = [item, instance] { Buy(item, instance); };
    card.ShowMoreInfoPanelAction = [this, info = GetMoreInfoPanelParams(item, instance, locks, card.ViewType)](
                                       RectTransform& area) { _showMoreInfo(info, area); };
    card.HideMoreInfoPanelAction = _hideMoreInfo;
    card.BuyUnlockDoubleClickCheckAvailability = [this, instance] { return CheckBucks(IsAvailablePassing(instance)); };
    card.DollarsDoubleClickCheckAvailability = [this, cost = instance.Cost] {
        return CheckBucks(IsAvailablePurchasingForDollars(cost));
    };
    return card;
}

ShopViewType ShopServiceV2::GetViewType(bool isLocked, BackViewType backView) {
    if (backView == BackViewType::Donate) return ShopViewType::Brown;
    if (backView == BackViewType::Promotional) return ShopViewType::Purple;
    return isLocked ? ShopViewType::Blue : ShopViewType::LightBlue;
}

std::optional<ShopInfoPanelV2::Params> ShopServiceV2::GetMoreInfoPanelParams(const ShopUnitDataItem& item,
                                                                             const UnitInstance& instance,
                                                                             const LockCheckService& locks,
                                                                             ShopViewType viewType) {
    if (item.MarketId == ShopUnitSection::Pack || item.MarketId == ShopUnitSection::Road) return std::nullopt;
    ShopInfoPanelV2::Params info;
    info.Sid = item.Sid;
    info.Title = PointerHelper::LoadTitle(item.Sid);
    info.ViewType = viewType;
    info.Promise = PromiseOf(item.Sid);
    info.BuildingTime = BuildingTimeOf(item.Sid);
    info.GetsDearer = GetsDearer(item, instance);
    if (!item.Profit.empty() && info.Promise.empty())
        info.IncomePanelParams = IncomeService(item.Profit).GetParams(true);
    if (!instance.LevelCost.empty() && !locks.IsLocked()) {
        info.CostParams.emplace();
        for (const auto& [sid, amount] : instance.LevelCost) info.CostParams->Items.push_back({sid, amount});
    }
    if (locks.IconFieldParams || locks.InfrastructureRequirementsParams)
        info.LockedParams = {locks.IconFieldParams, locks.InfrastructureRequirementsParams};
    if (locks.InfrastructureRequirementsParams) {
        auto& search = info.LockedParams->InfrastructureRequirementsParams->Search;
        search = [find = search] {
            find();
            ShopWindow::Close();
        };
    }
    return info;
}

ShopInfoPanelV2::ParamsByDefault ShopServiceV2::GetMoreInfoPanelParamsByDefault() {
    ShopInfoPanelV2::ParamsByDefault params;
    params.CostParams.Title = PointerHelper::LoadLocale("flash:1536849155");
    params.LockedParams.LockedByLevelParams.Title = PointerHelper::LoadLocale("flash:1537456018");
    return params;
}

QuestMarkerService::Params ShopServiceV2::GetQuestMarkerParams(int sid) {
    return {.Sid = sid, .EventTypes = {EventType::BuyFromShop}};
}

// ---- bucks

bool ShopServiceV2::IsAvailablePurchasingForDollars(const std::vector<ScriptableIntInt>& cost) {
    return ShopManager::CurrentShopTab() == ShopTab::Administration ||
           StockManager::Data().Count(StockManager::Bucks) >= CheckService::Sum(cost, StockManager::Bucks);
}

bool ShopServiceV2::IsAvailablePassing(const UnitInstance& instance) {
    return StockManager::Check().IsEnough(StockManager::Bucks, instance.Passing);
}

bool ShopServiceV2::CheckBucks(bool areEnough) const {
    if (areEnough) return true;
    _hideMoreInfo();
    WindowManagerHelper::OpenBank(StockManager::Bucks);
    return false;
}

ShopItem::Params ShopServiceV2::TryUnlockBuilding(ShopItem::Params params, BackViewType backView, int passing) {
    if (!StockManager::Transaction().Remove(
            {.Materials = {{StockManager::Bucks, passing}},
             .TransactionContext = {{.EventType = EventType::UnlockShopUnit, .Target = params.Sid}}}))
        return params;
    ShopManager::UnlockBuilding(params.Sid);
    AudioManager::SfxPlayer.Play("ZoneOpenBegin");
    params.IsLocked = false;
    params.ViewType = GetViewType(false, backView);
    return params;
}

// ---- buying

void ShopServiceV2::Buy(const ShopUnitDataItem& item, const UnitInstance& instance) {
    ShopTab tab = ShopManager::CurrentShopTab();
    // The tab of a content update has items from all other tabs, and each is bought as in its own tab.
    if (tab == ShopTab::UpdateContent) tab = ShopManager::MarketToTab(item.MarketId);
    if (tab == ShopTab::Road) return BuyRoad(item.Sid);
    if (tab == ShopTab::Pack) return BuyPack(item, instance);

    const Int2 cell = instance.ShopSpawnPosition;
    BuyDefault(item, instance, cell);
    if (cell.x == 0 || cell.y == 0 || !PickUpManager::IsPlacing()) return;
    CameraControlBase& camera = InteractionSystem::CameraControl();
    camera.ResetAim();  // or the camera would still glide from where it was
    camera.AimMovementImmediate(VectorExtension::toWorldDimension(PickUpManager::RelevantGridPosVector2()));
}

void ShopServiceV2::BuyPack(const ShopUnitDataItem& item, const UnitInstance& instance) {
    std::vector<ScriptableIntInt> contents;
    for (const BuildProfit& part : item.Profit) contents.push_back({part.Sid, part.Count});
    const TransactionContext paying{.EventType = EventType::BuyEnergy, .Target = item.Sid, .AddedMaterials = contents};
    if (!StockManager::Transaction().Remove({.Materials = instance.Cost, .TransactionContext = paying}))
        return AudioManager::SfxPlayer.Play("ErrorFx");
    StockManager::Transaction().Add({.Materials = contents,
                                     .IsUnlimited = true,
                                     .TransactionContext = {{.EventType = EventType::BuyEnergy, .Target = item.Sid}}});
    AudioManager::SfxPlayer.Play("RewardShortFx");
}

void ShopServiceV2::BuyRoad(int sid) {
    ShopWindow::Close();
    if (!MainInterfaceService::CheckForValidOnLevel(MainInterfaceElement::TransformButton, true)) return;
    RoadBuilder::Activate(sid);
    // Opens edit mode, where the player pays for the road or takes it back.
    WindowManager::AddUnique<TransformModeWindow>(WindowPriority::High);
}

void ShopServiceV2::BuyDefault(const ShopUnitDataItem& item, const UnitInstance& instance, Int2 cell) {
    if (RawTypeConstants::isRoad1(item.Sid) || RawTypeConstants::isRoad2(item.Sid))
        return RoadBuilder::SelectRoad(item.Sid);
    UnitBase* building = UnitsCreator::CreateNewUnit(item.Sid, cell);
    if (!building) return Log::Error("UnitsCreator can not create unitBase with sid {}", item.Sid);
    PickUpManager::Instance().PickOnFreeGround(building, UnitCreationType::FromShop);
    ShopManager::SetDataForBuildingOnAMapAvailableForPurchasing(item.Sid, WholePrice(instance, *building),
                                                                item.MaxCountOnMap);
    ShopWindow::Close();
}

void ShopServiceV2::BuyDefault(int sid, Int2 cell) {
    const auto buy = [sid, cell] {
        const UnitInstance* instance = NextInstanceOf(sid);
        if (!instance) return Log::Error("shop: {} is not for sale", sid);
        BuyDefault(*ShopManager::FindItem(sid), *instance, cell);
    };
    PointerElement* hand = UISystem::PointerElement();
    if (hand && hand->ActiveSelf())
        hand->Hide(buy);
    else
        buy();
}

Int2 ShopServiceV2::GetDefaultUnitSpawnPosition(int sid) {
    const UnitInstance* instance = NextInstanceOf(sid);
    return instance ? Int2(instance->ShopSpawnPosition) : Int2(0);
}

Int2 ShopServiceV2::BuyDefaultPresetPosition(int sid) {
    const Int2 cell = GetDefaultUnitSpawnPosition(sid);
    BuyDefault(sid, cell);
    return cell;
}
