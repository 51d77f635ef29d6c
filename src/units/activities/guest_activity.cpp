/*
 * Lets a visitor help at a building once per offer and pays the world's guest reward for it. Start
 * opens the offer by a flag, which GiveReady and ImmediatelyCompleteProcess check and clear. The
 * visit's guest actions are shared by the whole map, so spending the last one withdraws the offers
 * at the other units too.
 */
#include "units/activities/guest_activity.h"

#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "social/social_data_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/visits/guest_reward_window.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

void GuestActivity::Start() {
    if (_unit.ReplaceComponent->OnUndiscoveredTerritory()) return;
    // An empty guest reward keeps the flag false, so GiveReady then spends nothing.
    _isClickAvailable = !WorldManager::WorldData().GuestReward.empty();
    if (SocialDataManager::VisitFriend()->IsAvailableGuestAction())
        _unit.NotificationComponent->StartByGuestState();
    else
        _unit.NotificationComponent->CompleteByGuestState();
}

void GuestActivity::ImmediatelyCompleteProcess() {
    if (!_isClickAvailable) return;
    _isClickAvailable = false;
    _unit.NotificationComponent->CompleteByGuestState();
}

void GuestActivity::GiveReady() {
    VisitFriendService& visit = *SocialDataManager::VisitFriend();
    // The flag is checked first: a withdrawn offer must not spend one of the visit's actions.
    if (!_isClickAvailable || !visit.TrySpent(_unit.UnitData.Id())) return;
    StockManager::Transaction().Add({.Materials = WorldManager::WorldData().GuestReward,
                                     .RewardParams = _unit.RewardParams(),
                                     .TransactionContext = {{.EventType = EventType::GuestAction}}});
    if (!visit.IsAvailableGuestAction()) {
        WindowManager::AddUnique<GuestRewardWindow>(WindowPriority::High);
        SetCompleteGuestActionForAllMap();
    }
    _isClickAvailable = false;
    _unit.NotificationComponent->StartByGuestState();
    AudioManager::SfxPlayer.Play("Button3");
}

void GuestActivity::SetCompleteGuestActionForAllMap() {
    for (const UnitBase* unit : UnitsManager::GetMany.All())
        if (unit->GuestActivity) unit->GuestActivity->ImmediatelyCompleteProcess();
}
