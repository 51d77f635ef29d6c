/*
 * Turns four lists of manager classes into two things: the ordered type lists that bring the
 * managers up, and the keys of the save records those managers own. Both come from the same `List`
 * declarations, so adding a manager to a list adds its keys as well. `RecordKeysOf` has one
 * overload for managers with a single kind of record and others for those with several. The
 * concept checks at compile time that a manager with records has such an overload. `RecordKeys`
 * and `GetAllManagers` then join the lists and filter out what stays on the device.
 */
#include "start/managers_keeper.h"

#include <algorithm>
#include <iterator>

#include "activities/annex_manager.h"
#include "activities/mission_house_manager.h"
#include "activities/order_table_manager.h"
#include "activities/port_manager.h"
#include "activities/smart_invader_manager.h"
#include "activities/wildlife_managers.h"
#include "content/addressables/addressable_manager.h"
#include "content/content_manager.h"
#include "economy/account/user_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/locale/locale_manager.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/loading_manager.h"
#include "foundation/pool/pool_objects_manager.h"
#include "monetisation/ab_test_manager.h"
#include "monetisation/ads_manager.h"
#include "monetisation/iap_manager.h"
#include "monetisation/offer_manager.h"
#include "monetisation/popup_window_manager.h"
#include "monetisation/vip_manager.h"
#include "progression/admin_reward_manager.h"
#include "progression/daily_reward_manager.h"
#include "progression/quest_manager.h"
#include "progression/quests/quest_collection_save_service.h"
#include "progression/returning_player_reward_manager.h"
#include "progression/road_map_manager.h"
#include "progression/search_system.h"
#include "progression/updates_manager.h"
#include "roads/cars_citizen_move_manager.h"
#include "save/migrations/migration_manager.h"
#include "save/savable.h"
#include "save/save_system.h"
#include "save/sync/request_saved_data_manager.h"
#include "server/identity/authentification_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/time/unix_time.h"
#include "services/notifications/push_notification_manager.h"
#include "services/statistics/statistics_manager.h"
#include "shop/shop_manager.h"
#include "social/facebook_manager.h"
#include "social/game_service_provider_manager.h"
#include "social/social_data_manager.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "units/save/parcels.h"
#include "units/units_manager.h"
#include "units/workers/techno_manager.h"
#include "world/grid_manager.h"
#include "world/world_manager.h"

