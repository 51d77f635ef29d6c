#pragma once
#include <fmt/format.h>

#include <limits>

#include "gamedata/common/points.h"
#include "gamedata/common/probability_element.h"
#include "gamedata/units/unit_kind_model.h"

// ---- port

/// How a vehicle of the port looks. Saves know these names.
enum class DeliveryUnitColor {
    TrainBlue,
    TrainGreen,
    TrainRed,
    TrainViolet,
    TrainYellow,
    PlaneBlue,
    PlaneGreen,
    PlaneRed,
    PlaneViolet,
    PlaneYellow
};
inline auto Names(DeliveryUnitColor) {
    using enum DeliveryUnitColor;
    return EnumNames<DeliveryUnitColor>{{"TrainBlue", TrainBlue},     {"TrainGreen", TrainGreen},
                                        {"TrainRed", TrainRed},       {"TrainViolet", TrainViolet},
                                        {"TrainYellow", TrainYellow}, {"PlaneBlue", PlaneBlue},
                                        {"PlaneGreen", PlaneGreen},   {"PlaneRed", PlaneRed},
                                        {"PlaneViolet", PlaneViolet}, {"PlaneYellow", PlaneYellow}};
}

struct CargoContainer {
    std::vector<ScriptableIntInt> Cost;  // empty: open from the start
    bool Unlocked = false;               // designers set it, but only the cost counts
    static void Describe(auto& f) {
        f("Cost", &CargoContainer::Cost, RowsOrObject | OmitDefault);
        f("usual", &CargoContainer::Unlocked);
    }
};

/// A vehicle that carries goods from a port to other worlds.
struct DeliveryUnit {
    std::vector<ScriptableIntInt> Cost;              // empty: the player has it from the start
    int Speed = 0;                                   // as shown to the player
    int Factor = 0;                                  // z in the formulas of its price and time
    int Capacity = std::numeric_limits<int>::max();  // of each of the vehicle's boxes
    DeliveryUnitColor Color = DeliveryUnitColor::TrainBlue;
    std::vector<CargoContainer> Containers;
    int ParentSid = 0;  // the sid of the port

    std::string Id() const { return fmt::format("{}-{}", ParentSid, NameOf(Color)); }
    static void Describe(auto& f) {
        using U = DeliveryUnit;
        f("Cost", &U::Cost, RowsOrObject | OmitDefault);
        f("Speed", &U::Speed);
        f("Factor", &U::Factor);
        f("Capacity", &U::Capacity, IgnoreNull);
        f("Color", &U::Color);
        f("Containers", &U::Containers, RowsOrObject);
    }
};

class PortAdminItem final : public LevelledAdminItem<UnitLevelItem> {
public:
    CellXY Coordinats{0, 0};  // the port's place on the map of all worlds
    std::vector<DeliveryUnit> DeliveryUnits;

    static void Describe(auto& f) {
        f.template Base<LevelledAdminItem>();
        f("positionInGlobalWorld", &PortAdminItem::Coordinats, MayBeNegative);
        f("DeliveryUnits", &PortAdminItem::DeliveryUnits, RowsOrObject);
    }
};
using PortItem = UnitKinds<PortAdminItem>;
class PortDataModel final : public UnitKindModel<PortAdminItem> {
protected:
    /// Tells all vehicles to which port they belong, since saves name them by their port.
    void OnLoad() override;
};

// ---- zones

struct ZoneLevelItem : UnitLevelItem {
    std::vector<ScriptableIntInt> SpecialCost;  // the price for opening the zone at once
    static void Describe(auto& f) {
        f.template Base<UnitLevelItem>();
        f("SpecialCost", &ZoneLevelItem::SpecialCost, OmitDefault);
    }
};
/// A zone: a territory of the world, which is opened by an upgrade from level 0 to 1.
class ZoneAdminItem final : public LevelledAdminItem<ZoneLevelItem> {
public:
    int Order = 0;  // the number of its territory in the world's structure
    bool IsOpenedByDefault = false;
    int Target = 0;                     // the kind of building in the middle of the zone
    int ZoneSizeForView = 0;            // square metres as shown; 0: see `ShownSize`
    std::vector<int> SurroundingAreas;  // zones that can be opened once this one is

    int ShownSize(int territorySize) const { return ZoneSizeForView ? ZoneSizeForView : territorySize / 100 * 100; }
    static void Describe(auto& f) {
        using Z = ZoneAdminItem;
        f.template Base<LevelledAdminItem>();
        f("Order", &Z::Order, MayBeNegative);
        f("open", &Z::IsOpenedByDefault);
        f("target", &Z::Target, IgnoreNull | NamesThing);
        f("ZoneSizeForView", &Z::ZoneSizeForView, IgnoreNull);
        f("reqzones", &Z::SurroundingAreas, RowsOrObject | NamesThing);
    }
};
using ZoneDataItem = UnitKinds<ZoneAdminItem>;
class ZoneDataModel final : public UnitKindModel<ZoneAdminItem> {
public:
    bool IsExistByIdentifier(int sid) const { return GetItem(sid); }
    const ZoneAdminItem* GetDataByOrder(int order) const { return FirstWithId(Items(), &ZoneAdminItem::Order, order); }
};

