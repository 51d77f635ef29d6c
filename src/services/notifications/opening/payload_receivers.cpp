#include "services/notifications/opening/payload_receivers.h"

#include <algorithm>
#include <stdexcept>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/camera_control.h"
#include "interaction/interaction_system.h"
#include "interaction/raycast_system.h"
#include "progression/search_action_helper.h"
#include "save/received_gifts.h"
#include "save/save_system.h"
#include "services/notifications/opening/pushed_gifts.h"
#include "services/notifications/push_notification_manager.h"
#include "services/statistics/statistics_manager.h"
#include "units/units_manager.h"
#include "world/world_manager.h"
#include "world/zones/territory_view_component.h"

namespace PayloadReceivers {
namespace {

void AtEndOfLoad(Moment moment, const std::function<void()>& action) {
    if (moment == Moment::EndOfLoad || PlayState::IsWorldLoaded())
        action();
    else
        PlayState::OnWorldLoaded().Subscribe(action);
}

// ---- the building whose upgrade has ended

/// True if the player has opened this world. Reads the stored record, since the manager of worlds is not there yet.
bool HasOpened(WorldName world) {
    WorldSaveData worlds;
    const std::string key = worlds.GetSaveKey();
    return SaveSystem::Has(key) && SaveSystem::LoadObject(key, worlds) &&
           std::ranges::count(worlds.OpenedWorlds(), world) > 0;
}

Routine MoveToObject(NotificationUnitInfoData info) {
    constexpr float FlightSeconds = 2;
    co_await NextFrame();  // the end of the load also puts the camera in its first place
    // Waits until no window is open before the camera moves to the notification's building: an open window about
    // another building would seem to be about this one.
    const SameCity city;
    const SearchActionHelper::SameDestination destination;  // the open window may lead the player to another place
    co_await Until([city] { return !city || !RaycastSystem::Instance().IsLocked(); });
    // Moves the camera only in the player's own city: a friend's city has other buildings under the same ids.
    const bool isThere = info.WorldName == WorldManager::CurrentWorldName() && !PlayState::IsVisitingFriend();
    if (!city || !destination || !PlayState::IsWorldLoaded() || !isThere) co_return;
    const UnitBase* unit =
        info.IsZone ? UnitsManager::GetZone.GetZoneUnitById(info.Id) : UnitsManager::GetSingle.ById(info.Id);
    if (!unit) co_return;
    const Vec2 place =
        info.IsZone ? TerritoryViewComponent::Of(*unit).ColliderCenter() : unit->GetObject().WorldPosition();
    InteractionSystem::CameraControl().ResetAim();  // or a second flight to the same place would be dropped
    InteractionSystem::CameraControl().AimMovement({.TargetPosition = place, .Duration = FlightSeconds});
}

void UnitReceiver(const std::string& json, Moment moment) {
    if (moment == Moment::Playing) return;
    NotificationUnitInfoData info;
    FromJson(json, info);
    // Changes the world only at the launch of the game. Later, the loaded records would be saved as those of the other
    // world.
    if (moment == Moment::Launch && HasOpened(info.WorldName)) WorldManager::SetCurrentWorldName(info.WorldName);
    AtEndOfLoad(moment, [info] { SceneNavigator::StartCoroutine(MoveToObject(info)); });
}

// ---- a gift

void RemoteRewardReceiver(const std::string& json, Moment moment) {
    NotificationRemoteRewardData gift;
    FromJson(json, gift);
    JsonParserHelper::AsDictionary(gift.reward);  // refuses goods that are named twice
    if (!PushedGifts::IsGift(gift.reward)) throw std::invalid_argument("there is no gift in it");
    if (moment < Moment::EndOfLoad) throw std::invalid_argument("only a push brings gifts");
    if (!gift.Id.empty() && !ReceivedGifts::Add(gift.Id)) return;  // the gift has come in another way
    PushNotificationManager::Gifts().Add(std::move(gift.reward));
    if (moment == Moment::EndOfLoad) PushNotificationManager::Gifts().Offer();
}

// ---- the click itself

void StatisticClickReceiver(const std::string& json, Moment) {
    NotificationEventInfoData info;
    FromJson(json, info);
    StatisticsManager::WhenInitialized([info] {
        const NotificationData clicked{.NotificationEvent = info.NotificationEvent};
        EventListener::OnDataUpdate(PushNotificationEventData(EventType::NotificationClick, clicked));
    });
}

struct Receiver {
    const char* DictionaryKey;
    void (*Parse)(const std::string& json, Moment moment);
};
constexpr Receiver Receivers[] = {{NotificationUnitInfoData::Key, UnitReceiver},
                                  {NotificationRemoteRewardData::Key, RemoteRewardReceiver},
                                  {NotificationEventInfoData::Key, StatisticClickReceiver}};

}  // namespace

void Execute(const NotificationPayload& payload, Moment moment) {
    for (const Receiver& receiver : Receivers) {
        const auto value = payload.find(receiver.DictionaryKey);
        if (value == payload.end()) continue;
        try {
            receiver.Parse(value->second, moment);
        } catch (const std::exception& e) {
            CloudServicesManager::CrashReport.LogException(std::runtime_error(
                fmt::format("the payload \"{}\" of a notification is damaged: {}", receiver.DictionaryKey, e.what())));
        }
    }
}

}  // namespace PayloadReceivers
