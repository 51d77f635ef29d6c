/*
 * Carries a visit from setting out to coming home, and keeps count of the help that a guest may
 * give. `SetOut` notes the next host, `SetPlayerId` makes them the current one and allots actions,
 * `TrySpent` uses these up, and `ReloadGuestActions` renews them for a new day and closes the week
 * when it is over. The host's id lives in `PlayState`; the counters live in the save, which has to
 * be marked dirty when they change.
 */
#include "social/visit_friend_service.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/offers/reward_models.h"
#include "gamedata/world_name.h"
#include "save/save_system.h"
#include "social/social_data_manager.h"
#include "start/entry_point.h"
#include "ui/framework/toast_message.h"
#include "units/actions/guest_unit_action.h"
#include "units/save/parcels.h"

// ---- the visit

void VisitFriendService::SetPlayerId(const std::string& id, SaveTexts friendSave) {
    PlayState::Get().Host = id;
    _friendSave = std::move(friendSave);
    if (id.empty()) return;
    // Looks the profile up again, since it may have arrived after the player set out. The copy
    // made next keeps the current host apart from a later `_nextHost`.
    SetOut(id);
    _playerProfile = _nextHost;
    AssignGuestActions();
}

void VisitFriendService::AssignGuestActions() {
    GuestData& guest = _profilesService.GetGuestDataById(PlayerId());
    // The flag tells used-up actions from actions never allotted, as both show a count of 0.
    // Without it, a friend whose 5 actions are spent would get 5 more on the next visit that day.
    if (guest.AvailableGuestActionsCount != 0 || guest.IsGuestActionAssigned) return;
    // With 3 actions left for the day, this friend gets 3 instead of 5.
    guest.AvailableGuestActionsCount = std::min(EveryDayGuestActionCount, _save.GuestActionPerDay);
    guest.IsGuestActionAssigned = true;
    _save.SetDirty();
}

void VisitFriendService::SetOut(const std::string& id) {
    const ::PlayerProfile* profile = _profilesService.GetById(id);
    _nextHost = profile ? std::optional(*profile) : std::nullopt;
}

PlayerProfile VisitFriendService::Stranger() {
    ::PlayerProfile stranger;
    stranger.Common.Name = PointerHelper::LoadLocale("flash:1544696120");
    stranger.Common.Level = 1;
    return stranger;
}

void VisitFriendService::OnWorldLoadedWhenVisitPlayer() {
    _friendSave = {};
    const bool isMayor = PlayerId() == SocialDataManager::MayorId;
    EventListener::OnDataUpdate(SocialEventData(isMayor ? EventType::VisitMayor : EventType::VisitFriend, PlayerId()));
}

Routine VisitFriendService::ReturnHome() {
    return EntryPoint::LoadNewWorld(WorldName::Brannock);
}

// ---- help

const GuestData& VisitFriendService::Guest() const {
    // Static because the function returns a reference, which must outlive the call. Code that
    // changes a record goes through `GetGuestDataById` instead.
    static const GuestData atHome;
    return PlayerId().empty() ? atHome : _profilesService.GetGuestDataById(PlayerId());
}

bool VisitFriendService::IsAvailableGuestAction() const {
    return Guest().AvailableGuestActionsCount > 0;
}
bool VisitFriendService::IsMaxGuestActionsPerDayReached() const {
    return _save.GuestActionPerDay < 1;
}
bool VisitFriendService::IsPreviouslyClicked(int idOfClickedBuilding) const {
    return std::ranges::count(Guest().ClickedBuildingsIds, idOfClickedBuilding) > 0;
}

void VisitFriendService::LimitGuestActions(int most) {
    if (Guest().AvailableGuestActionsCount <= most) return;
    // Only this friend's actions are cut. The day's total stays as it is, so what cannot be used
    // here remains for other friends.
    _profilesService.GetGuestDataById(PlayerId()).AvailableGuestActionsCount = most;
    _save.SetDirty();
    OnSpentGuestAction.Raise();
}

bool VisitFriendService::TrySpent(int idOfClickedUnit) {
    if (!IsAvailableGuestAction()) return false;
    GuestData& guest = _profilesService.GetGuestDataById(PlayerId());
    // One action moves three counters: from 5 for the friend, 60 for the day and 0 for the week to
    // 4, 59 and 1. The event follows last, so that its listeners read the new numbers.
    guest.ClickedBuildingsIds.push_back(idOfClickedUnit);
    --guest.AvailableGuestActionsCount;
    Increase(_save.GuestActionPerDay, -1);
    Increase(_save.SpentGuestActionPerWeek);
    _save.SetDirty();
    OnSpentGuestAction.Raise();
    return true;
}

