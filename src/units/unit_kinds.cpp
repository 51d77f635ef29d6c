/*
 * Holds the table of unit families, one row for each value of `UnitClass`, and the lookups into
 * it. A sid leads to a raw type, the raw type to a family name, and the name to a row; the row
 * then supplies the function that loads the design data and, for some families, the one that works
 * out what the unit adds to the city. Rows are constant and live as long as the program, so units
 * can keep plain pointers to them. Their order must follow the enum, which is checked when the
 * code is compiled.
 */
#include "units/unit_kinds.h"

#include <algorithm>

#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"

namespace {

// Gives the loaders of all data models one signature, so that a row can hold any of them as a
// plain function pointer. The result is passed on as the common base `UnitAdminItem`.
template <class TModel>
const UnitAdminItem* Data(int sid) {
    return PointerHelper::LoadData<TModel>(sid);
}

/// What a unit's level adds to the city's room, happiness or workers, by the design data; with `isNeedDelta` only what
/// the latest level has added.
template <class TItem, class TLevel, int TLevel::*Amount>
int OfLevel(const UnitBase& unit, bool isNeedDelta) {
    // The cast is used unchecked: `TItem` must be the item type of the family in whose row the
    // function stands. Pairing, say, `Workers` with a storehouse would break here.
    if (isNeedDelta) return unit.UnitAdminData->AdminDataByCast<TItem>()->DeltaCapacity(unit.UnitData.Level());
    // Offset 0 is the unit's present level. Where the design data has no such level, the unit adds
    // nothing.
    const TLevel* level = unit.UnitAdminData->Level<TLevel>(0);
    return level ? level->*Amount : 0;
}
// Each constant is the same function bound to another level field, and fits
// `UnitKind::CapacityAmount`. A row that names none keeps the null default, for which
// `UnitBase::GetCapacityAmount` answers 0.
constexpr auto Volume = OfLevel<StoreHouseAdminItem, StoreHouseLevelItem, &StoreHouseLevelItem::Capacity>;
constexpr auto Happiness = OfLevel<DecoreAdminItem, DecoreLevelItem, &DecoreLevelItem::HappinessAmount>;
constexpr auto Workers = OfLevel<LivingAdminItem, LivingLevelItem, &LivingLevelItem::TechnoAmount>;
/// The happiness that a booker's house brings: none until the house has paid its fixed number of rewards.
int HappinessOfBooker(const UnitBase& unit, bool) {
    // The delta flag is ignored because the happiness arrives in one piece: if `NumberOfReward` is
    // 10 and `HappinessAmount` 50, the result is 0 up to a capacity of 9 and 50 from 10 on.
    const auto& data = *unit.UnitAdminData->AdminDataByCast<BookerHouseAdminItem>();
    return unit.UnitData.Capacity() < data.NumberOfReward ? 0 : data.HappinessAmount;
}

constexpr unsigned Particles = UnitKind::Particles, Outline = UnitKind::Outline, Animation = UnitKind::Animation,
                   CellStand = UnitKind::CellStand, CircleStand = UnitKind::CircleStand;
// The usual parts of a building. Rows adjust the set with bit operations: fields add `Culture`
// with `|`, and decorations take `Particles` out with `& ~`.
constexpr unsigned Common = Particles | Outline | Animation | CellStand;

using Class = UnitClass;
using Activity = ActivityType;
using Tap = UnitActionType;
using Bubble = UnitBubble;
using Look = UnitLook;
using Guest = GuestRule;
using Start = UnitStart;
using Capacity = UnitCapacity;

// clang-format off
constexpr UnitKind Kinds[] = {
    {Class::BuildingUnit, "BuildingUnit", Data<BuildingDataModel>, Look::Sprite, Common, Bubble::Common,
     Activity::CraftingActivityBase, Activity::UpgradeActivity, Tap::CraftingUpgradeUnitAction,
     Guest::Helped, Start::Site},
    {Class::FieldUnit, "FieldUnit", Data<FieldDataModel>, Look::Sprite, Common | UnitKind::Culture, Bubble::Common,
     Activity::CraftingActivityBase, Activity::UpgradeActivity, Tap::CraftingUpgradeUnitAction,
     Guest::Helped, Start::Site},
    {Class::CityHallUnit, "CityHallUnit", Data<CityHallDataModel>, Look::Sprite, Common, Bubble::Common,
     Activity::None, Activity::UpgradeActivity, Tap::CityHallUnitAction,
     Guest::Helped, Start::Built},
    {Class::LivingUnit, "LivingUnit", Data<LivingDataModel>, Look::Sprite, Common, Bubble::Common,
     Activity::LivingCraftingActivity, Activity::LivingUpgradeActivity, Tap::LivingUnitAction,
     Guest::Helped, Start::Site, Capacity::Workers, Workers},
    {Class::GoldenUnit, "GoldenUnit", Data<GoldenDataModel>, Look::Sprite, Common, Bubble::Common,
     Activity::GoldenCraftingActivity, Activity::GoldenUpgradeActivity, Tap::GoldenUnitAction,
     Guest::Helped, Start::Site},
    {Class::DecorUnit, "DecorUnit", Data<DecoresDataModel>, Look::Sprite, Common & ~Particles, Bubble::Common,
     Activity::None, Activity::DecorUpgradeActivity, Tap::DecorUnitAction,
     Guest::Helped, Start::Site, Capacity::Happiness, Happiness},
    {Class::StoreHouseUnit, "StoreHouseUnit", Data<StoreHouseDataModel>, Look::Sprite, Common, Bubble::Common,
     Activity::None, Activity::StorehouseUpgradeActivity, Tap::StorehouseUnitAction,
     Guest::Helped, Start::Site, Capacity::Volume, Volume},
    {Class::SwapHouseUnit, "SwapHouseUnit", Data<SwapHouseDataModel>, Look::Sprite, Common, Bubble::Common,
     Activity::SwapHouseCraftingActivity, Activity::SwapHouseUpgradeActivity, Tap::SwapHouseUnitAction,
     Guest::Helped, Start::Site},
    {Class::BookerHouseUnit, "BookerHouseUnit", Data<BookerHouseDataModel>, Look::Sprite, Common, Bubble::Common,
     Activity::BookerHouseActivity, Activity::None, Tap::BookerHouseUnitAction,
     Guest::Helped, Start::Level1, Capacity::Happiness, HappinessOfBooker},
    {Class::MissionHouseUnit, "MissionHouseUnit", Data<MissionHouseDataModel>, Look::Sprite, Common,
     Bubble::MissionHouse, Activity::MissionHouseActivity, Activity::None, Tap::MissionHouseUnitAction,
     Guest::Helped, Start::Level1},
    {Class::OrderHouseUnit, "OrderHouseUnit", Data<OrderHouseDataModel>, Look::Sprite, Common, Bubble::OrderHouse,
     Activity::None, Activity::None, Tap::OrderHouseUnitAction,
     Guest::Unmoved, Start::Site},
    {Class::PortUnit, "PortUnit", Data<PortDataModel>, Look::Prefab, Common, Bubble::Port,
     Activity::None, Activity::UpgradeActivity, Tap::PortUnitAction,
     Guest::Tapped, Start::Built},
    {Class::ZoneUnit, "ZoneUnit", Data<ZoneDataModel>, Look::Territory, UnitKind::Audio | UnitKind::Timer, Bubble::None,
     Activity::None, Activity::ZoneUpgradeActivity, Tap::ZoneUnitAction,
     Guest::Unmoved, Start::Built},
    {Class::BridgeUnit, "BridgeUnit", Data<BridgeDataModel>, Look::Bridge, CellStand | Animation, Bubble::None,
     Activity::None, Activity::BridgeUpgradeActivity, Tap::None,
     Guest::Unmoved, Start::Built},
    {Class::ResourcedUnit, "ResourcedUnit", Data<ResourceDataModel>, Look::Sprite, Outline | CircleStand,
     Bubble::None, Activity::ResourceCraftingActivity, Activity::None, Tap::ResourceUnitAction,
     Guest::Unmoved, Start::Built},
    {Class::InfrastructureUnits, "InfrastructureUnits", nullptr, Look::Road, CellStand, Bubble::None,
     Activity::None, Activity::None, Tap::None, Guest::Unmoved, Start::Built},
    {Class::Worker, "Worker", nullptr, Look::Animator, 0, Bubble::None,
     Activity::None, Activity::None, Tap::None, Guest::Unmoved, Start::Built},
};
// clang-format on

constexpr bool IsInOrder() {
    // Row 3, for example, must be `LivingUnit`, whose enum value is 3. Two swapped rows stop the
    // build instead of giving units another family's behaviour. A family added to `UnitClass`
    // needs its row at the same position.
    for (std::size_t i = 0; i < std::size(Kinds); ++i)
        if (Kinds[i].Class != UnitClass(i)) return false;
    return true;
}
static_assert(IsInOrder(), "`Of` finds a family by its number");

}  // namespace

const UnitKind& UnitKind::Of(UnitClass family) {
    // The enum value is the index, so `DecorUnit`, with value 5, is read straight from row 5
    // without a search. Only the named values of `UnitClass` may be passed.
    return Kinds[std::size_t(family)];
}

const UnitKind* UnitKind::ByName(std::string_view name) {
    // Names are compared exactly, including upper and lower case. The search yields the end of the
    // table when nothing matches, which must become null, as callers test for that.
    const auto found = std::ranges::find(Kinds, name, &UnitKind::Name);
    return found == std::end(Kinds) ? nullptr : found;
}
const UnitKind* UnitKind::OfSid(int sid) {
    // No step reports a failure here: a type name that matches no row simply comes out of `ByName`
    // as null, and `UnitBase::Initialize` turns that into an exception.
    return ByName(TypeMatchService::GetType(AdminDataHelper::GetRawType(sid)));
}
const UnitAdminItem* UnitKind::AdminDataOf(int sid) {
    const UnitKind* family = OfSid(sid);
    // Two cases give null: no family was found, or the family, like road tiles and workers, has no
    // loader. The family must be tested first, since the loader is read from it.
    return family && family->AdminData ? family->AdminData(sid) : nullptr;
}
