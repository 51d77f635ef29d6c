#include "social/visit_friend_service.h"

#include <algorithm>

#include "foundation/lookups/pointer_helper.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/first_start/first_start_models.h"
#include "save/save_data_helper.h"
#include "social/social_data_manager.h"
#include "start/entry_point.h"
#include "world/world_manager.h"

bool VisitFriendService::IsVisitingFriend() {
    const VisitFriendService* service = SocialDataManager::VisitFriend();
    return service && !service->PlayerId.empty();
}

void VisitFriendService::VisitMayor() {
    if (!EntryPoint::IsWorldLoaded()) return;
    const MayorData& mayor = PointerHelper::LoadModel<OfflineDataModel>()->GetItem()->Mayor;
    OrderedMap<std::string, OrderedMap<std::string, JsonText>> worlds;  // and in each the records by manager
    FromJson(mayor.SaveData, worlds);
    FriendSave = {};
    for (const auto& [world, managers] : worlds)
        for (const auto& [manager, records] : managers)
            for (const auto& [key, record] : SaveDataHelper::ReadRecords(records.Text)) FriendSave[key] = record;
    PlayerId = mayor.Id;
    Guest = {mayor.AvailableGuestActionsCount, {}};
    SceneNavigator::StartCoroutine(EntryPoint::LoadFromFriendSave());
}

Routine VisitFriendService::ReturnHome() {
    co_await EntryPoint::LoadNewWorld(WorldManager::CurrentWorldName());
    const bool isUnderWay = !EntryPoint::IsWorldLoaded();
    if (isUnderWay) SocialDataManager::VisitFriend()->ResetActiveFriend();
}

bool VisitFriendService::IsPreviouslyClicked(int idOfClickedBuilding) const {
    return std::ranges::count(Guest.ClickedBuildingsIds, idOfClickedBuilding) > 0;
}

bool VisitFriendService::TrySpent(int idOfClickedUnit) {
    if (!IsAvailableGuestAction()) return false;
    Guest.ClickedBuildingsIds.push_back(idOfClickedUnit);
    --Guest.AvailableGuestActionsCount;
    return true;
}
