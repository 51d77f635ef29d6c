/*
 * Turns a unit's record into what its bubble says and decides whether the bubble is seen.
 * `RefreshState` empties the bubble, `ShowState` picks a message from the action state, and the
 * `Show...` methods make the view when needed, fill it and pass on to `SetActivityInner`. There
 * the wish to show meets the outside switch `_externalActivity`, `IsAvailable` and the tutorial's
 * rule. Content and visibility are thus separate: a bubble can be filled while it stays hidden. A
 * visit to a friend takes its own way in, through `StartByGuestState`.
 */
#include "units/bubbles/unit_notification_component.h"

#include <algorithm>
#include <cmath>

#include "activities/order_table_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/motion/motion.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "tutorial/tutorial_manager.h"
#include "units/bubbles/notification_view.h"
#include "units/parts/components_creator.h"
#include "units/parts/units_look.h"
#include "units/unit_kinds.h"

namespace {

bool IsCraftBuilding(const UnitBase& unit) {
    return unit.Class() == UnitClass::BuildingUnit || unit.Class() == UnitClass::FieldUnit;
}
const CraftingDataItem* RecipeInWork(const UnitBase& unit) {
    return PointerHelper::LoadData<CraftingDataModel>(unit.UnitData.FormulaId());
}

/// How many seconds the unit's recipe takes. A building at its top level works a quarter faster.
int ShownCraftDuration(const UnitBase& unit) {
    const CraftingDataItem* recipe = RecipeInWork(unit);
    const int time = recipe ? recipe->CraftingTime : 0;
    // The quarter is rounded to whole seconds before it is taken off, with halves going to the
    // even number in the default rounding mode: 100 gives 75, and 10 gives 10 - 2 = 8. Without a
    // recipe the result is 0.
    return unit.UnitAdminData->IsLimitLevel() ? time - int(std::nearbyint(time / 4.0)) : time;
}

/// The material that the unit gives, which the bubble shows; 0 for none.
int ShownProduct(const UnitBase& unit) {
    const AdminUnitController& data = *unit.UnitAdminData;
    if (IsCraftBuilding(unit)) {
        const CraftingDataItem* recipe = RecipeInWork(unit);
        // A field names its material directly, while the other craft buildings go through
        // `OutViewId`.
        return !recipe ? 0 : unit.Class() == UnitClass::FieldUnit ? recipe->OutMaterialId : recipe->OutViewId();
    }
    if (const auto* house = data.AdminDataByCast<LivingAdminItem>()) return house->Coins;
    if (const auto* booker = data.AdminDataByCast<BookerHouseAdminItem>())
        return booker->Reward.empty() ? 0 : booker->Reward.front().Key;
    if (unit.Class() == UnitClass::GoldenUnit) {
        const auto* level = data.Level<GoldenLevelItem>(0);
        return level && !level->Income.empty() ? level->Income.front().Sid : 0;
    }
    return 0;
}

// A name without a picture is logged, but an empty name is not, as `PreviewName` returns one for
// units that give nothing. The result is null in both cases, and callers pass it on to the bubble.
const Sprite* BubbleIcon(const std::string& name) {
    const Sprite* icon = PointerHelper::LoadSprite(name, AtlasPackingTag::IC);
    if (!icon && !name.empty()) Log::Error("there is no icon {} for a bubble", name);
    return icon;
}

}  // namespace

// A unit without `UnitAction` has no bubble at all. The restrictions below give way to an upgrade:
// a store house at level 3 has a bubble while it is upgraded or its upgrade is ready, and none
// otherwise.
bool UnitNotificationComponent::IsAvailable() const {
    if (!_unit.UnitAction) return false;
    const UnitClass family = _unit.Class();
    const bool isRestricted = (family == UnitClass::DecorUnit && PlayState::IsVisitingFriend()) ||
                              (family == UnitClass::StoreHouseUnit && _unit.UnitData.Level() != 0) ||
                              _unit.ReplaceComponent->OnUndiscoveredTerritory();
    return !isRestricted || _unit.IsUpgrade() || _unit.IsReadyUpgrade();
}

