#include "save/migrations/migration_manager.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "engine/device/device.h"
#include "engine/store/store.h"
#include "save/migrations/migrations.h"
#include "save/save_data_helper.h"
#include "save/unreadable_records.h"
#include "server/configuration/app_config_root.h"
#include "server/identity/authentification_manager.h"
#include "server/requests/web_request_service.h"
#include "services/notifications/push_notification_manager.h"
#include "start/entry_point.h"
#include "tutorial/tutorial_manager.h"

namespace {

constexpr const char* SaveVersion = "SaveVersion";
constexpr const char* IsUserWipe = "IsUserWipe";

PlayerInfoData Identity() {
    PlayerInfoData identity;
    if (SaveSystem::Has(identity.GetSaveKey())) SaveSystem::LoadObject(identity.GetSaveKey(), identity);
    return identity;
}

/// Players who began before the server gave out ids are known there by the older one.
Routine MigrateId() {
    PlayerInfoData identity = Identity();
    const std::string key = identity.GetSaveKey();
    if (!SaveSystem::Has(key) || UnreadableRecords::IsWanted(key) || !identity.ServerId.empty()) co_return;
    WWWPostData request("user", "migrateId", "", identity.ActiveUserIdentifier);
    request.IsNeedCheckVersion = false;
    OrderedMap<std::string, std::string> answer;
    request.OnComplete = [&answer](const JsonText& data) { FromJson(data.Text, answer); };
    co_await WebRequestService::SendWebRequest(std::move(request));
    if (answer.IsEmpty() || answer.begin()->second == "0") co_return;
    identity.ServerId = answer.begin()->second;
    SaveSystem::WriteText(identity.GetSaveKey(), identity.ToText());
}

/// Developers begin anew, here and on the server.
Routine Wipe() {
    if (!AppConfigRoot::Get().BuildProfile.IsNeedDebug() || !Store::Get().Has(IsUserWipe)) co_return;
    Store::Get().Delete(IsUserWipe);
    WWWPostData request("user", "wipe", "", Identity().ServerId);
    request.IsNeedCheckVersion = false;
    request.OnComplete = [](const JsonText&) {
        SaveSystem::ReplaceAll({});
        PushNotificationManager::Local().Cancel().All();
    };
    co_await WebRequestService::SendWebRequest(std::move(request));
    co_await EntryPoint::ReloadManager<TutorialManager>();
}

/// What cannot be read counts as 0, and so as old: the migrations leave new records alone.
std::pair<int, int> MajorAndMinor(std::string_view version) {
    const auto parts = Split(version, ".");
    const auto number = [&](std::size_t place) {
        int value = 0;
        if (place < parts.size())
            std::from_chars(parts[place].data(), parts[place].data() + parts[place].size(), value);
        return value;
    };
    return {number(0), number(1)};
}

/// Every city that was played has these records. One that is gone was stored under a key that is damaged now, and a new
/// player's would take its place, on the server too.
void AskForLostRecords() {
    if (!Store::Get().Has(SaveVersion)) return;
    const auto ask = [](const std::string& key) {
        if (!SaveSystem::Has(key)) UnreadableRecords::Want(key);
    };
    for (const char* owner : {"StockManager", "UserManager", "WorldManager", "VipManager", "IapManager", "OfferManager",
                              "SocialDataManager"})
        ask(SaveKeys::User(owner));
    for (const auto& [name, world] : NamesOf<WorldName>()) {
        if (!SaveSystem::Has(SaveKeys::World("UnitsManager", world) + "_WorldUnit")) continue;
        for (const char* owner : {"StockManager", "UnitsManager"}) ask(SaveKeys::World(owner, world));
    }
}

void Migrate() {
    const std::string version = Store::Get().GetText(SaveVersion, "0.0");
    Log::Info("SaveVersion:{}", version);
    for (const Migration& migration : Migrations())
        if (MajorAndMinor(version) < MajorAndMinor(migration.AppVersion)) migration.Convert();
}

}  // namespace

void MigrationManager::SetVersion(std::string_view version) {
    Store::Get().SetText(SaveVersion, version.substr(0, version.find('-')));
}

Routine MigrationManager::Load(GameState state) {
    Initialize(this);
    co_await MigrateId();
    co_await Wipe();
    if (TutorialManager::IsMainTutorialComplete()) {
        if (state == GameState::LoadingFromStart) AskForLostRecords();
        SaveDataHelper::SetWorldSaveData(WorldName::Brannock);
    } else {
        SaveDataHelper::TrySetTutorialData();
        Store::Get().Delete(SaveVersion);
    }
    Migrate();
    _afterLoad = EntryPoint::OnWorldLoaded().Subscribe(this, [] { SetVersion(Device::Get().AppVersion()); });
}

void MigrationManager::Unload(GameState) {
    EntryPoint::OnWorldLoaded().Unsubscribe(_afterLoad);
}
