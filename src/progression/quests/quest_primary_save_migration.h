#pragma once
#include <string>

class QuestDataModel;

/// An older release kept the whole tree of quests in one record, under the key that `QuestSaveData` has today.
namespace QuestPrimarySaveMigration {

/// Stores a record of its own for each quest, and mends branches whose states do not fit together. The older record
/// stays: the caller replaces it in the same frame.
void Migrate(const std::string& oldKey, const QuestDataModel& design);
/// Sets the older record aside if it cannot be read.
void CheckRecord(const std::string& oldKey);

}  // namespace QuestPrimarySaveMigration
