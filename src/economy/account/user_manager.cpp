/*
 * Runs the account through its life and keeps its levels and calendar. Each `Load` connects the
 * listeners, and some services start only once the world is there; the rest of the setup runs only
 * at the start of the game or with a new save. Level events then copy the current levels from the
 * stock into the record. The town of the last level and the highest level paid together decide
 * which rewards are still due, and where.
 */
#include "economy/account/user_manager.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/clock.h"
#include "engine/device/device.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/level_data_model.h"
#include "monetisation/ads/advertising_service.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "server/time/unix_time.h"
#include "services/notifications/push_notification_permission_service.h"
#include "services/settings/privacy_police_window.h"
#include "ui/framework/windows/unasked_windows.h"
#include "units/save/parcels.h"

namespace {

/// Sends the uncollected rewards of the levels above `paid` to the town in which the player reached them: the next
/// level was reached in another town.
void SendLevelRewards(WorldName town, int paid, int reached) {
    // Stays empty when `paid` equals `reached`. With 4 paid and 6 reached, it gathers the rewards
    // of levels 5 and 6.
    std::vector<ScriptableIntInt> rewards;
    for (const ExperienceLevelData& level : PointerHelper::LoadModel<LevelDataModel>()->GetItem()->ExperienceLevelDatas)
        if (level.Index > paid && level.Index <= reached)
            rewards.insert(rewards.end(), level.Rewards.begin(), level.Rewards.end());
    // Does not refresh the counters on the screen, which would work out the level again while it is being announced.
    StockManager::Transaction().Add(
        {.Materials = Parcels::Forward(town, std::move(rewards)), .IsUnlimited = true, .IsNeedToRefresh = false});
}

}  // namespace

int UserManager::RewardedUserLevel() {
    // No stored value means that nothing is owed, so the current level counts as paid. Without an
    // account both fall back, and the answer is 1.
    return Get(&UserSaveData::RewardedUserLevel, {}).value_or(UserLevel());
}

bool UserManager::IsInLevelTown() {
    const WorldName town = Get(&UserSaveData::LevelTown, WorldName::Undefined);
    // While no town is noted, any town will do.
    return town == WorldName::Undefined || town == SaveSystem::CurrentWorld();
}
void UserManager::SetLevelTown() {
    // The old town and the question whether it is owed must be read before `Set` below, after
    // which the current town is always the level town.
    const WorldName last = Get(&UserSaveData::LevelTown, WorldName::Undefined);
    const bool isOwedElsewhere = !IsInLevelTown();
    Instance()->SaveContainer.Set(&UserSaveData::LevelTown, SaveSystem::CurrentWorld());
    if (!isOwedElsewhere) return;
    // Read before the next line raises it, or the range of levels to pay would be empty.
    const int paid = RewardedUserLevel();
    // From here on these levels count as paid, so the new town does not pay them again.
    SetRewardedUserLevel(UserLevel());
    SendLevelRewards(last, paid, UserLevel());
}

int UserManager::HappinessLevel() {
    const int* level =
        Instance() ? Instance()->SaveContainer.TownHappinessLevels.Find(SaveSystem::CurrentWorld()) : nullptr;
    return level ? *level : 1;
}

// ---- the calendar

bool UserManager::CheckCalendarCountdown() {
    // The stored time is the midnight after the last mark. It begins at 0, so a new player can
    // mark the calendar at once.
    return Get(&UserSaveData::CalendarMidnightCheckIn, 0) < UnixTime::NowTime();
}

// Does not check whether today is marked already: callers ask `CheckCalendarCountdown` first, or
// one day would count twice.
int UserManager::IncrementCalendarCountdown() {
    UserSaveData& save = Instance()->SaveContainer;
    constexpr std::int64_t day = UnixTime::TwentyFourHoursInSeconds;
    // The next midnight in the player's own time zone.
    const std::int64_t zone = Clock::Get().ZoneOffsetSeconds();
    // Shifts to local time so that the division cuts at local midnight, then shifts back. With a
    // zone of 7200 and the time 100000, local is 107200, which lies in day 1; day 2 begins at
    // 172800, so 165600 is stored.
    const std::int64_t local = UnixTime::NowTime() + zone;
    save.Set(&UserSaveData::CalendarMidnightCheckIn, (local / day + 1) * day - zone);
    save.Set(&UserSaveData::CalendarCountdown, save.CalendarCountdown + 1);
    // The field already points to the next day: the first visit raises it from 1 to 2 and answers
    // 1.
    return save.CalendarCountdown - 1;
}

// ---- life

Routine UserManager::Load(GameState state) {
    Initialize(this);
    _mainUi.ForgetAnimations();
    AdvertisingService::SetDependency(SaveContainer);
    OneTimeEvent& loaded = PlayState::OnWorldLoaded();
    if (state == GameState::TransitToNewWorld)
        loaded.Subscribe(this, [] {
            EventListener::OnDataUpdate(VisitLandEventData(EventType::VisitLand, int(SaveSystem::CurrentWorld())));
        });
    // The profile begins to count only when the world is there, so what the load itself puts into
    // the stock is not taken for profit. The subscriptions are kept for `Unload` to cancel.
    _afterLoad = {loaded.Subscribe(this, CheckPrivacy), loaded.Subscribe(this, [this] { _myProfile.Subscribe(); }),
                  loaded.Subscribe(this, [this] { _mainUi.Initialize(); })};
    _events = EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });

    // Going to another town keeps the same account, so what follows is not needed then.
    if (state != GameState::LoadingFromStart && state != GameState::ReloadWithNewSave) co_return;
    _myProfile.Initialize();
    _permission.Initialize();
    _graphicTier.Initialize();
    SaveContainer.Set(&UserSaveData::CurrentAppStore, int(AppConfigRoot::Get().CurrentAppStore));
    SaveContainer.Set(&UserSaveData::DeviceInfo, {Device::Get().AppVersion(), AppConfigRoot::Platform});
}

void UserManager::Unload(GameState) {
    for (const Subscription subscription : _afterLoad) PlayState::OnWorldLoaded().Unsubscribe(subscription);
    EventListener::DataUpdate().Unsubscribe(_events);
    _myProfile.Unsubscribe();
}

void UserManager::HandleEvent(const EventData& event) {
    const auto* levelUp = event.Event == EventType::LevelUp ? event.As<TargetEventData>() : nullptr;
    if (!levelUp) return;
    // Experience belongs to the player and has one level, while happiness below is kept for each
    // town.
    if (AdminDataHelper::IsExperience(levelUp->TargetId))
        SaveContainer.Set(&UserSaveData::UserLevel, StockManager::Levels().Experience().CurrentLevel());
    if (levelUp->TargetId == AdminDataHelper::WorldData().Constant.Happiness) {
        const int level = StockManager::Levels().Happiness().CurrentLevel();
        SaveContainer.TownHappinessLevels[SaveSystem::CurrentWorld()] = SaveContainer.HappinessLevel = level;
        // The line above writes the fields directly instead of through `Set`, so the record has to
        // be marked by hand.
        SaveContainer.SetDirty();
    }
}

void UserManager::CheckPrivacy() {
    // Asks for notifications at once if the terms were accepted before or their window did not
    // open. If it opens, nothing is granted here.
    if (IsPrivacyPoliceAccept() || !UnaskedWindows::Open<PrivacyPoliceWindow>(Unasked::Terms, WindowPriority::High))
        PushNotificationPermissionService::Grant();
}
