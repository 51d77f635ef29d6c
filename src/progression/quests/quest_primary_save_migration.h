#pragma once
#include <string>

class QuestDataModel;

/// Converts the save of an older release, which kept the whole tree of quests in one record, under the key that
/// `QuestSaveData` has today.
namespace QuestPrimarySaveMigration {

/// Stores a record of its own for each quest, and mends branches of the tree where the quests' states do not fit
/// together. The older record stays: the caller replaces it in the same frame.
void Migrate(const std::string& oldKey, const QuestDataModel& design);
/// Sets the older release's record of quests aside if it cannot be read.
void CheckRecord(const std::string& oldKey);

}  // namespace QuestPrimarySaveMigration
