/*
 * Reports social actions, logins, avatar and language changes, and what the player does with
 * windows, panels, cutscenes and notifications. Handlers mostly take the event's name and its
 * parameter, and read the rest, such as the current world or language, from the managers at the
 * moment of the event. Some events are broader than the report, so their handlers first check
 * which panel or window was opened. The report of the first opened road panel also depends on a
 * flag kept in the analytics' `FirstTimes`.
 */
#include "economy/locale/locale_manager.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "server/identity/authentification_manager.h"
#include "server/time/unix_time.h"
#include "services/notifications/push_notification_save_data.h"
#include "services/statistics/handlers/handlers.h"
#include "social/social_data_manager.h"
#include "ui/build/placement/road_select_items.h"
#include "ui/progression/transition_map_window.h"
#include "world/world_manager.h"

namespace StatisticHandlers {

// ---- other players

namespace {

StatisticParameters SocialParameters(const SocialEventData& event) {
    // The event's parameter is a friend's id for the visits and requests below, but
    // `SelectNickname` sends it as the user's name and leaves `friendId` unused.
    const StatisticParameter friendId(Key::Friend::Id, event.Parameter);
    switch (event.Event) {
        case EventType::VisitFriend:
        case EventType::VisitMayor:
            return {friendId, {Key::Friend::MapName, NameOf(WorldManager::CurrentWorldName())}};
        case EventType::SelectNickname:
            return {{Key::User::Name, event.Parameter}};
        case EventType::InviteFriendshipRequest:
            return {friendId};
        case EventType::AcceptFriendRequest:
            return {friendId, {Key::Friend::Amount, SocialDataManager::PlayerProfiles().AllFriendsCount()}};
        // Other social events are still sent by `SocialHandler`, by name and without parameters.
        default:
            return {};
    }
}

}  // namespace

void SocialHandler(Analytics& analytics, const SocialEventData& event) {
    analytics.SendSecondaryFirst(NameOf(event.Event), SocialParameters(event));
}

void ConnectHandler(Analytics& analytics, const AuthorizationEventData& event) {
    using enum ShouldSerializeSocial;
    // Only these three networks have a login report. `Gs`, for example, sends `GP_Login`; for a
    // network outside the list the loop ends with no report and no trace.
    constexpr std::pair<ShouldSerializeSocial, const char*> logins[] = {
        {Fb, "FB_Login"}, {Gs, "GP_Login"}, {GameCenter, "GC_Login"}};
    for (const auto& [social, name] : logins) {
        if (social != event.Social) continue;
        analytics.SendSecondaryFirst(name);
        LeaveTrace(fmt::format("event - {}, {}", NameOf(event.Event), NameOf(event.Social)));
    }
}

void ChooseAvatarHandler(Analytics& analytics, const SimpleEventData& event) {
    // The parameter is the avatar's sid. Its name goes out under the same key that
    // `SelectNickname` uses for the nickname.
    const StatisticParameters avatar{{Key::User::Name, NameOfSid(event.Parameter)}};
    analytics.Secondary.Send(NameOf(event.Event), avatar);
    analytics.Primary.Send(NameOf(event.Event), avatar);
}

// ---- the interface

void RoadBuyPanelHandler(Analytics& analytics, const OpenPanelEventData& event) {
    // The panel test has to come first, because `IsFirstTime` sets the flag as it reads it. In the
    // other order, opening any other panel would use up the single report.
    if (event.Panel.Get<RoadSelectItem>() && IsFirstTime(analytics.FirstTimes.RoadBuyPanelData))
        analytics.SendPrimary(StatisticsEvent::Road::FirstOpen);
}

void TransitionMapHandler(Analytics& analytics, const OpenWindowEventData& event) {
    // The event comes for all kinds of windows; the cast gives null for those that are not the
    // travel map, and nothing is sent.
    if (dynamic_cast<const TransitionMapWindow*>(&event.Window))
        analytics.SendPrimary(StatisticsEvent::Transition::Open, MapName());
}

void RateUsHandler(Analytics& analytics, const SimpleEventData& event) {
    // Zero means that the player gave no rating and is reported as a skip. A parameter of 4 is
    // reported as a rating with 4 stars.
    if (event.Parameter == 0)
        analytics.Secondary.Send(StatisticsEvent::RateWindow::Skip);
    else
        analytics.Secondary.Send(StatisticsEvent::RateWindow::Rate, {{Key::RateUs::Stars, event.Parameter}});
}

void CutSceneSkipHandler(Analytics& analytics, const SimpleEventData& event) {
    analytics.Secondary.Send(NameOf(event.Event), {{Key::CutScene::Id, event.Parameter}});
}

void ChangeLanguageHandler(Analytics& analytics, const EventData& event) {
    // The event is taken as plain `EventData`, which brings no language here, so the locale
    // manager must already hold the new language when the event is published.
    const std::string_view language = NameOf(LocaleManager::CurrentLanguage());
    analytics.Secondary.Send(NameOf(event.Event), {{Key::Base::Language, language}});
    CloudServicesManager::CrashReport.SetCustomKey(NameOf(event.Event), language);
}

void PushNotificationHandler(Analytics& analytics, const PushNotificationEventData& event) {
    StatisticParameters parameters{{Key::Base::EventType, NameOf(event.NotificationData.NotificationEvent)}};
    // Only a click on a notification adds the number of missed days; other notification events
    // carry just their type.
    if (event.Event == EventType::NotificationClick)
        parameters.emplace_back(Key::Base::DaysMissed, UnixTime::MissedDays());
    analytics.Secondary.Send(NameOf(event.Event), parameters);
}

}  // namespace StatisticHandlers
