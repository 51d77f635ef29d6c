#include "services/settings/settings_start.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "economy/account/user_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/locale/locale_manager.h"
#include "engine/app/operations.h"
#include "engine/device/device.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "monetisation/ads_manager.h"
#include "services/settings/content_panel.h"
#include "services/settings/panels/confirm_dialog.h"
#include "services/settings/panels/language_panel.h"
#include "services/settings/panels/promo_code_panel.h"
#include "services/settings/privacy_police_window.h"
#include "services/settings/rate_us_window.h"
#include "services/settings/rating/rate_us_panel.h"
#include "services/settings/settings_window.h"
#include "services/settings/tabs/main_tab_content.h"
#include "services/settings/tabs/profile_tab_content.h"
#include "services/support/support_window.h"

namespace {

Json CurrentSettings() {
    Json switches = Json::object();
    for (const PermissionData& permission : UserManager::Permission().PermissionsData())
        switches[std::to_string(permission.Id)] = permission.IsActive;
    return {{"music", std::lround(AudioManager::MusicVolume() * 100)},
            {"sound", std::lround(AudioManager::SoundVolume() * 100)},
            {"graphics", int(UserManager::GraphicTier().GetGraphicTier())},
            {"switches", switches},
            {"language", std::string(NameOf(LocaleManager::CurrentLanguage()))},
            {"name", UserManager::MyProfile().Name()},
            {"clipboard", Device::Get().Clipboard()},
            {"terms", UserManager::IsPrivacyPoliceAccept()},
            {"advertising", AdsManager::PrivacyConsent().IsGranted()},
            {"asksForRating", !UserManager::RateUs().IsDontShowAgain()}};
}

}  // namespace

void StartSettings() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<SettingsWindow>();
    types.Register<ContentPanel>();
    types.Register<MainTabContent>();
    types.Register<PermissionItem>();
    types.Register<PermissionDescriptionTips>();
    types.Register<SliderPermissionItem>();
    types.Register<ProfileTabContent>();
    types.Register<AvatarItem>();
    types.Register<ConfirmDialog>();
    types.Register<LanguagePanel>();
    types.Register<PromoCodePanel>();
    types.Register<SupportWindow>();
    types.Register<RateUsWindow>();
    types.Register<RateUsPanel>();
    types.Register<PrivacyPoliceWindow>();

    Operations& operations = Operations::Get();
    operations.AddAction("privacy asked|accepted",
                         [](const Words& words) { Doorkeeper::Get().Set({Unasked::Terms}, words.Text(0) == "asked"); });
    operations.AddAction("ask-rating", [] { UserManager::RateUs().CheckAndShow(); });
    operations.AddQuestion("settings", CurrentSettings);
}
