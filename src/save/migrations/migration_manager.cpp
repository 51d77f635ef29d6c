#include "save/migrations/migration_manager.h"

#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>

#include "economy/account/user_save_data.h"
#include "economy/transactions/transaction_verification_service.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "engine/device/device.h"
#include "engine/store/store.h"
#include "foundation/lifecycle/play_state.h"
#include "save/migrations/migrations.h"
#include "save/save_system.h"
#include "save/sync/save_data_helper.h"
#include "save/unreadable_records.h"
#include "server/configuration/app_config_root.h"
#include "server/identity/authentification_manager.h"
#include "server/requests/web_request_service.h"
#include "services/notifications/push_notification_manager.h"
#include "start/entry_point.h"
#include "tutorial/tutorial_manager.h"
#include "world/world_save_data.h"

namespace {

constexpr const char* SaveVersion = "SaveVersion";
constexpr const char* IsUserWipe = "IsUserWipe";

PlayerInfoData Identity() {
    PlayerInfoData identity;
    if (SaveSystem::Has(identity.GetSaveKey())) SaveSystem::LoadObject(identity.GetSaveKey(), identity);
    return identity;
}

/// Gets the server id of a player who began before there were such ids, and whom the server knows by an older one.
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

/// Lets a developer begin anew: deletes their city on the device and on the server.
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

/// The first two numbers of a version. What cannot be read counts as 0, and so as old, which is harmless: the
/// migrations leave new records alone.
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

/// Asks the server for records that a played city lacks. Such a city has a record of each manager, and so has each of
/// its worlds. A missing record was stored under a key that is damaged now, and a new player's would take its place, on
/// the server too.
void AskForLostRecords() {
    const std::string mark = SaveKeys::User("SaveMark");  // the server's own record
    // Asks for lost records only if somebody has played on this device. Either of two records proves that, since damage
    // to the file may have destroyed one of them.
    if (!Store::Get().Has(SaveVersion) && !SaveSystem::Has(mark)) return;
    std::vector<std::string> keys = EntryPoint::RecordKeys();
    keys.push_back(mark);
    std::erase(keys, TransactionDataContainer().GetSaveKey());  // each exchange with the server deletes this record

    WorldSaveData worlds;
    const std::string journeys = worlds.GetSaveKey();
    const bool knowsJourneys = SaveSystem::Has(journeys) && SaveSystem::LoadObject(journeys, worlds);
    for (const auto& [name, world] : NamesOf<WorldName>()) {
        const std::string units = SaveKeys::World("UnitsManager", world) + "_WorldUnit";
        if (knowsJourneys && !SaveSystem::Has(units) && !std::ranges::count(worlds.VisitedWorlds(), world))
            std::erase_if(keys, [&](const std::string& key) { return SaveKeys::IsOfWorld(key, world); });
    }
    for (const std::string& key : keys)
        if (!SaveSystem::Has(key)) UnreadableRecords::Want(key);
}

/// The version of the application that wrote the save. The account's record names it too, or a played save that has
/// lost its note of the version would pass for an old one.
std::string VersionOfSave() {
    std::string version = Store::Get().GetText(SaveVersion, "0.0");
    UserSaveData account;
    if (MajorAndMinor(version) == std::pair(0, 0) && PlayState::IsMainTutorialComplete() &&
        SaveSystem::Has(account.GetSaveKey()) && SaveSystem::LoadObject(account.GetSaveKey(), account))
        version = account.DeviceInfo.AppVersion;
    return version;
}

void Migrate() {
    const std::string version = VersionOfSave();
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
    if (PlayState::IsMainTutorialComplete()) {
        if (state == GameState::LoadingFromStart) AskForLostRecords();
        SaveDataHelper::SetWorldSaveData(WorldName::Brannock);
    } else {
        SaveDataHelper::TrySetTutorialData();
        Store::Get().Delete(SaveVersion);
    }
    Migrate();
    _afterLoad = PlayState::OnWorldLoaded().Subscribe(this, [] { SetVersion(Device::Get().AppVersion()); });
}

void MigrationManager::Unload(GameState) {
    PlayState::OnWorldLoaded().Unsubscribe(_afterLoad);
}