// The two kinds with fixed icons are answered first, so that no product is looked up for them. For
// the rest, a product of 0 or an unknown material gives an empty name.
std::string UnitNotificationComponent::PreviewName() const {
    if (_unit.Kind().Bubble == UnitBubble::MissionHouse) return "QX_Scout_Reward";
    if (_unit.Kind().Bubble == UnitBubble::Port) return "PortBuildingIcon";
    const int product = ShownProduct(_unit);
    const MaterialDataItem* material = product ? AdminDataHelper::GetMaterialData(product) : nullptr;
    return material ? material->Preview : std::string();
}

// ---- what the bubble says

void UnitNotificationComponent::RefreshState() {
    const UnitBubble kind = _unit.Kind().Bubble;
    // The post office keeps its bubble from visitors in every state, the port only when its craft
    // is ready.
    const bool isPrivate = kind == UnitBubble::OrderHouse || (kind == UnitBubble::Port && _unit.IsReadyCraft());
    if (!IsAvailable() || (isPrivate && PlayState::IsVisitingFriend())) return SetActivityInner(false);
    // Must come before `ShowState`, since some of its branches set no new content, and the bubble
    // would go on showing the old message.
    if (_view) _view->Reset();
    ShowState();
    RefreshPosition();
}

void UnitNotificationComponent::ShowState() {
    const UnitData& record = _unit.UnitData;
    const bool isOrderHouse = _unit.Kind().Bubble == UnitBubble::OrderHouse;
    switch (record.ActionState()) {
        case ActionState::SimpleStage:
            // At level 0 the post office is still a building site and goes through `ShowIdle` like
            // other units.
            return isOrderHouse && record.Level() > 0 ? ShowOrders() : ShowIdle();
        case ActionState::Upgrade: {
            if (isOrderHouse || !UnitsLook::ShowsProcesses()) return SetActivityInner(false);
            // The duration belongs to the level being built, hence the offset of 1; when there is
            // no such level it is 0.
            const UnitLevelItem* next = _unit.UnitAdminData->Level(1);
            const int duration = next ? next->UpgradeTime : 0;
            Log::Info("Init process time {}", duration);
            return ShowProcess(record.UpgradeTime(), duration, "helmet");
        }
        case ActionState::ReadyUpgrade:
            return ShowReady("Icon_lvl_up");
        case ActionState::Crafting:
            if (!IsCraftBuilding(_unit) || !UnitsLook::ShowsProcesses()) return SetActivityInner(false);
            return ShowProcess(record.CraftingTime(), ShownCraftDuration(_unit), PreviewName());
        case ActionState::ReadyCraft:
            // The post office gets no message here, so its bubble stays empty after the reset in
            // `RefreshState`.
            if (!isOrderHouse) ShowReady(PreviewName());
    }
}

// A building site or an idle craft building gets a message, and other units get none. For those no
// view is made, but one that exists already stays active with nothing in it.
void UnitNotificationComponent::ShowIdle() {
    const bool isSite = _unit.UnitData.Level() == 0;
    if ((isSite || IsCraftBuilding(_unit)) && MakeView()) _view->SetSimpleState(isSite);
    SetActivityInner(true);
}

void UnitNotificationComponent::ShowOrders() {
    // Leaves before `SetActivityInner`, so the bubble's visibility stays as it was when there are
    // no orders to ask about.
    if (!OrderTableManager::Exists() || !MakeView()) return;
    const OrdersTableMediator& table = OrderTableManager::Mediator();
    const auto orders = std::ranges::count_if(table.ActiveOrders(), OrdersTableMediator::CanBeFilled);
    _view->SetSimpleState(int(orders), table.IsCanGetReward());
    SetActivityInner(true);
}

void UnitNotificationComponent::ShowProcess(std::int64_t endTime, int duration, const std::string& icon) {
    // The view has to be made before `SetActivityInner`, which does nothing without one.
    if (MakeView()) _view->SetProcessState({endTime, duration, BubbleIcon(icon)});
    SetActivityInner(true);
}