void VisitFriendService::OnNewDay() {
    // Has to come before `AssignGuestActions`, which does nothing while the friend's record is
    // still marked as assigned.
    ReloadGuestActions();
    if (PlayerId().empty()) return;
    AssignGuestActions();
    OnSpentGuestAction.Raise();
    if (PlayState::IsWorldLoaded()) GuestUnitAction::SetRandomGuestAction();
}

void VisitFriendService::OnHome() {
    // The exchange clears the counter, so the same days are not renewed twice. An absence of 30
    // days counts as 8, which is enough to pass the end of the week from any day in it.
    const int days = std::min(std::exchange(_save.DaysBegunAsGuest, 0), GuestActionDayRefresh + 1);
    for (int day = 0; day < days; ++day) ReloadGuestActions();
}

void VisitFriendService::ReloadGuestActions() {
    // Everything but the id returns to its default: clicked buildings, remaining actions and the
    // assigned flag.
    for (GuestData& guest : _save.FriendGuestDatas) guest = {.Id = guest.Id};
    _save.GuestActionPerDay = MaxGuestActionsPerDay;
    Increase(_save.DayForRefreshFriendGuestAction);
    const bool areAllTaken = _save.FriendGuestRewardGiftCounter == std::ssize(GuestRewards());
    // The day was counted just above, so after a reset seven renewals bring it to 7 and the eighth
    // closes the week. Once all rewards are taken, the next renewal closes it early.
    if (_save.DayForRefreshFriendGuestAction > GuestActionDayRefresh || areAllTaken) {
        // Checked before the loop, which leaves no earned reward behind to test for.
        if (CanGetReward() && SaveSystem::CurrentWorld() == WorldName::Brannock)
            ToastMessage::Show(PointerHelper::LoadLocale("visit:weekPaid"));
        while (CanGetReward()) UpdateFriendGuestActionCounter();  // rewards that were earned and not collected
        // Must follow the loop: `CanGetReward` reads two of these counters, and clearing them
        // first would lose the unpaid rewards.
        _save.FriendGuestRewardGiftCounter = _save.SpentGuestActionPerWeek = _save.DayForRefreshFriendGuestAction = 0;
    }
    _save.SetDirty();
}

// ---- the week's rewards

const std::vector<GuestRewardDataItem>& VisitFriendService::GuestRewards() {
    static const std::vector<GuestRewardDataItem> none;
    const auto* model = PointerHelper::LoadModel<GuestRewardDataModel>();
    return model ? model->GetCollection() : none;
}

int VisitFriendService::SpentGuestActionPerWeek() const {
    return _save.SpentGuestActionPerWeek;
}
int VisitFriendService::FriendGuestRewardGiftCounter() const {
    return _save.FriendGuestRewardGiftCounter;
}

bool VisitFriendService::CanGetReward() const {
    const auto next = std::size_t(_save.FriendGuestRewardGiftCounter);
    // `Count` is compared with the whole week's help, which taking a reward does not lower. If the
    // first two rewards needed 5 and 15, 12 actions would earn the first and leave 3 to go for the
    // second.
    return next < GuestRewards().size() && _save.SpentGuestActionPerWeek >= GuestRewards()[next].Count;
}

bool VisitFriendService::UpdateFriendGuestActionCounter() {
    if (_save.FriendGuestRewardGiftCounter >= std::ssize(GuestRewards())) Log::Info("GuestCounter Max");
    if (!CanGetReward()) return false;
    // The number of rewards taken is also the index of the next: with 2 taken, this pays the one
    // at index 2 and leaves the counter at 3.
    const GuestRewardDataItem& reward = GuestRewards()[std::size_t(_save.FriendGuestRewardGiftCounter++)];
    _save.SetDirty();
    // Sends the week's rewards for visiting friends to the player's first world, where all visits begin: the week may
    // end while the player is in another world.
    StockManager::Transaction().Add(
        {.Materials = Parcels::Forward(WorldName::Brannock, reward.RewardDictionary), .IsUnlimited = true});
    return true;
}
