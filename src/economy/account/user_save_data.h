#pragma once
#include <optional>

#include "economy/account/profile/player_profile.h"
#include "gamedata/first_start/first_start_models.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "gamedata/world_name.h"
#include "save/ban_status.h"
#include "save/save_object.h"

/// How much the device can draw. None: not known yet.
enum class GraphicUserTier { None, Low, Medium, High };
inline auto Names(GraphicUserTier) {
    using enum GraphicUserTier;
    return EnumNames<GraphicUserTier>{{"None", None}, {"Low", Low}, {"Medium", Medium}, {"High", High}};
}

struct UserGraphicParams {
    GraphicUserTier UserGraphicTier = GraphicUserTier::None;
    static void Describe(auto& f) { f("UserGraphicTier", &UserGraphicParams::UserGraphicTier); }
};
/// When a currency was last given for a video.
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

/// The player's account.
class UserSaveData final : public SaveRecord<UserSaveData> {
public:
    /// Of a new player.
    UserSaveData();

    std::vector<PermissionData> PermissionDatas;
    ::UserGraphicParams UserGraphicParams;
    std::int64_t CalendarMidnightCheckIn = 0;  // when the calendar may be marked again
    int CalendarCountdown = 1;                 // 1 and the days marked
    bool IsUserClickedDontShowAgain = false;   // no more asking for a rating
    bool IsRateWindowWasShown = false;
    bool IsPrivacyPoliceAccept = false;
    std::string DeviceName;  // the model that the player began with
    int UserLevel = 1;
    int HappinessLevel = 1;                          // that was told last, of whichever town
    OrderedMap<WorldName, int> TownHappinessLevels;  // a town without one tells its level once more
    bool IsPaying = false;                           // has bought something for real money
    ::BanStatus BanStatus = ::BanStatus::Null;
    OrderedMap<MainInterfaceElement, bool> MainInterfaceElementsState;  // unlocked
    std::int64_t LastRateUsNotificationTime;                            // of the last low rating
    int CurrentUserGameRate = 0;                                        // stars
    int NotificationsDayInterval = 1;                                   // days until the player is reminded to rate
    std::vector<::BankAdvertisingRewardCooldown> BankAdvertisingRewardCooldown;
    int CurrentAppStore = 0;  // from which the game came
    AppDeviceInfo DeviceInfo;
    PlayerProfile Profile;
    /// The reward of a level is collected in a window, which may still be waiting when the game ends. Records without
    /// it are of players who have got everything.
    std::optional<int> RewardedUserLevel;
    /// Where the last level was reached: its reward belongs to that town.
    WorldName LevelTown = WorldName::Undefined;

    using SaveRecord::SetDirty;
    /// `save.Set(&UserSaveData::IsPaying, true)` stores the account at the end of the frame.
    template <class V>
    void Set(V UserSaveData::*field, std::type_identity_t<V> value) {
        Change(this->*field, std::move(value));
    }

    std::string GetSaveKey() const override { return SaveKeys::User("UserManager"); }
    static void Describe(Fields<UserSaveData>& f);
};
