#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "units/admin_unit_controller.h"
#include "units/unit_activity.h"
#include "units/unit_replace.h"
#include "units/unit_view.h"

class BaseAudioComponent;
class UnitAnimationComponent;
class UnitCultureComponent;
class UnitNotificationComponent;
class UnitParticleSystem;
class UnitStand;
class UnitTimerComponent;
struct UnitKind;

/// The families of units. What each of them has and does stands in `unit_kinds.cpp`.
enum class UnitClass {
    BuildingUnit,
    FieldUnit,
    CityHallUnit,
    LivingUnit,
    GoldenUnit,
    DecorUnit,  // whatever only stands there: also the school and the museum
    StoreHouseUnit,
    SwapHouseUnit,
    BookerHouseUnit,
    MissionHouseUnit,
    OrderHouseUnit,
    PortUnit,
    ZoneUnit,
    BridgeUnit,
    ResourcedUnit,
    InfrastructureUnits,  // road tiles
    Worker,
};

/// The highlight of a unit, by which the player finds it.
class IIlluminationComponent {
public:
    virtual ~IIlluminationComponent() = default;
    /// With `loop` until it is stopped, else for a few seconds.
    virtual void Start(bool loop) = 0;
    virtual void Stop() = 0;
};

/// What hangs over a building, under the tag "NotificationView": a tap on it means the building.
class IUnitNotification {
public:
    virtual ~IUnitNotification() = default;
    virtual Object* UnitBaseGo() const = 0;
};

/// Anything that stands on the city's grid. Its record says what lasts; its parts, of which each family has its own, do
/// the rest. `UnitsCreator` makes units, with a root above each object: it stands on the unit's cell and carries what
/// floats over the unit, too.
class UnitBase : public Component {
public:
    UnitBase();
    ~UnitBase() override;

    ::UnitData UnitData;
    std::unique_ptr<AdminUnitController> UnitAdminData;  // null for road tiles and workers
    std::unique_ptr<IView> UnitView;
    std::unique_ptr<IReplace> ReplaceComponent;  // null for zones
    std::unique_ptr<IIlluminationComponent> IlluminationComponent;
    std::unique_ptr<::UnitParticleSystem> UnitParticleSystem;
    std::unique_ptr<UnitNotificationComponent> NotificationComponent;  // its bubble
    std::unique_ptr<UnitAnimationComponent> AnimationComponent;
    std::unique_ptr<UnitCultureComponent> CultureComponent;
    std::unique_ptr<UnitTimerComponent> TimerComponent;
    std::unique_ptr<BaseAudioComponent> AudioComponent;
    std::unique_ptr<::UnitStand> UnitStand;
    std::unique_ptr<IActivity> CraftingActivity, UpgradeActivity, GuestActivity;
    std::unique_ptr<UnitActionBase> UnitAction;

    const UnitKind& Kind() const { return *_kind; }
    UnitClass Class() const;
    /// The object that stands on its cell: of a zone its own.
    Object& Root() const;

    /// Takes its record, and makes the parts that its family has. Zones get their view from whoever makes them. Throws
    /// when there is nothing known about its kind.
    void Initialize(::UnitData record);
    /// Chooses what it can do and what a tap does, by its level and by who is looking. Its own activities and
    /// tap action may call this: what is replaced is stopped, but lives as long as the unit.
    void InitializeUnitAction();

    bool IsSimpleStage() const { return Is(ActionState::SimpleStage); }
    bool IsUpgrade() const { return Is(ActionState::Upgrade); }
    bool IsReadyUpgrade() const { return Is(ActionState::ReadyUpgrade); }
    bool IsCrafting() const { return Is(ActionState::Crafting); }
    bool IsReadyCraft() const { return Is(ActionState::ReadyCraft); }
    // From the record alone.
    bool IsProcess() const {
        return UnitData.ActionState() == ActionState::Crafting || UnitData.ActionState() == ActionState::Upgrade;
    }
    bool IsReady() const {
        return UnitData.ActionState() == ActionState::ReadyCraft || UnitData.ActionState() == ActionState::ReadyUpgrade;
    }

    /// What it adds to the city's capacities, or with `isNeedDelta` only what its latest upgrade has added.
    int GetCapacityAmount(bool isNeedDelta) const;

    /// Plays the composition that goes with its state.
    void SetAnimation();
    void SetAnimation(const std::string& compositionName);
    /// How it sounds while that window is open.
    void PlayAudioClip(const Watched& window) const;
    /// A tap.
    void MouseUp();
    /// What it gives or costs is shown at its place.
    RewardVisualizationParams RewardParams() const;
    void UpdateSortingOrder(Vec2 positionInGrid);
    void UpdateSortingOrder();
    /// Leaves the world; with `isNeedClearSave` for good.
    void Destroy(bool isNeedClearSave);

    static void Describe(Fields<UnitBase>& f);

private:
    /// A unit that cannot be tapped is in no state.
    bool Is(ActionState state) const { return UnitAction && UnitData.ActionState() == state; }
    /// For templates of kinds that have no raw type.
    void SetClass(const std::string& name);
    void MakeLooks();
    bool IsBuildingSite();
    void SetActivity(std::unique_ptr<IActivity>& activity, ActivityType type);
    /// An upgrade of this type stays the one that it is, through all levels.
    void SetUpgradeActivity(ActivityType type);
    void SetAction(UnitActionType type);

    const UnitKind* _kind = nullptr;
    ActivityType _upgradeType = ActivityType::None;
    std::vector<std::unique_ptr<IActivity>> _formerActivities;
    std::vector<std::unique_ptr<UnitActionBase>> _formerActions;
};
