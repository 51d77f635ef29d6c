#pragma once
#include <optional>

#include "economy/account/profile/player_profile.h"
#include "gamedata/first_start/first_start_models.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "gamedata/world_name.h"
#include "save/ban_status.h"
#include "save/save_object.h"

/// How finely the device can draw the game. `None`: not known yet.
enum class GraphicUserTier { None, Low, Medium, High };
inline auto Names(GraphicUserTier) {
    using enum GraphicUserTier;
    return EnumNames<GraphicUserTier>{{"None", None}, {"Low", Low}, {"Medium", Medium}, {"High", High}};
}

struct UserGraphicParams {
    GraphicUserTier UserGraphicTier = GraphicUserTier::None;
    static void Describe(auto& f) { f("UserGraphicTier", &UserGraphicParams::UserGraphicTier); }
};
/// When the player last got a currency for watching a video.
struct BankAdvertisingRewardCooldown {
    int Id = 0, CurrencySid = 0;
    std::int64_t LastRewardTime = 0;
    static void Describe(auto& f) {
        using B = BankAdvertisingRewardCooldown;
        f("Id", &B::Id);
        f("CurrencySid", &B::CurrencySid);
        f("LastRewardTime", &B::LastRewardTime);
    }
};
struct AppDeviceInfo {
    std::string AppVersion, Platform;
    static void Describe(auto& f) {
        f("AppVersion", &AppDeviceInfo::AppVersion);
        f("Platform", &AppDeviceInfo::Platform);
    }
    friend bool operator==(const AppDeviceInfo&, const AppDeviceInfo&) = default;
};

class UserSaveData final : public SaveRecord<UserSaveData> {
public:
    /// Creates the account of a new player.
    UserSaveData();

    std::vector<PermissionData> PermissionDatas;
    ::UserGraphicParams UserGraphicParams;
    std::int64_t CalendarMidnightCheckIn = 0;  // when the calendar may be marked again
    int CalendarCountdown = 1;                 // 1 plus the days marked
    bool IsUserClickedDontShowAgain = false;   // no more asking for a rating
    bool IsRateWindowWasShown = false;
    bool IsPrivacyPoliceAccept = false;
    std::string DeviceName;  // the device's model when the player began
    int UserLevel = 1;
    int HappinessLevel = 1;                          // the one announced last, in whichever town
    OrderedMap<WorldName, int> TownHappinessLevels;  // a town that is not listed announces its level once more
    bool IsPaying = false;                           // the player has bought something for real money
    ::BanStatus BanStatus = ::BanStatus::Null;
    OrderedMap<MainInterfaceElement, bool> MainInterfaceElementsState;  // true when unlocked
    std::int64_t LastRateUsNotificationTime;                            // when the last low rating was given
    int CurrentUserGameRate = 0;                                        // the player's rating, in stars
    int NotificationsDayInterval = 1;                                   // days until the player is reminded to rate
    std::vector<::BankAdvertisingRewardCooldown> BankAdvertisingRewardCooldown;
    int CurrentAppStore = 0;  // the store that the game came from
    AppDeviceInfo DeviceInfo;
    PlayerProfile Profile;
    /// The highest level whose reward the player has got: the window that pays may still be waiting when the game ends.
    /// Without a value, the player has got everything.
    std::optional<int> RewardedUserLevel;
    /// The town where the player reached the last level, which gets the level's reward.
    WorldName LevelTown = WorldName::Undefined;

    using SaveRecord::SetDirty;
    /// Changes a field and stores the account at the end of the frame: `save.Set(&UserSaveData::IsPaying, true)`.
    template <class V>
    void Set(V UserSaveData::*field, std::type_identity_t<V> value) {
        Change(this->*field, std::move(value));
    }

    std::string GetSaveKey() const override { return SaveKeys::User("UserManager"); }
    static void Describe(Fields<UserSaveData>& f);
};
