#pragma once
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

// What the device tells the player while the game is away.

struct NotificationIcons {
    std::string BigIcon, SmallIcon;
    static void Describe(Fields<NotificationIcons>& f) {
        f("big", &NotificationIcons::BigIcon)("small", &NotificationIcons::SmallIcon);
    }
};
struct PushNotificationDataItem {
    std::string Event;                        // the kind of notification
    std::vector<std::string> Message, Title;  // text keys to choose from
    int Count = 0;
    float Delay = 0;  // hours
    NotificationIcons Icon;
    std::vector<ScriptableIntInt> Reward;
    std::string RewardTitle, RewardMessage;
    static void Describe(Fields<PushNotificationDataItem>& f) {
        using P = PushNotificationDataItem;
        f("Event", &P::Event)("Message", &P::Message, RowsOrObject)("Title", &P::Title)("Count", &P::Count)(
            "hours", &P::Delay)("Icon", &P::Icon)("Reward", &P::Reward, RowsOrObject)("RewardTitle", &P::RewardTitle)(
            "RewardMessage", &P::RewardMessage);
    }
};
struct PushNotificationChanelData {
    int ChanelId = 0;
    std::string Name, Description;
    bool CanShowBadges = false;
    static void Describe(Fields<PushNotificationChanelData>& f) {
        using C = PushNotificationChanelData;
        f("ChanelId", &C::ChanelId)("Name", &C::Name)("Description", &C::Description)("CanShowBadges",
                                                                                      &C::CanShowBadges);
    }
};
struct PushNotificationData {
    std::vector<PushNotificationDataItem> NotificationData;
    std::vector<PushNotificationChanelData> ChanelDatas;
    static void Describe(Fields<PushNotificationData>& f) {
        f("notification", &PushNotificationData::NotificationData, RowsOrObject)(
            "chanel", &PushNotificationData::ChanelDatas, RowsOrObject);
    }
};
class PushNotificationDataModel final : public ScriptableObjectBase<PushNotificationData, PushNotificationData> {};
