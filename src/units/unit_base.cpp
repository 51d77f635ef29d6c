/*
 * Builds a unit from its record and decides what it does. `Initialize` finds the row of the unit's
 * family in the table of kinds and makes the parts that this row asks for. `InitializeUnitAction`
 * then picks the activities and the tap action from the same row, the unit's level and whether the
 * player is visiting a friend. The record is the state they share: animation and sound are chosen
 * from its action state. `Initialize` has to come first, since the choice of activities uses
 * `_kind` without a check.
 */
#include "units/unit_base.h"

#include <utility>

#include "economy/audio/audio_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "gamedata/units/facility_kinds.h"
#include "interaction/highlight/illumination_component.h"
#include "interaction/highlight/unit_particle_system.h"
#include "interaction/rearranging.h"
#include "roads/tiles/road_replace.h"
#include "units/actions/unit_action_base.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/animation/unit_animation_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/parts/audio_components.h"
#include "units/parts/stand/unit_stand.h"
#include "units/parts/unit_timer_component.h"
#include "units/unit_kinds.h"
#include "units/units_manager.h"
#include "units/views/prefab_view.h"
#include "units/views/sprite_renderer_view.h"

// Defined here and not in the header, which only declares the types of several parts: destroying a
// `unique_ptr` needs the full type.
UnitBase::UnitBase() = default;
UnitBase::~UnitBase() = default;

void UnitBase::Describe(Fields<UnitBase>& f) {
    f.Base<Component>();
    f("class", &UnitBase::SetClass);
}
// An unknown name leaves `_kind` null, so that `Initialize` still tries to find the family by the
// record's sid.
void UnitBase::SetClass(const std::string& name) {
    _kind = UnitKind::ByName(name);
    if (!_kind) Log::Error("there is no class of units called {}", name);
}

UnitClass UnitBase::Class() const {
    return _kind->Class;
}
// A unit other than a zone must already hang under its root object, because the parent is used
// unchecked.
Object& UnitBase::Root() const {
    Object& own = GetObject();
    return _kind->Look == UnitLook::Territory ? own : *own.Parent();
}

// ---- the unit's parts

namespace {

std::unique_ptr<IReplace> MakeReplace(UnitBase& unit) {
    if (unit.Kind().Look == UnitLook::Territory) return nullptr;
    if (unit.Kind().Look == UnitLook::Road) return std::make_unique<RoadReplace>(unit);
    return std::make_unique<CommonReplaceComponent>(unit);
}

std::unique_ptr<IView> MakeView(UnitBase& unit) {
    switch (unit.Kind().Look) {
        case UnitLook::Sprite:
            return std::make_unique<SpriteRendererView>(unit);
        case UnitLook::Animator:
            return std::make_unique<SpriteRendererView>(unit, ViewPalette::Worker);
        case UnitLook::Bridge:
            return std::make_unique<SpriteRendererView>(unit, ViewPalette::Bridge);
        case UnitLook::Road:
            return std::make_unique<RoadView>(unit);
        case UnitLook::Prefab:
            return std::make_unique<PrefabView>(unit);
        case UnitLook::Territory:
            return nullptr;
    }
    return nullptr;
}

}  // namespace

// A family named by the template wins over the one found by sid. The record is stored before
// anything else, since the lookup and the parts made below work from it.
void UnitBase::Initialize(::UnitData record) {
    UnitData = std::move(record);
    if (!_kind) _kind = UnitKind::OfSid(UnitData.SId());
    if (!_kind) throw std::invalid_argument(fmt::format("{} is no kind of unit", UnitData.SId()));
    if (_kind->AdminData)
        UnitAdminData = std::make_unique<AdminUnitController>(UnitData, _kind->AdminData(UnitData.SId()));
    ReplaceComponent = MakeReplace(*this);
    UnitView = MakeView(*this);
    if (_kind->Has(UnitKind::Outline))
        IlluminationComponent = std::make_unique<OutlineIlluminationComponent>(GetObject());
    if (_kind->Has(UnitKind::Particles)) UnitParticleSystem = std::make_unique<::UnitParticleSystem>(*this);
    MakeLooks();
    // Such a family has no levels to build, so the level is set to 1 whatever the record said.
    if (_kind->Start == UnitStart::Level1) UnitData.SetLevel(1);
}

/// Makes the parts that show what the unit does, such as its bubble. They cost little: each makes its objects when
/// first needed.
void UnitBase::MakeLooks() {
    if (_kind->Bubble != UnitBubble::None) NotificationComponent = std::make_unique<UnitNotificationComponent>(*this);
    if (_kind->Has(UnitKind::Animation)) AnimationComponent = std::make_unique<UnitAnimationComponent>(*this);
    if (_kind->Has(UnitKind::Culture)) CultureComponent = std::make_unique<UnitCultureComponent>(*this);
    if (_kind->Has(UnitKind::Timer) && !PlayState::IsVisitingFriend())
        TimerComponent = std::make_unique<UnitTimerComponent>(*this);
    if (_kind->Has(UnitKind::Audio)) AudioComponent = std::make_unique<TerritoryAudioComponent>(*this);
    if (_kind->Has(UnitKind::CellStand) || _kind->Has(UnitKind::CircleStand))
        UnitStand = std::make_unique<::UnitStand>(*this);
}

