/*
 * Gives each kind of notification a fixed number and a text name, and defines the ids of the
 * channels. The enum and the table in `Names` have to be kept in step by hand, because `NameOf`
 * and the test commands work with the names.
 */
#pragma once
#include "engine/core/fields.h"

/// The kinds of notifications. Saves store their numbers, design data their names.
enum class NotificationEvent {
    // Counting starts at 1, so a value-initialised field such as `NotificationEvent{}` holds 0,
    // which is none of the kinds.
    ReadyUpgrade = 1,
    ReadyCraft,
    ReadyUpgradeZone,
    TrainCome,
    ReadyReward,
    StartEvent,
    // The explicit 10 leaves 7 to 9 unused, and the kinds below count on from it up to 18. A new
    // kind belongs at the end, since one in the middle would shift numbers that saves already
    // hold.
    StartOffer = 10,
    ComebackRemainder1,
    ComebackRemainder2,
    ComebackRemainder3,
    StartBonusRemainder,
    ReadyPopUpReward,
    ReadyCraftField,
    OrderTable,
    ComebackRemainderSecondSession
};
inline auto Names(NotificationEvent) {
    using enum NotificationEvent;
    return EnumNames<NotificationEvent>{{"ReadyUpgrade", ReadyUpgrade},
                                        {"ReadyCraft", ReadyCraft},
                                        {"ReadyUpgradeZone", ReadyUpgradeZone},
                                        {"TrainCome", TrainCome},
                                        {"ReadyReward", ReadyReward},
                                        {"StartEvent", StartEvent},
                                        {"StartOffer", StartOffer},
                                        {"ComebackRemainder1", ComebackRemainder1},
                                        {"ComebackRemainder2", ComebackRemainder2},
                                        {"ComebackRemainder3", ComebackRemainder3},
                                        {"StartBonusRemainder", StartBonusRemainder},
                                        {"ReadyPopUpReward", ReadyPopUpReward},
                                        {"ReadyCraftField", ReadyCraftField},
                                        {"OrderTable", OrderTable},
                                        {"ComebackRemainderSecondSession", ComebackRemainderSecondSession}};
}

/// The device's channels for notifications, which the player can silence one by one.
namespace NotificationCategory {
inline constexpr const char* GameReminders = "notification.category.game_reminders";
inline constexpr const char* ImportantEvents = "notification.category.important_gaming_events";
}  // namespace NotificationCategory