namespace {

// ---- the keys of each manager's records, in all worlds; a list of records stands for all records that it names

using Keys = std::vector<std::string>;

// Deduces the record's type from the manager's base class and builds an empty record just to ask
// for its key. The pointer serves only to select the overload and may be null. Overloads must
// stand above the concept and `List`, as ordinary name lookup in those templates sees only earlier
// declarations.
template <class TManager, class TRecord>
Keys RecordKeysOf(const SingleSavableRepresentative<TManager, TRecord>*) {
    return SaveKeys::InAllWorlds(TRecord().GetSaveKey());
}
// Neither key is multiplied by world, unlike in the general case.
Keys RecordKeysOf(const QuestManager*) {
    return {QuestSaveData().GetSaveKey(), QuestCollectionSaveService::CollectionKey};
}
// Combines one key for each world's stock with a single key for what the user holds across worlds.
Keys RecordKeysOf(const StockManager*) {
    Keys keys = SaveKeys::InAllWorlds(StockSaveDataWorld().GetSaveKey());
    keys.push_back(StockSaveDataUser().GetSaveKey());
    return keys;
}
Keys RecordKeysOf(const UnitsManager*) {
    Keys keys{ParcelSaveData().GetSaveKey()};
    // Each world's stock key yields two keys, one per suffix. If `InAllWorlds` gives three keys,
    // the result has 1 + 3 * 2 = 7.
    for (const std::string& stock : SaveKeys::InAllWorlds(StockUnitsData().GetSaveKey()))
        for (const char* part : {"", "_WorldUnit"}) keys.push_back(stock + part);
    return keys;
}

/// True for a type of manager that has no records, or that can name the keys of its records and check them.
template <class T>
concept KnowsItsRecords = !std::derived_from<T, ISavableV2> || requires(const T* manager) {
    // Neither expression in this block is run. The compiler only checks that both would be valid
    // calls.
    T::CheckRecords();
    RecordKeysOf(manager);
};

/// Managers in the order of their loading.
template <KnowsItsRecords... T>
struct List {
    static ManagersKeeper::Types Types() { return {&TypeOfManager<T>()...}; }
    // The fold over the comma works from left to right, so keys are appended in the order of the
    // list.
    static void AddRecordKeys(Keys& keys) { (AddKeysOf<T>(keys), ...); }

private:
    template <class TManager>
    static void AddKeysOf(Keys& keys) {
        // Has to be `if constexpr`: a manager without records may have no matching `RecordKeysOf`,
        // and an ordinary `if` would still have to compile the call.
        if constexpr (std::derived_from<TManager, ISavableV2>)
            std::ranges::copy(RecordKeysOf(static_cast<const TManager*>(nullptr)), std::back_inserter(keys));
    }
};

using Preload = List<AddressableManager, PoolObjectsManager, CloudServicesManager, TutorialManager, MigrationManager,
                     AudioManager, LoadingManager, LocaleManager, WindowManager>;
using OfServer =
    List<InternetReachabilityManager, AuthentificationManager, UnixTime, UserManager, ContentManager,
         RequestSavedDataManager, StatisticsManager, SocialDataManager, FacebookManager, GameServiceProviderManager>;
using OfUser = List<PushNotificationManager, AbTestManager, TechnoManager, QuestManager, VipManager, UpdatesManager,
                    DailyRewardManager, AdminRewardManager, ReturningPlayerRewardManager>;
using OfWorld = List<WorldManager, TransactionVerificationManager, StockManager, ShopManager, CarsCitizenMoveManager,
                     GridManager, UnitsManager, AnimalsManager, MapAnimationManager, OrderTableManager,
                     MissionHouseManager, SmartInvaderManager, PortManager, OfferManager, AnnexManager,
                     PopupWindowManager, RoadMapManager, IapManager, AdsManager, CutSceneManager, SearchSystem>;

}  // namespace

using Types = ManagersKeeper::Types;

// These lists are filled during static initialisation, so the static initialisers of other source
// files can't rely on them.
const Types ManagersKeeper::PreloadManagerTypes = Preload::Types();
const Types ManagersKeeper::ServerManagerTypes = OfServer::Types();
const Types ManagersKeeper::UserManagerTypes = OfUser::Types();
const Types ManagersKeeper::WorldManagerTypes = OfWorld::Types();
// `ContentManager` also stands in the server list and is loaded from there. This list filters
// `GetAllManagers`, while `RecordKeys` judges each key by `IsOfDevice`.
const Types ManagersKeeper::IgnoreToSendToServerManagerTypes = List<ContentManager>::Types();

std::vector<std::string> ManagersKeeper::RecordKeys() {
    Keys keys;
    for (const auto add :
         {Preload::AddRecordKeys, OfServer::AddRecordKeys, OfUser::AddRecordKeys, OfWorld::AddRecordKeys})
        add(keys);
    std::erase_if(keys, SaveSystem::IsOfDevice);
    return keys;
}

// Joins the lists in another order than `RecordKeys` does, so positions in the two results don't
// correspond.
Types ManagersKeeper::GetAllManagers() {
    Types all;
    for (const Types* list : {&ServerManagerTypes, &PreloadManagerTypes, &WorldManagerTypes, &UserManagerTypes})
        all.insert(all.end(), list->begin(), list->end());
    // Compares addresses, which relies on `TypeOfManager` returning the same object for a type
    // each time.
    std::erase_if(all, [](const ManagerType* type) {
        return std::find(IgnoreToSendToServerManagerTypes.begin(), IgnoreToSendToServerManagerTypes.end(), type) !=
               IgnoreToSendToServerManagerTypes.end();
    });
    return all;
}
