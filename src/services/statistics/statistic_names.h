/*
 * Gives the texts of the analytics as constants, with event names under `StatisticsEvent` and
 * parameter keys under `StatisticParam`. Code uses the path, such as `StatisticParam::Quest::Id`,
 * and the text behind it is "quest_id", so a path can be renamed freely while its text stays. The
 * constants are plain pointers: `==` between two of them compares addresses, so compare the texts
 * through `std::string_view`.
 */
#pragma once

// What the analytics services call events and parameters. Charts are built on these texts, so they never change.

/// Events that are not named after the `EventType` that causes them.
namespace StatisticsEvent {
// The underscore at the end of the second text belongs to it.
inline constexpr const char *AppOpen = "AppOpen", *Tutorial = "Tutorial_step_";
namespace Level {
inline constexpr const char *Up = "Level_up", *X = "Level";
}
namespace Payment {
// The second text contains the first, so the test question `get analytics Payment` finds both
// events.
inline constexpr const char *All = "Payment", *First = "First_Payment";
}
namespace Currency {
inline constexpr const char *Spent = "SpentCurrency", *Earned = "EarnedCurrency";
}
namespace RateWindow {
inline constexpr const char *Rate = "RateWindow.Rate", *Skip = "RateWindow.Skip";
}
namespace Primary {
// "app_open" and the "AppOpen" above are two different names: the case and the underscore count.
inline constexpr const char *OnGameLoaded = "app_open", *ConnectToServer = "login",
                            *CompleteRegistration = "Completed_Registration";
}
namespace Transition {
inline constexpr const char* Open = "OpenTransitionMap";
}
namespace Transition::Tile {
// A search for "Select" finds only the first, since the second has a small "s" in "Deselect".
inline constexpr const char *Select = "OnMapTileSelect", *Deselect = "OnMapTileDeselect";
}
namespace Road {
inline constexpr const char *FirstBuy = "OnFirstRoadBuy", *FirstOpen = "OnFirstOpenRoadBuyPanel";
}
}  // namespace StatisticsEvent

namespace StatisticParam {
namespace Base {
inline constexpr const char *EventType = "event_type", *Place = "place", *Language = "language", *Amount = "amount",
                            *ListOfItems = "list_of_items", *SecondsInGame = "seconds_in_game",
                            *ExperienceGet = "experience_get", *DaysMissed = "days_missed";
}
namespace Base::Primary {
// A nested namespace doesn't take over the constants around it: `Base::Primary::Amount` doesn't
// compile, `Base::Amount` does.
inline constexpr const char *PlayDay = "play_day", *SessionNumber = "session_number", *StatisticType = "statistic_type";
}
namespace User {
inline constexpr const char *Level = "player_lvl", *Name = "name";
}
namespace Friend {
inline constexpr const char *Id = "friend_id", *Amount = "friend_amount", *MapName = "friend_map_name";
}
namespace Map {
inline constexpr const char* Name = "map_name";
}
namespace Quest {
inline constexpr const char *Id = "quest_id", *MissionId = "mission_id", *CompletedCount = "count_of_completed_quests";
}
namespace Payment {
// The spelling varies between groups, here "orderID" but "quest_id" above. Making it uniform would
// change the texts.
inline constexpr const char *OrderId = "orderID", *TransactionId = "transactionID", *PriceInUsd = "event_value_in_usd";
}
namespace Payment::InApp {
inline constexpr const char *Name = "inAppName", *Price = "inAppPrice", *CurrencyIsoCode = "inAppCurrencyISOCode";
}
namespace Currency {
inline constexpr const char *Name = "currency_name", *OnBalance = "currency_balance";
}
namespace SmartInvader {
inline constexpr const char *StoryId = "id_story", *UserChoice = "user_choice";
}
namespace Unit {
// `Unit::Name` and `User::Name` are both "name". If one event carried both, the simulated journal
// would keep only the later value.
inline constexpr const char *Sid = "unit_sid", *Name = "name", *Type = "building_type",
                            *NextLevel = "new_building_level";
}
namespace Unit::Crafting {
inline constexpr const char *Id = "crafting_id", *ItemName = "item_name", *ItemAmount = "item_amount";
}
namespace Unit::SpeedUp {
inline constexpr const char *Cost = "cost", *SpeedUpTime = "speed_up_time";
}
namespace FreeReward {
inline constexpr const char *WishId = "wish_id", *Name = "reward_name", *Number = "reward_number",
                            *RewardDay = "reward_day", *HoursOffline = "hours_offline";
}
namespace Offer {
inline constexpr const char *Id = "id_offer", *Type = "offer_type";
}
namespace Offer::StartParam {
inline constexpr const char *Event = "start_param_event", *Target = "start_param_target";
}
namespace CutScene {
inline constexpr const char* Id = "cutscene_id";
}
namespace RateUs {
inline constexpr const char* Stars = "stars";
}
namespace RewardOnTimer {
inline constexpr const char* Action = "action";
}
}  // namespace StatisticParam
