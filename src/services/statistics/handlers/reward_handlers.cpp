/*
 * Reports rewards from advertisements, gifts, the calendar, wishes, timers and the administration.
 * Each handler builds a parameter list from the event, adds the fields that only some event types
 * have, and sends it under the event's name. `RewardOnTimerHandler` alone depends on earlier
 * calls, through a flag that limits one of its actions to a single report.
 */
#include "economy/account/user_manager.h"
#include "monetisation/ads/ads_type.h"
#include "progression/daily_reward_manager.h"
#include "services/statistics/handlers/handlers.h"

namespace StatisticHandlers {

void AdsHandler(Analytics& analytics, const AdsEventData& event) {
    const std::string_view name = NameOf(event.Event);
    const StatisticParameters place{{Key::Base::Place, NameOf(event.AdsType)}};
    const StatisticParameters reward =
        event.Reward.size() == 1 ? StatisticParameters{{NameOfSid(event.Reward[0].Key), event.Reward[0].Value}}
                                 : ListOfItems(event.Reward);
    // Only a reward that was received counts as a completed view for the attribution service;
    // other advertisement events go just to the two services below.
    if (event.Event == EventType::GetAdsReward)
        analytics.Attribution.Send(name, analytics.Attribution.Token.CompletedViewAds);
    analytics.Secondary.Send(name, place + reward + MapName());
    analytics.SendPrimary(name, place + MapName() + reward);
}

void FreeRewardHandler(Analytics& analytics, const FreeRewardEventData& event) {
    StatisticParameters parameters{{Key::FreeReward::Name, NameOfSid(event.Reward.Key)},
                                   {Key::Base::Amount, event.Reward.Value}};
    // A reward for connecting an account has no number. `GetTimeBonus` passes both tests, so it
    // carries the number and the day since the first session.
    if (event.Event != EventType::RewardFromConnectFacebook)
        parameters.emplace_back(Key::FreeReward::Number, event.Parameter);
    if (event.Event == EventType::GetTimeBonus)
        parameters.emplace_back(Key::FreeReward::RewardDay, DailyRewardManager::DaySinceFirstSession());
    analytics.SendSecondaryFirst(NameOf(event.Event), parameters);
}

void MarkCalendarHandler(Analytics& analytics, const SimpleEventData& event) {
    analytics.SendSecondaryFirst(NameOf(event.Event), {{Key::FreeReward::Number, event.Parameter}});
}

void WishCompleteHandler(Analytics& analytics, const WishEventData& event) {
    analytics.Secondary.Send(NameOf(event.Event), {{Key::FreeReward::WishId, event.WishId},
                                                   {Key::Base::SecondsInGame, UserManager::MyProfile().TimeInGame()}});
    LeaveTrace(fmt::format("event {}, {}", NameOf(event.Event), event.WishId));
}

void RewardOnTimerHandler(Analytics& analytics, const RewardOnTimerEventData& event) {
    using Action = RewardOnTimerEventData::ActionType;
    const Action action = event.CurrentActionType;
    // The action is tested first so that only a view sets the flag. The first view is sent and
    // later ones are dropped, while other actions are sent each time.
    if (action == Action::View && !IsFirstTime(analytics.FirstTimes.RewardOnTimerViewData)) return;
    analytics.Secondary.Send(NameOf(event.Event), {{Key::RewardOnTimer::Action, NameOf(action)}});
}

void AdministrationRewardHandler(Analytics& analytics, const AdministrationRewardEventData& event) {
    StatisticParameters parameters = ListOfItems(event.Reward);
    // The parameter is read as hours offline only for a returning player; for other rewards it is
    // left out.
    if (event.Event == EventType::GetReturningReward)
        parameters.emplace_back(Key::FreeReward::HoursOffline, event.Parameter);
    analytics.SendSecondaryFirst(NameOf(event.Event), parameters);
}

}  // namespace StatisticHandlers
