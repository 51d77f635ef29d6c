#include "economy/account/user_save_data.h"

#include "engine/device/device.h"
#include "server/time/unix_time.h"

UserSaveData::UserSaveData()
    : DeviceName(Device::Exists() ? Device::Get().Model() : ""), LastRateUsNotificationTime(UnixTime::NowTime()) {}

void UserSaveData::Describe(Fields<UserSaveData>& f) {
    using U = UserSaveData;
    f("PermissionDatas", &U::PermissionDatas)("UserGraphicParams", &U::UserGraphicParams)(
        "CalendarMidnightCheckIn", &U::CalendarMidnightCheckIn)("CalendarCountdown", &U::CalendarCountdown)(
        "IsUserClickedDontShowAgain", &U::IsUserClickedDontShowAgain)("IsRateWindowWasShown", &U::IsRateWindowWasShown)(
        "IsPrivacyPoliceAccept", &U::IsPrivacyPoliceAccept)("DeviceName", &U::DeviceName)("UserLevel", &U::UserLevel)(
        "HappinessLevel", &U::HappinessLevel)("IsPaying", &U::IsPaying)("BanStatus", &U::BanStatus)(
        "MainInterfaceElementsState", &U::MainInterfaceElementsState)(
        "LastRateUsNotificationTime", &U::LastRateUsNotificationTime)("CurrentUserGameRate", &U::CurrentUserGameRate)(
        "NotificationsDayInterval", &U::NotificationsDayInterval)(
        "BankAdvertisingRewardCooldown", &U::BankAdvertisingRewardCooldown)("CurrentAppStore", &U::CurrentAppStore)(
        "DeviceInfo", &U::DeviceInfo)("Profile", &U::Profile)("RewardedUserLevel", &U::RewardedUserLevel, OmitDefault);
}
