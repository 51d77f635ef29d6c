/*
 * Keeps the profile inside the player's account record up to date while the game runs.
 * `Initialize` fills what the server, the device and the defaults supply; `Subscribe` then
 * connects the counters to the timer and the game's events, until `Unsubscribe` cuts them off.
 * Writers reach the record through `Change`, which marks it for saving, except the clock, which
 * writes each second. The player's edits arrive as a whole copy and are merged with the live
 * counters.
 */
#include "economy/account/profile/my_profile_service.h"

#include "economy/account/user_save_data.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/locale/locale_manager.h"
#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "server/identity/authentification_manager.h"
#include "server/time/timer.h"

namespace {
constexpr const char* DefaultNameStart = "Player ";
}

const PlayerProfile& MyProfileService::Data() const {
    return _save.Profile;
}

// Marks the record before the caller writes, so the write has to follow at once. A reference kept
// for later would change the profile without marking it again.
PlayerProfile& MyProfileService::Change() {
    _save.SetDirty();
    return _save.Profile;
}

void MyProfileService::SetName(const std::string& name) {
    EventListener::OnDataUpdate(TargetEventData(EventType::SelectNickname, 0, 1, 0));
    Change().Common.Name = name;
}
void MyProfileService::ApplyDefaultName() {
    Change().Common.Name = DefaultNameStart + AuthentificationManager::ServerId();
}
// Compares only the start of the name, so the default name is recognised whichever id follows it.
bool MyProfileService::HasOwnName() const {
    return !Data().Common.Name.starts_with(DefaultNameStart);
}

void MyProfileService::ApplyChanges(const PlayerProfile& editedProfile) {
    // This refers to the live profile, not to a copy. The comparisons and the two restored values
    // below must be read before `Change() =` overwrites it.
    const PlayerProfile& before = Data();
    if (editedProfile.Common.Name != before.Common.Name)
        EventListener::OnDataUpdate(SocialEventData(EventType::SelectNickname, editedProfile.Common.Name));
    if (editedProfile.View.AvatarId != before.View.AvatarId)
        EventListener::OnDataUpdate(SimpleEventData(EventType::ChooseAvatar, editedProfile.View.AvatarId));
    // Keeps the current counters and level: those of the edited copy are out of date, since the game went on meanwhile.
    PlayerProfile profile = editedProfile;
    profile.Statistics = before.Statistics;
    profile.Common.Level = before.Common.Level;
    Change() = std::move(profile);
    EventListener::OnDataUpdate(EventData(EventType::EditProfile));
}

// ---- life

void MyProfileService::Initialize() {
    // One call marks the record for all the writes in this method.
    PlayerProfile& profile = Change();
    profile.Id = AuthentificationManager::ServerId();
    // Sets a new player's id at the end of the load, during which the server gives it.
    if (profile.Id.empty())
        PlayState::OnWorldLoaded().Subscribe(this, [this] { Change().Id = AuthentificationManager::ServerId(); });
    // These three are written anew each time, so a save that comes from another device or was made
    // in another language does not keep its old values.
    profile.Common.FacebookId = AuthentificationManager::FbProfileId();
    profile.Common.Language = LocaleManager::CurrentLanguage();
    profile.Common.DeviceId = AuthentificationManager::DeviceSystemId();
    if (profile.Common.Name.empty()) ApplyDefaultName();
    // A sid of 0 means that nothing was chosen yet: 0 becomes the default, while any other sid
    // stays as it is.
    const auto choose = [](int& sid, int first) { sid = sid ? sid : first; };
    choose(profile.View.AvatarId, DefaultAvatar);
    choose(profile.View.FrameId, DefaultFrame);
    choose(profile.View.BannerId, DefaultBanner);
    profile.Common.Level = _save.UserLevel;
}

void MyProfileService::Subscribe() {
    // Makes a repeated call harmless: with two subscriptions, every tick would add two seconds and
    // every quest would count twice.
    Unsubscribe();
    Timer::OnTick().Subscribe(this, [this] { UpdateTimeInGame(); });
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
}
void MyProfileService::Unsubscribe() {
    Timer::OnTick().Unsubscribe(this);
    EventListener::DataUpdate().Unsubscribe(this);
}

void MyProfileService::UpdateTimeInGame() {
    // Counts this run of the game only and is not part of the record, unlike `TimeInGame` below.
    ++SessionDuration;
    // Does not mark the record as changed, which would be too much each second: the regular saving stores the time too.
    int& seconds = _save.Profile.Statistics.TimeInGame;
    Increase(seconds);
    // Reports whole minutes of the total time, not of the session: 120 seconds send 2, and 121
    // send nothing.
    if (seconds % 60 == 0) EventListener::OnDataUpdate(SimpleEventData(EventType::MinutesInGame, seconds / 60));
}

void MyProfileService::HandleEvent(const EventData& event) {
    switch (event.Event) {
        case EventType::AddToStock:
            if (const auto* added = event.As<StockAddEventData>()) CountMaterial(added->Sid, added->Amount);
            break;
        case EventType::LevelUp:
            // Happiness raises this event too, but the profile shows only the level of experience.
            if (const auto* levelUp = event.As<TargetEventData>();
                levelUp && AdminDataHelper::IsExperience(levelUp->TargetId)) {
                // Asks the stock for the level instead of `_save.UserLevel`, which `UserManager`
                // updates from the same event: the result does not depend on which listener runs
                // first.
                Change().Common.Level = StockManager::Levels().Experience().CurrentLevel();
                Log::Info("Level up by Exp to {}. When actual data is {}", Data().Common.Level, _save.UserLevel);
            }
            break;
        case EventType::ChangeLanguage:
            Change().Common.Language = LocaleManager::CurrentLanguage();  // friends write to the player in it
            break;
        case EventType::FinishQuest:
            Increase(Change().Statistics.QuestCompleted);
            break;
        case EventType::FinishAchievement:
            Increase(Change().Statistics.AchievementComplete);
            break;
        default:
            break;
    }
}

// Other materials pass both tests by without calling `Change`, so they do not mark the record.
void MyProfileService::CountMaterial(int sid, int amount) {
    if (AdminDataHelper::IsCoin(sid)) Increase(Change().Statistics.CoinsProfit, amount);
    if (AdminDataHelper::IsFood(sid)) Increase(Change().Statistics.FoodProfit, amount);
}

void MyProfileService::SetWorkers(int count) {
    // An unchanged count leaves the record unmarked, which spares a save.
    if (count != Data().Statistics.WorkersAmountAcrossAllMaps) Change().Statistics.WorkersAmountAcrossAllMaps = count;
}
