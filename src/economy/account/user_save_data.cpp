/*
 * Gives a new account its starting values and lists the fields of the record with the names they
 * are saved under. The constructor sets the two that depend on the device and the time; the others
 * have their defaults in the class.
 */
#include "economy/account/user_save_data.h"

#include "engine/device/device.h"
#include "server/time/unix_time.h"

// The time begins at now rather than 0, so the wait before asking for a rating counts from the
// creation of the account. Without a device, as `Exists` tells, the name stays empty.
UserSaveData::UserSaveData()
    : DeviceName(Device::Exists() ? Device::Get().Model() : ""), LastRateUsNotificationTime(UnixTime::NowTime()) {}

void UserSaveData::Describe(Fields<UserSaveData>& f) {
    using U = UserSaveData;
    f("PermissionDatas", &U::PermissionDatas);
    f("UserGraphicParams", &U::UserGraphicParams);
    f("CalendarMidnightCheckIn", &U::CalendarMidnightCheckIn);
    f("CalendarCountdown", &U::CalendarCountdown);
    f("IsUserClickedDontShowAgain", &U::IsUserClickedDontShowAgain);
    f("IsRateWindowWasShown", &U::IsRateWindowWasShown);
    f("IsPrivacyPoliceAccept", &U::IsPrivacyPoliceAccept);
    f("DeviceName", &U::DeviceName);
    f("UserLevel", &U::UserLevel);
    f("HappinessLevel", &U::HappinessLevel);
    f("IsPaying", &U::IsPaying);
    f("BanStatus", &U::BanStatus);
    f("MainInterfaceElementsState", &U::MainInterfaceElementsState, RowsOrObject);
    f("LastRateUsNotificationTime", &U::LastRateUsNotificationTime);
    f("CurrentUserGameRate", &U::CurrentUserGameRate);
    f("NotificationsDayInterval", &U::NotificationsDayInterval);
    f("BankAdvertisingRewardCooldown", &U::BankAdvertisingRewardCooldown);
    f("CurrentAppStore", &U::CurrentAppStore);
    f("DeviceInfo", &U::DeviceInfo);
    f("Profile", &U::Profile);
    // Having no value has its own meaning here: no reward is owed.
    f("RewardedUserLevel", &U::RewardedUserLevel, OmitDefault);
    f("TownHappinessLevels", &U::TownHappinessLevels, OmitDefault);
    f("LevelTown", &U::LevelTown, OmitDefault);
}
