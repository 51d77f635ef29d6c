#pragma once
#include "economy/account/device/ban_service.h"
#include "economy/account/device/permission_service.h"
#include "economy/account/device/rate_us_service.h"
#include "economy/account/device/user_graphic_tier_service.h"
#include "economy/account/main_interface_service.h"
#include "economy/account/profile/my_profile_service.h"
#include "economy/account/user_save_data.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

class EventData;

/// Keeps the player's account: levels, profile, choices, and what is unlocked.
///
///     if (UserManager::UserLevel() < 5) return;
///     const std::string& name = UserManager::MyProfile().Name();
///
/// Until the account is there, getters such as `UserLevel` answer as for a new player, and the services must not be
/// used.
class UserManager final : public SingleSavableRepresentative<UserManager, UserSaveData>, public IManager {
public:
    static bool Exists() { return Instance(); }

    static int UserLevel() { return Get(&UserSaveData::UserLevel, 1); }
    static int RewardedUserLevel();
    static void SetRewardedUserLevel(int level) {
        Instance()->SaveContainer.Set(&UserSaveData::RewardedUserLevel, level);
    }
    /// Whether the player is in the town where they reached their last level: only that town gets the level's reward.
    static bool IsInLevelTown();
    static void SetLevelTown();
    /// The level of happiness of the current town.
    static int HappinessLevel();
    static ::BanStatus BanStatus() { return Get(&UserSaveData::BanStatus, ::BanStatus::Null); }
    /// Whether the player has bought something for real money.
    static bool IsPaying() { return Get(&UserSaveData::IsPaying, false); }
    static void SetPaying(bool value) { Instance()->SaveContainer.Set(&UserSaveData::IsPaying, value); }
    static bool IsPrivacyPoliceAccept() { return Get(&UserSaveData::IsPrivacyPoliceAccept, false); }
    static void SetPrivacyPoliceAccept(bool value) {
        Instance()->SaveContainer.Set(&UserSaveData::IsPrivacyPoliceAccept, value);
    }

    /// The day that the calendar of daily visits marks next: 1 plus the days marked so far.
    static int CalendarCountdown() { return Get(&UserSaveData::CalendarCountdown, 1); }
    /// True when today has not been marked in the calendar of daily visits yet.
    static bool CheckCalendarCountdown();
    /// Marks today in the calendar of daily visits, and answers the number of the day.
    static int IncrementCalendarCountdown();

    static MyProfileService& MyProfile() { return Instance()->_myProfile; }
    static MainInterfaceService& MainUi() { return Instance()->_mainUi; }
    static PermissionService& Permission() { return Instance()->_permission; }
    static RateUsService& RateUs() { return Instance()->_rateUs; }
    static UserGraphicTierService& GraphicTier() { return Instance()->_graphicTier; }
    static BanService& Ban() { return Instance()->_ban; }

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    template <class V>
    static V Get(V UserSaveData::*field, std::type_identity_t<V> otherwise) {
        return Instance() ? Instance()->SaveContainer.*field : otherwise;
    }
    void HandleEvent(const EventData& event);
    static void CheckPrivacy();

    MyProfileService _myProfile{SaveContainer};
    MainInterfaceService _mainUi{SaveContainer};
    PermissionService _permission{SaveContainer};
    RateUsService _rateUs{SaveContainer};
    UserGraphicTierService _graphicTier{SaveContainer};
    BanService _ban{SaveContainer};
    std::vector<Subscription> _afterLoad;
    Subscription _events = 0;
};
