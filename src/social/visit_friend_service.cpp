#include "social/visit_friend_service.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "foundation/lookups/pointer_helper.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/first_start/first_start_models.h"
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
    FriendSave = {};
    for (const Json& world : ParseJson(mayor.SaveData))
        for (const Json& ofManager : world)
            for (const auto& [key, record] : ofManager.items()) FriendSave[key] = {record.dump()};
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
