/*
 * Saves managers through `ISavableV2` and passes over those without it; saving all writes queued
 * records first and flushes the store last.
 */
#include "save/save_data_helper.h"

#include "engine/store/store.h"
#include "save/savable.h"

namespace {
void Save(IManager& manager) {
    if (auto* savable = dynamic_cast<ISavableV2*>(&manager)) savable->SaveData();
}
}  // namespace

void SaveDataHelper::SaveAll(Managers& managers) {
    SaveSystem::WriteQueued();
    for (const auto& [type, manager] : managers) Save(*manager);
    Store::Get().Flush();
}

// Does not flush the store; a type that is not found is ignored.
void SaveDataHelper::SaveManager(Managers& managers, const ManagerType& type) {
    if (const auto* manager = managers.Find(&type)) Save(**manager);
}
