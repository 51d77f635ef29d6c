#include "ui/social/friends/sync_messages_indicator.h"

#include "engine/core/clock.h"
#include "server/reachability/internet_reachability_manager.h"
#include "social/social_data_manager.h"
#include "ui/framework/animations/attention_animations.h"

void SyncMessagesIndicator::OnUpdate() {
    const bool isPulled = _scroll->Content()->AnchoredPosition().y <= _contentAnchorPosYForSync;
    if (isPulled && InternetReachabilityManager::IsOnline()) StartSync();
}

void SyncMessagesIndicator::OnDisable() {
    // Hides the spinner together with the list, which ends the spinner's routine. The request goes on, and its messages
    // still arrive.
    if (_indicator) _indicator->GetObject().SetActive(false);
}

void SyncMessagesIndicator::StartSync() {
    if (!_run.IsRunning()) _run = Start(RequestMessages());
}

Routine SyncMessagesIndicator::RequestMessages() {
    const double earliestEnd = Clock::Get().RealTime() + _maxCooldownDelay;
    _indicator->GetObject().SetActive(true);
    _indicator->Play();
    co_await SocialDataManager::SyncMessages().Sync();
    co_await SocialDataManager::FriendListRequest().UpdateMissingProfiles();
    if (const double left = earliestEnd - Clock::Get().RealTime(); left > 0) co_await RealSeconds(left);
    SyncCompleted.Raise();
    _indicator->GetObject().SetActive(false);
}

void SyncMessagesIndicator::Describe(Fields<SyncMessagesIndicator>& f) {
    f("scroll", &SyncMessagesIndicator::_scroll);
    f("indicator", &SyncMessagesIndicator::_indicator);
    f("contentAnchorPosYForSync", &SyncMessagesIndicator::_contentAnchorPosYForSync);
    f("maxCooldownDelay", &SyncMessagesIndicator::_maxCooldownDelay);
}