// ---- kinds without levels

class MissionHouseAdminItem final : public UnitAdminItem {
public:
    /// A scout who can be sent out, and what the scout may bring back.
    struct Scout {
        int Sid = 0;  // the title of this sid is the scout's name
        std::vector<ScriptableIntInt> Requirements;
        std::vector<ProbabilityElement> Reward;
        int Time = 0;
        std::string Description, SpeedUpText;

        static void Describe(auto& f) {
            f("scout", &Scout::Sid, NamesThing);
            f("Requirements", &Scout::Requirements, RowsOrObject);
            f("Reward", &Scout::Reward, RowsOrObject | NamesGift);
            f("Time", &Scout::Time);
            f("Description", &Scout::Description, NamesText);
            f("SpeedUpText", &Scout::SpeedUpText);
        }
    };
    UnitAnimation Animation;
    std::vector<Scout> Researchers;
    std::string Description;

    const UnitLevelItem& Level(int) const override { throw std::logic_error("MissionHouse cannot have any levels"); }
    static void Describe(auto& f) {
        using H = MissionHouseAdminItem;
        f.template Base<UnitAdminItem>();
        f("Animation", &H::Animation);
        f("Researchers", &H::Researchers);
        f("Description", &H::Description, NamesText);
    }
};
using MissionHouseScoutAdminItem = MissionHouseAdminItem::Scout;
using MissionHouseItem = UnitKinds<MissionHouseAdminItem>;
class MissionHouseDataModel final : public UnitKindModel<MissionHouseAdminItem> {};

/// A building that pays `Reward` a number of times, and is only a decoration from then on.
class BookerHouseAdminItem final : public UnitAdminItem {
public:
    std::string Description;
    std::vector<ScriptableIntInt> Reward;
    int NumberOfReward = 0;
    int Time = 0;  // seconds before each payment
    int HappinessAmount = 0;

    const UnitLevelItem& Level(int) const override { throw std::logic_error("BookerHouse cannot have any levels"); }
    static void Describe(auto& f) {
        using H = BookerHouseAdminItem;
        f.template Base<UnitAdminItem>();
        f("Description", &H::Description, NamesText);
        f("Reward", &H::Reward, RowsOrObject | NamesGift);
        f("NumberOfReward", &H::NumberOfReward);
        f("Time", &H::Time);
        f("happiness", &H::HappinessAmount);
    }
};
using BookerHouseData = UnitKinds<BookerHouseAdminItem>;
class BookerHouseDataModel final : public UnitKindModel<BookerHouseAdminItem> {};

/// The workers that clear a resource away. The names of their animations and sounds begin with these names.
enum class ResourceExecutorType { Axe, Pickaxe, Sickle, Gatherer, Builders };
inline auto Names(ResourceExecutorType) {
    using enum ResourceExecutorType;
    return EnumNames<ResourceExecutorType>{
        {"Axe", Axe}, {"Pickaxe", Pickaxe}, {"Sickle", Sickle}, {"Gatherer", Gatherer}, {"Builders", Builders}};
}

/// A resource, such as trees or rocks, which workers clear away.
class ResourceAdminItem final : public UnitAdminItem {
public:
    int JobTime = 0;
    std::vector<ScriptableIntInt> Kick;  // what is needed to begin; the sid 32 stands for workers
    std::vector<ScriptableIntInt> Outs;
    ResourceExecutorType CollectingAnimationTypeIndex = ResourceExecutorType::Axe;

    const UnitLevelItem& Level(int) const override { throw std::logic_error("Resources can`t have levels"); }
    static void Describe(auto& f) {
        using R = ResourceAdminItem;
        f.template Base<UnitAdminItem>();
        f("jobtime", &R::JobTime);
        f("Kick", &R::Kick);
        f("Outs", &R::Outs, RowsOrObject);
        f("subtype", &R::CollectingAnimationTypeIndex);
    }
};
using ResourceItem = UnitKinds<ResourceAdminItem>;
class ResourceDataModel final : public UnitKindModel<ResourceAdminItem> {
public:
    /// Logs the sids of resources, such as trees or rocks, that give more than three materials.
    void ShowLogs() const;
};

// ---- roads

struct RoadDataItem {
    int Sid = 0;
    std::string View, Preview;
    static void Describe(auto& f) {
        f("ID", &RoadDataItem::Sid);
        f("View", &RoadDataItem::View, NamesPicture);
        f("Preview", &RoadDataItem::Preview, NamesPicture);
    }
};
struct RoadData {
    std::vector<RoadDataItem> list;
    static void Describe(auto& f) { f("list", &RoadData::list); }
};
class RoadDataModel final : public ScriptableObjectBase<RoadData, RoadData> {
public:
    const RoadData& Data() const { return _collection; }
};
