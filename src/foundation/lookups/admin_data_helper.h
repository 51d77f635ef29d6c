#pragma once
#include <string>

#include "gamedata/common/common_game_data_model.h"
#include "gamedata/economy/material_data_model.h"
#include "gamedata/world/world_characteristic_model.h"

/// Tells what a sid (the design data's id of a thing) stands for, by the master table. An unknown sid is of no kind.
namespace AdminDataHelper {

/// The master table of all materials, buildings and roads; null before the design data is loaded.
const CommonGameDataModel* GetModel();
std::string GetRawType(int sid);
bool IsDontShowTip(int sid);
/// The name of a thing in analytics events, or its sid when it has no name.
std::string GetStatisticName(int sid);

bool IsResource(int sid);
bool IsZone(int sid);
bool IsCityHall(int sid);
bool IsGolden(int sid);  // of either raw type: "Golden" or "Buildgolden"
bool IsCoin(int sid);
bool IsFood(int sid);
bool IsTechno(int sid);
bool IsHappiness(int sid);
bool IsAvatar(int sid);
bool IsFree(int sid);
bool IsUnit(int sid);
bool IsMaterial(int sid);

// Bucks and experience have the same sid in every world, so no table is needed.
constexpr bool isBuck(int sid) {
    return sid == 5;
}
constexpr bool IsExperience(int sid) {
    return sid == 2;
}

/// What is special about the current world, such as the sids of its money and food. Empty before the design data is
/// loaded.
const WorldCharacteristicDataItem& WorldData();

/// True for a material that has a counter on the main screen.
bool IsMaterialFromInterface(int sid);
/// The design data of a material; null for any other sid.
const MaterialDataItem* GetMaterialData(int sid);
/// True for a material that takes up room in the stock, and for everything that is no material.
bool IsLimitedByStock(int sid);

}  // namespace AdminDataHelper
