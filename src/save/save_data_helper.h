#pragma once
#include "foundation/lifecycle/manager_type.h"

/// Work on the whole save at once.
namespace SaveDataHelper {

/// Writes every manager's records and makes sure that they are on the disk.
void SaveAll(Managers& managers);
void SaveManager(Managers& managers, const ManagerType& type);

}  // namespace SaveDataHelper