void UnitNotificationComponent::ShowReady(const std::string& icon, bool isNeedBack) {
    if (MakeView()) _view->SetBaseState({BubbleIcon(icon), isNeedBack});
    SetActivityInner(true);
}

void UnitNotificationComponent::StartByGuestState() {
    CompleteByGuestState();
    // The answer replaces the outside switch, so a later `RefreshState` cannot bring up a bubble
    // where the visitor has nothing to do. It holds until the next `SetActivity` or guest start.
    _externalActivity = _unit.GuestActivity && _unit.GuestActivity->IsValid();
    _externalActivity ? ShowReady("handshake", true) : SetActivityInner(false);
    RefreshPosition();
}
void UnitNotificationComponent::CompleteByGuestState() {
    if (_view) _view->Reset();
}

// ---- whether the bubble is seen

void UnitNotificationComponent::SetActivity(bool isActive) {
    // Kept even when there is no view yet, so that a bubble made later obeys it too.
    _externalActivity = isActive;
    SetActivityInner(isActive);
}

void UnitNotificationComponent::SetActivityInner(bool isActive) {
    constexpr float Seconds = 0.2f;
    const bool isShown = isActive && _externalActivity && IsAvailable() && !DontShowNotificationInTutorial();
    // The order of the two tests matters: without a view `_isShown` stays untouched, so the first
    // call after the view is made still counts as a change. Repeated calls with the same result do
    // not restart the motion.
    if (!_view || std::exchange(_isShown, isShown) == isShown) return;
    Object& bubble = _view->GetObject();
    // A bubble that appears must be active before it grows, while one that disappears stays active
    // until it has shrunk to 0.
    if (isShown) bubble.SetActive(true);
    // Ends a motion still under way, so that growing and shrinking do not work on the same scale
    // at once.
    _sequence.Kill();
    _sequence = Motion::Play(ScaleTo(&bubble, isShown ? 1.0f : 0.0f, Seconds));
    if (!isShown) _sequence.OnComplete([&bubble] { bubble.SetActive(false); }).EndWith(bubble);
}

/// True when the tutorial hides the bubble: one that no step of the tutorial asks for would lead the player astray.
bool UnitNotificationComponent::DontShowNotificationInTutorial() const {
    if (!PlayState::IsTutorialActive() || TutorialManager::StateIndex() == ITutorialTimeline::EndState) return false;
    // Idle units of all kinds are silenced, but of the units with something ready only
    // `LivingUnit` is: a field that is ready keeps its bubble.
    return _unit.IsSimpleStage() || (_unit.IsReadyCraft() && _unit.Class() == UnitClass::LivingUnit);
}

// ---- where the bubble stands

NotificationView* UnitNotificationComponent::MakeView() {
    // Later calls return the same view. If making it failed, `_view` is still null and the next
    // call tries again.
    if (_view) return _view.Get();
    _view = ComponentsCreator::AddNotificationView(_unit);
    if (_view) _view->InitialInitialize(_unit.GetObject());
    // Comes after `_view` is set, because `RefreshPosition` returns at once without it.
    RefreshPosition();
    return _view.Get();
}
Object* UnitNotificationComponent::View() {
    return MakeView() ? &_view->GetObject() : nullptr;
}

void UnitNotificationComponent::RefreshPosition() {
    if (!_view) return;
    const Int2 size = _unit.ReplaceComponent->UnitSize();
    // A unit of 3 by 4 still counts as small, one of 4 by 4 does not. On undiscovered territory
    // the bubble keeps its full size.
    _view->CheckScale(size.x + size.y <= 7 && !_unit.ReplaceComponent->OnUndiscoveredTerritory());
    _view->GetObject().SetWorldPosition(_unit.UnitView->PointerPosition());
    _view->SetSortingOrder(_unit.UnitView->SortingOrder());
}

Vec2 UnitNotificationComponent::Position() const {
    // Without a view this gives the point at which `RefreshPosition` would place one, so callers
    // get a usable answer before the bubble exists.
    return _view ? _view->GetObject().WorldPosition() : _unit.UnitView->PointerPosition();
}
Vec2 UnitNotificationComponent::LocalPosition() const {
    return Position() - _unit.Root().WorldPosition();
}
