/*
 * Holds two separate lists for the device: the notifications with their texts, icons, delay and
 * reward, and the channels. The Describe functions tie the fields to the keys of the data, which
 * often differ from the field names. No field here links a notification to a channel.
 */
#pragma once
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

// The notifications that the device shows while the game is closed.

struct NotificationIcons {
    std::string BigIcon, SmallIcon;
    static void Describe(auto& f) {
        f("big", &NotificationIcons::BigIcon);
        f("small", &NotificationIcons::SmallIcon);
    }
};
struct PushNotificationDataItem {
    std::string Event;                        // the kind of notification
    std::vector<std::string> Message, Title;  // text keys, one of which is chosen
    int Count = 0;
    float Delay = 0;  // days until a comeback reminder, though the file calls them hours
    NotificationIcons Icon;
    // A plain list, so the same sid can stand in two pairs; turning it into a map needs a choice
    // between adding up and refusing duplicates.
    std::vector<ScriptableIntInt> Reward;
    std::string RewardTitle, RewardMessage;
    static void Describe(auto& f) {
        using P = PushNotificationDataItem;
        f("Event", &P::Event);
        f("Message", &P::Message, RowsOrObject);
        f("Title", &P::Title);
        f("Count", &P::Count);
        // The number is bound as it stands, with no conversion here: 3 under "hours" is a Delay of
        // 3, which means three days.
        f("hours", &P::Delay);
        f("Icon", &P::Icon);
        f("Reward", &P::Reward, RowsOrObject | NamesGift);
        f("RewardTitle", &P::RewardTitle);
        f("RewardMessage", &P::RewardMessage);
    }
};
struct PushNotificationChanelData {
    // The spelling with one "n" is also that of the keys below, so a key can be renamed only
    // together with the data.
    int ChanelId = 0;
    std::string Name, Description;
    bool CanShowBadges = false;
    static void Describe(auto& f) {
        using C = PushNotificationChanelData;
        f("ChanelId", &C::ChanelId);
        f("Name", &C::Name);
        f("Description", &C::Description);
        f("CanShowBadges", &C::CanShowBadges);
    }
};
struct PushNotificationData {
    std::vector<PushNotificationDataItem> NotificationData;
    std::vector<PushNotificationChanelData> ChanelDatas;
    static void Describe(auto& f) {
        f("notification", &PushNotificationData::NotificationData, RowsOrObject);
        f("chanel", &PushNotificationData::ChanelDatas, RowsOrObject);
    }
};
class PushNotificationDataModel final : public ScriptableObjectBase<PushNotificationData, PushNotificationData> {};
