#pragma once
#include <string>

#include "gamedata/common/common_game_data_model.h"
#include "gamedata/economy/material_data_model.h"
#include "gamedata/world/world_characteristic_model.h"

/// What a sid stands for, out of the master table. An unknown sid is nothing of all this.
namespace AdminDataHelper {

/// Null before the design data is there.
const CommonGameDataModel* GetModel();
std::string GetRawType(int sid);
bool IsDontShowTip(int sid);
/// The entity's name in analytics events: the sid itself when it has none.
std::string GetStatisticName(int sid);

bool IsResource(int sid);
bool IsZone(int sid);
bool IsCityHall(int sid);
bool IsGolden(int sid);  // of both raw types
bool IsCoin(int sid);
bool IsFood(int sid);
bool IsTechno(int sid);
bool IsHappiness(int sid);
bool IsAvatar(int sid);
bool IsFree(int sid);
bool IsUnit(int sid);
bool IsMaterial(int sid);

// These are the same in every world and need no table.
constexpr bool isBuck(int sid) {
    return sid == 5;
}
constexpr bool IsExperience(int sid) {
    return sid == 2;
}

/// What is special about the player's world: its money, its food. All empty before the design data is there.
const WorldCharacteristicDataItem& WorldData();

/// Has a counter on the main screen.
bool IsMaterialFromInterface(int sid);
/// Null for what is no material.
const MaterialDataItem* GetMaterialData(int sid);
/// Takes room in the stock; so does what is no material.
bool IsLimitedByStock(int sid);

}  // namespace AdminDataHelper
