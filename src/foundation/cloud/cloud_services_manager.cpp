/*
 * Asks for a check of the cloud services when the game loads from its start, and connects to their
 * events once the result arrives. A push token then waits until the world is loaded before it goes
 * to the authentication, and the user id and the token to the services.
 */
#include "foundation/cloud/cloud_services_manager.h"

#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/text/string_color_extension.h"
#include "server/identity/authentification_manager.h"
#include "social/dynamic_link_service.h"

CloudServices::DependencyStatus CloudServicesManager::Status() {
    return Instance() ? Instance()->_status : CloudServices::DependencyStatus::UnavailableOther;
}

Routine CloudServicesManager::Load(GameState state) {
    Initialize(this);
    if (state != GameState::LoadingFromStart || !CloudServices::Exists()) co_return;
    // The result arrives later, when the manager may be gone, so the reference is tested before
    // use.
    auto connect = [manager = Ref<CloudServicesManager>(this)](CloudServices::DependencyStatus result) {
        if (manager) manager->Connect(result);
    };
    CloudServices::Get().CheckAndFixDependencies(connect);
}

void CloudServicesManager::Connect(CloudServices::DependencyStatus result) {
    CloudServices::Get().TokenReceived.Subscribe(this, OnTokenReceived);
    CloudServices::Get().DynamicLinkReceived.Subscribe(this, DynamicLinkService::OnDynamicLink);
    Log::Info("{}", StringColorExtension::ToBlue("Dynamic links are received"));
    _status = result;
    if (!IsAvailable()) Log::Error("The cloud services are not available: status {}", int(result));
}

void CloudServicesManager::OnTokenReceived(const std::string& token) {
    Log::Info("Received Registration Token");
    // Captures a copy of the token, as the event's reference need not outlive this call.
    PlayState::WhenWorldLoaded([token] { SetCloudMessagingToken(token); });
}

void CloudServicesManager::SetCloudMessagingToken(const std::string& token) {
    Log::Info("The registration token is set");
    AuthentificationManager::SetCloudMessagingId(token);
    CrashReport.SetUserId();
    CloudServices::Get().SetPushToken(token);
}
