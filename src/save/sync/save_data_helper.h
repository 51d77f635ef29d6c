#pragma once
#include <functional>
#include <span>

#include "engine/core/current.h"
#include "foundation/lifecycle/manager_type.h"
#include "save/save_object.h"

/// Lets the map editor begin worlds with its drafts instead of the records for new players. At each arrival in a world,
/// the newest draft takes the place of the stored records.
struct StartSaveDrafts : Current<StartSaveDrafts> {
    std::function<std::string(WorldName)> Read;  // returns an empty text where there is no draft
};

/// Functions that work on the whole save at once.
namespace SaveDataHelper {

/// Writes every manager's records and makes sure that they are on the disk.
void SaveAll(Managers& managers);
void SaveManager(Managers& managers, const ManagerType& type);

/// Every stored record of the player and of all worlds, whoever wrote it; see `UnreadableRecords` for those left out.
SaveTexts GetSaveDataFromPlayerPrefs();
/// The player's record of one manager; empty when there is none.
SaveTexts GetUserSaveDataFromPlayerPrefs(const ManagerType& type);

/// Reads records as a server or the design data lists them: an object with a record or its text under each key. An
/// empty list may also come as "", "[]" or null. Throws `JsonError`.
SaveTexts ReadRecords(std::string_view json);

/// The keys of the given managers' records, each with a 1, as a request names the records that it wants.
OrderedMap<std::string, int> ManagerTypesToRequestDicUser(std::span<const ManagerType* const> types);
OrderedMap<std::string, int> ManagerTypesToRequestDicWorld(std::span<const ManagerType* const> types, WorldName world);

/// Gives a player who has not completed the main tutorial a new city, since every start begins that tutorial anew.
void TrySetTutorialData();
/// Stores the records with which a world begins, unless the player has been there or the server may still have its
/// records.
void SetWorldSaveData(WorldName world);

}  // namespace SaveDataHelper
