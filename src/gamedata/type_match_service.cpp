/*
 * Translates raw type names into an entity type and a class name for buildings or roads. Both
 * public functions search the same constant table through `Find`, so their answers for one name
 * come from the same row.
 */
#include "gamedata/type_match_service.h"

namespace TypeMatchService {
namespace {

struct RawType {
    std::string_view name;
    EntityType entity;
    // Empty for types without a class, such as "Railway", which is still a `Road`. An empty result
    // of `GetType` therefore doesn't prove that the raw type is unknown.
    std::string_view unit = {};
};
// Several raw types may share a class: "Golden", "Buildgolden" and "Chosen" all give "GoldenUnit",
// so a class name can't be turned back into one raw type.
constexpr RawType RawTypes[] = {
    {"Prestige", EntityType::Unit, "DecorUnit"},
    {"Field", EntityType::Unit, "FieldUnit"},
    {"Resource", EntityType::Unit, "ResourcedUnit"},
    {"Golden", EntityType::Unit, "GoldenUnit"},
    {"Buildgolden", EntityType::Unit, "GoldenUnit"},
    {"Chosen", EntityType::Unit, "GoldenUnit"},
    {"Hut", EntityType::Unit, "LivingUnit"},
    {"General", EntityType::Unit, "CityHallUnit"},
    {"Zones", EntityType::Unit, "ZoneUnit"},
    {"Missionhouse", EntityType::Unit, "MissionHouseUnit"},
    {"Building", EntityType::Unit, "BuildingUnit"},
    {"SwapHouse", EntityType::Unit, "SwapHouseUnit"},
    {"Booker", EntityType::Unit, "BookerHouseUnit"},
    {"Storehouse", EntityType::Unit, "StoreHouseUnit"},
    {"Bridge", EntityType::Unit, "BridgeUnit"},
    {"Port", EntityType::Unit, "PortUnit"},
    {"OrderHouse", EntityType::Unit, "OrderHouseUnit"},
    {"Zoner", EntityType::Unit},
    {"Transport", EntityType::Unit},
    {"Rooms", EntityType::Unit},
    {"Road1", EntityType::Road, "InfrastructureUnits"},
    {"Road2", EntityType::Road, "InfrastructureUnits"},
    {"Railway", EntityType::Road},
    {"Currency", EntityType::Material},
    {"Free", EntityType::Material},
    {"Happiness", EntityType::Material},
    {"Food", EntityType::Material},
    {"Material", EntityType::Material},
};

RawType Find(std::string_view name) {
    for (const RawType& type : RawTypes)
        if (type.name == name) return type;
    // An unknown name, such as "hut" in lower case, gives `Undefined` and an empty class instead
    // of an error.
    return {name, EntityType::Undefined};
}

}  // namespace

// The view points at a string literal in the table, so it stays valid after `rawType` is gone.
std::string_view GetType(std::string_view rawType) {
    return Find(rawType).unit;
}
EntityType GetEntityType(std::string_view rawType) {
    return Find(rawType).entity;
}

}  // namespace TypeMatchService