// The upgrade state asks for the level one above the present one: a site at level 0 shows the
// upgrade animation of level 1, and a unit at level 2 that of level 3. Without data for that level
// the animation stops.
void UnitBase::SetAnimation() {
    if (!AnimationComponent) return;
    // A scout camp has no levels, so its animation never changes.
    if (const auto* camp = UnitAdminData->AdminDataByCast<MissionHouseAdminItem>())
        return SetAnimation(camp->Animation.Infinity);
    const ActionState state = UnitData.ActionState();
    // A working field shows its crop instead of an animation.
    if (CultureComponent && (state == ActionState::Crafting || state == ActionState::ReadyCraft)) return;
    const UnitLevelItem* level = UnitAdminData->Level(state == ActionState::Upgrade ? 1 : 0);
    if (!level) return AnimationComponent->Stop();
    const UnitAnimation& names = level->Animation;
    // Both ready states fall through to `Infinity`, as does the simple stage.
    SetAnimation(state == ActionState::Upgrade    ? names.Upgrade
                 : state == ActionState::Crafting ? names.Craft
                                                  : names.Infinity);
}
void UnitBase::SetAnimation(const std::string& compositionName) {
    if (AnimationComponent) AnimationComponent->Play(compositionName);
}

// ---- what the unit does

/// True when the unit is still to be built. A unit that takes no time to build is built at once.
bool UnitBase::IsBuildingSite() {
    // Asking can change the record: a first level with an upgrade time of 0 raises the unit to
    // level 1 here. If there is no data for the first level, the unit counts as a site.
    if (_kind->Start != UnitStart::Site || UnitData.Level() != 0) return false;
    const UnitLevelItem* first = UnitAdminData->Level(1);
    if (!first || first->UpgradeTime > 0) return true;
    UnitData.SetLevel(1);
    return false;
}

void UnitBase::SetActivity(std::unique_ptr<IActivity>& activity, ActivityType type) {
    // The caller may be a method of the very activity that is being replaced, so the old one is
    // moved to the list, not destroyed, and stopped there before its successor is made.
    if (activity) _formerActivities.emplace_back(std::move(activity))->Stop();
    activity = MakeActivity(type, *this);
}
void UnitBase::SetUpgradeActivity(ActivityType type) {
    // `exchange` stores the new type and yields the old one. Going from level 1 to 2 asks for the
    // same type again and changes nothing, while a finished site swaps `FoundationUpgradeActivity`
    // for its family's own.
    if (std::exchange(_upgradeType, type) != type) SetActivity(UpgradeActivity, type);
}
void UnitBase::SetAction(UnitActionType type) {
    if (UnitAction) _formerActions.push_back(std::move(UnitAction));
    UnitAction = MakeUnitAction(type, *this);
}

void UnitBase::InitializeUnitAction() {
    // Visits are handled before `IsBuildingSite`, which could otherwise write a level into the
    // friend's record.
    if (PlayState::IsVisitingFriend()) {
        if (_kind->Guest == GuestRule::Helped) SetActivity(GuestActivity, ActivityType::GuestActivity);
        if (_kind->Guest != GuestRule::Unmoved) SetAction(UnitActionType::GuestUnitAction);
        return;
    }
    if (IsBuildingSite()) {
        SetUpgradeActivity(ActivityType::FoundationUpgradeActivity);
        SetAction(UnitActionType::FoundationUnitAction);
        return;
    }
    const auto* booker = UnitAdminData ? UnitAdminData->AdminDataByCast<BookerHouseAdminItem>() : nullptr;
    // A booker's house that has given all its rewards becomes a mere decoration. If
    // `NumberOfReward` is 5, a capacity of 4 keeps it working and 5 ends it; `HappinessOfBooker`
    // begins to count at the same number.
    if (booker && UnitData.Capacity() >= booker->NumberOfReward) {
        SetActivity(CraftingActivity, ActivityType::None);
        SetAction(UnitActionType::DecorUnitAction);
        return;
    }
    // Unlike the upgrade activity, the crafting activity is stopped and made anew at each call,
    // even when its type stays the same.
    SetActivity(CraftingActivity, _kind->Crafting);
    SetUpgradeActivity(_kind->Upgrade);
    SetAction(_kind->Action);
}

int UnitBase::GetCapacityAmount(bool isNeedDelta) const {
    return _kind && _kind->CapacityAmount ? _kind->CapacityAmount(*this, isNeedDelta) : 0;
}

void UnitBase::PlayAudioClip(const Watched& window) const {
    std::string_view effect, loop;
    // An upgrade has only the building noise and no effect. A foundation that is not being
    // upgraded leaves both names unset.
    if (UnitData.ActionState() == ActionState::Upgrade) {
        loop = "ConstructionLoop";
    } else if (UnitAdminData && !UnitAdminData->IsFoundation()) {
        effect = UnitAdminData->AdminData.AudioFx;
        loop = UnitAdminData->AdminData.AudioLoop;
    }
    // Stopping has to come before playing, or it would cut off the effect just begun.
    AudioManager::SfxPlayer.Stop(effect);
    AudioManager::SfxPlayer.Play(effect);
    AudioManager::WindowOpenWithMainThemeFaded(window, 0.2f, loop);
}

void UnitBase::MouseUp() {
    // Bridges, road tiles and workers have no tap action, and taps do nothing while the city is
    // being rearranged.
    if (UnitAction && !Rearranging::IsOn()) UnitAction->Click();
}
RewardVisualizationParams UnitBase::RewardParams() const {
    // Needs a view, so a zone must have been given its own before this is called.
    return {.WorldPosition = UnitView->PointerPosition(), .Id = UnitData.Id()};
}
void UnitBase::UpdateSortingOrder(Vec2 positionInGrid) {
    if (UnitView) UnitView->RefreshSortingOrder(positionInGrid);
}
void UnitBase::UpdateSortingOrder() {
    UpdateSortingOrder(Vec2(UnitData.Position()));
}
void UnitBase::Destroy(bool isNeedClearSave) {
    UnitsManager::DestroyUnit(*this, isNeedClearSave);
}
