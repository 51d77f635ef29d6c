#include "services/settings/privacy_police_window.h"

#include "content/addressables/addressable_manager.h"
#include "economy/account/user_manager.h"
#include "monetisation/ads_manager.h"
#include "server/configuration/app_config_root.h"
#include "services/notifications/push_notification_permission_service.h"
#include "tutorial/tutorial_main_state.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/windows/window_manager_helper.h"

Routine PrivacyPoliceWindow::LoadDependency(Ref<Params>) {
    const std::string mayor = PersonageSeasonService::TryGetPersonage("Anna_Mayor");
    _personage->SetSprite(co_await AddressableManager::LoadSprite(mayor, AssetKey()));
    _background->SetSprite(co_await AddressableManager::LoadSprite("B_SpringVillage", AssetKey()));
}

void PrivacyPoliceWindow::OnPrivacyPoliceButton() {
    WindowManagerHelper::OpenAddress(AppConfigRoot::Get().PrivacyLink);
}

void PrivacyPoliceWindow::OnAcceptButton() {
    UserManager::SetPrivacyPoliceAccept(true);
    PushNotificationPermissionService::Grant();
    AdsManager::PrivacyConsent().GrantData();
    if (TutorialManager::IsTutorialActive())
        TutorialManager::SendFirstStartStatistics(TutorialMainStateV3::AcceptPrivacy);
    CleanUp();
}

void PrivacyPoliceWindow::Describe(Fields<PrivacyPoliceWindow>& f) {
    using W = PrivacyPoliceWindow;
    f.Base<IWindow>();
    f("personage", &W::_personage);
    f("backgroundImage", &W::_background);
    f.Method("OnPrivacyPoliceButton", &W::OnPrivacyPoliceButton);
    f.Method("OnAcceptButton", &W::OnAcceptButton);
}
