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

/// The families of units, such as dwellings and zones. The table in `unit_kinds.cpp` says what each has and does.
enum class UnitClass {
    BuildingUnit,
    FieldUnit,
    CityHallUnit,
    LivingUnit,
    GoldenUnit,
    DecorUnit,  // buildings that do no work: also the school and the museum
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

/// Highlights a unit, so that the player finds it.
class IIlluminationComponent {
public:
    virtual ~IIlluminationComponent() = default;
    /// Shows the highlight: with `loop` until `Stop` is called, else for a few seconds.
    virtual void Start(bool loop) = 0;
    virtual void Stop() = 0;
};

/// Anything that hangs over a building, on an object with the tag "NotificationView": a tap on it counts as a tap on
/// the building.
class IUnitNotification {
public:
    virtual ~IUnitNotification() = default;
    virtual Object* UnitBaseGo() const = 0;
};

/// Anything that stands on the city's grid: a building, a tree, a road tile. Its record holds what is saved; its parts,
/// which differ from family to family, do the rest. `UnitsCreator` gives each unit a root object, which stands on the
/// unit's cell and also carries what floats over the unit.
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
    std::unique_ptr<UnitNotificationComponent> NotificationComponent;  // the bubble over the unit
    std::unique_ptr<UnitAnimationComponent> AnimationComponent;
    std::unique_ptr<UnitCultureComponent> CultureComponent;
    std::unique_ptr<UnitTimerComponent> TimerComponent;
    std::unique_ptr<BaseAudioComponent> AudioComponent;
    std::unique_ptr<::UnitStand> UnitStand;
    std::unique_ptr<IActivity> CraftingActivity, UpgradeActivity, GuestActivity;
    std::unique_ptr<UnitActionBase> UnitAction;

    const UnitKind& Kind() const { return *_kind; }
    UnitClass Class() const;
    /// The object on the unit's cell: the parent of the unit's own object, or for a zone of land the zone's own object.
    Object& Root() const;

    /// Takes the unit's record, and makes its family's parts. A zone of land gets its view from the code that creates
    /// it. Throws when the game has no data about the unit's kind.
    void Initialize(::UnitData record);
    /// Chooses what the unit and a tap on it can do, by its level and by whether a visitor is looking. The unit's own
    /// activities and tap action may call this: those replaced are stopped, but live as long as the unit.
    void InitializeUnitAction();

    bool IsSimpleStage() const { return Is(ActionState::SimpleStage); }
    bool IsUpgrade() const { return Is(ActionState::Upgrade); }
    bool IsReadyUpgrade() const { return Is(ActionState::ReadyUpgrade); }
    bool IsCrafting() const { return Is(ActionState::Crafting); }
    bool IsReadyCraft() const { return Is(ActionState::ReadyCraft); }
    // `IsProcess` and `IsReady` ask the record, which alone holds the state of a unit without a tap action (a bridge).
    bool IsProcess() const {
        return UnitData.ActionState() == ActionState::Crafting || UnitData.ActionState() == ActionState::Upgrade;
    }
    bool IsReady() const {
        return UnitData.ActionState() == ActionState::ReadyCraft || UnitData.ActionState() == ActionState::ReadyUpgrade;
    }

    /// What the unit adds to the city's room, happiness or workers; with `isNeedDelta` only what its last upgrade
    /// added.
    int GetCapacityAmount(bool isNeedDelta) const;

    /// Plays the composition of animations that goes with the unit's state.
    void SetAnimation();
    void SetAnimation(const std::string& compositionName);
    /// Plays the unit's sounds: an effect once, and a loop for as long as `window` is open.
    void PlayAudioClip(const Watched& window) const;
    void MouseUp();
    /// Where the interface shows what the unit gives or costs: over the unit.
    RewardVisualizationParams RewardParams() const;
    void UpdateSortingOrder(Vec2 positionInGrid);
    void UpdateSortingOrder();
    /// Takes the unit off the map; with `isNeedClearSave` also out of the save.
    void Destroy(bool isNeedClearSave);

    static void Describe(Fields<UnitBase>& f);

private:
    /// True when the unit is in this state. A unit that cannot be tapped is in none.
    bool Is(ActionState state) const { return UnitAction && UnitData.ActionState() == state; }
    /// Sets the unit's family by name, for templates of units whose design data does not tell the family.
    void SetClass(const std::string& name);
    void MakeLooks();
    bool IsBuildingSite();
    void SetActivity(std::unique_ptr<IActivity>& activity, ActivityType type);
    /// Gives the unit an upgrade activity of this type. One that it has already is kept through all levels.
    void SetUpgradeActivity(ActivityType type);
    void SetAction(UnitActionType type);

    const UnitKind* _kind = nullptr;
    ActivityType _upgradeType = ActivityType::None;
    std::vector<std::unique_ptr<IActivity>> _formerActivities;
    std::vector<std::unique_ptr<UnitActionBase>> _formerActions;
};
