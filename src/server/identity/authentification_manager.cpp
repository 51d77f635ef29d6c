/*
 * Keeps the player's ids in a saved record and hands them out through static methods. Before the
 * manager has an instance, setters do nothing and getters give empty text, except that
 * `ActiveUserIdentifier` falls back to the device's id. `Load` registers the instance first, since
 * the static calls after it depend on that.
 */
#include "server/identity/authentification_manager.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "server/requests/redacted.h"

PlayerInfoData::PlayerInfoData() : ActiveUserIdentifier(Device::Get().Id()), DeviceProfileId(Device::Get().Id()) {}

void PlayerInfoData::Describe(Fields<PlayerInfoData>& f) {
    using D = PlayerInfoData;
    f("ServerId", &D::ServerId);
    f("ActiveUserIdentifier", &D::ActiveUserIdentifier);
    f("DeviceProfileId", &D::DeviceProfileId);
    // The key differs from the member's name. Saved records hold the key, so changing it would
    // lose the ids stored under it.
    f("FirebaseIds", &D::CloudMessagingIds);
    f("FbProfileId", &D::FbProfileId);
    f("GsProfileId", &D::GsProfileId);
    f("GameCenterProfileId", &D::GameCenterProfileId);
}

void PlayerInfoData::AddCloudMessagingId(const std::string& id) {
    // Empty and known ids return early, so they do not mark the record as changed.
    if (id.empty() || std::ranges::find(CloudMessagingIds, id) != CloudMessagingIds.end()) return;
    CloudMessagingIds.push_back(id);
    // `push_back` goes past `Change`, which the other setters use, so the record is marked by
    // hand.
    SetDirty();
}

const std::string& AuthentificationManager::DeviceSystemId() {
    return Device::Get().Id();
}

std::string AuthentificationManager::ActiveUserIdentifier() {
    const std::string id = Get(&PlayerInfoData::ActiveUserIdentifier);
    return id.empty() ? DeviceSystemId() : id;
}

void AuthentificationManager::Set(std::string PlayerInfoData::*id, std::string value) {
    if (Instance()) Instance()->SaveContainer.SetId(id, std::move(value));
}

void AuthentificationManager::SetCloudMessagingId(const std::string& id) {
    if (Instance()) Instance()->SaveContainer.AddCloudMessagingId(id);
}

Routine AuthentificationManager::Load(GameState state) {
    Initialize(this);
    Log::Info("AuthentificationManager Load Save: {}", Redacted(SaveContainer.ToText()));
    // A record that comes from another device takes on this device's id here, while
    // `ActiveUserIdentifier` keeps its value.
    SaveContainer.SetId(&PlayerInfoData::DeviceProfileId, DeviceSystemId());
    if (state != GameState::LoadingFromStart) co_return;
    // Adds the player's ids to later crash reports, so that support finds a player's crashes.
    CloudServicesManager::CrashReport.Log("ServerId:" + ServerId());
    CloudServicesManager::CrashReport.Log("ActiveUserIdentifier:" + ActiveUserIdentifier());
}
