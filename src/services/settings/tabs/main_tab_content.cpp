#include "services/settings/tabs/main_tab_content.h"

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/locale/locale_manager.h"
#include "engine/device/device.h"
#include "server/configuration/app_config_root.h"
#include "server/identity/authentification_manager.h"
#include "services/settings/panels/confirm_dialog.h"
#include "services/support/support_window.h"
#include "social/facebook_manager.h"
#include "social/game_service_provider_manager.h"
#include "social/platform.h"
#include "ui/framework/toast_message.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"

void MainTabContent::InitialInitialize() {
    FacebookManager::AccountChanged().Subscribe(this, [this] { InitButtons(); });
}

void MainTabContent::Fill() {
    const AppConfigRoot& config = AppConfigRoot::Get();
    InitPermissions();
    _startNewGameButton->SetActive(config.BuildProfile.IsNeedDebug());
    _linkToCommunityText->SetText(config.CommunityLink);
    _languageText->SetText(NameOf(LocaleManager::CurrentLanguage()));
    _userId->SetText("[User id: " + AuthentificationManager::ServerId() + "]");
    _version->SetText(Device::Get().AppVersion());
    InitButtons();
    InitScrollRects();
}

void MainTabContent::InitPermissions() {
    for (const auto& slider : _sliders) slider->Refresh();
    _permissionItems.ReturnAll();
    for (const PermissionData& permission : UserManager::Permission().PermissionsData())
        _permissionItems.Take(permission.Id).Init(permission, *_confirmDialog, *_tips);
}

void MainTabContent::InitScrollRects() {
    for (const auto& view : _scrollRects) {
        RectTransform& content = *view->Content();
        content.Rebuild();
        view->IsVertical = content.Size().y > view->Viewport().Size().y;
        content.SetAnchoredPosition({0, 0});
    }
}

// ---- accounts

void MainTabContent::AccountButtons::Show(bool isSignedIn, bool canSignIn) const {
    Active->GetObject().SetActive(isSignedIn);
    Unactive->GetObject().SetActive(!isSignedIn && canSignIn);
    Active->SetInteractable(true);
    Unactive->SetInteractable(true);
}

void MainTabContent::InitButtons() {
    _facebook.Show(FacebookManager::IsConnected(), true);
    const bool isIos = SocialPlatform::IsIos();
    (isIos ? _gpgs : _gameCenter).Show(false, false);
    (isIos ? _gameCenter : _gpgs)
        .Show(GameServiceProviderManager::IsConnected(), GameServiceProviderManager::ServiceIsAvailable());
}

void MainTabContent::ButtonActionOnFacebookActive() {
    FacebookManager::LogOut();
}
void MainTabContent::ButtonActionOnFacebookUnactive() {
    FacebookManager::ActivateFacebook();
}

void MainTabContent::ButtonActionOnGameServiceActive() {
    GameServiceProviderManager::SignOut();
    InitButtons();
}
void MainTabContent::ButtonActionOnGameServiceUnactive() {
    (SocialPlatform::IsIos() ? _gameCenter : _gpgs).Unactive->SetInteractable(false);
    GameServiceProviderManager::SignIn([self = Ref<MainTabContent>(this)] {
        if (self) self->InitButtons();
    });
}

// ---- links

void MainTabContent::ButtonActionGoToCommunity() {
    EventListener::OnDataUpdate(EventData(EventType::OpenCommunity));
    WindowManagerHelper::OpenAddress(AppConfigRoot::Get().CommunityLink);
}
void MainTabContent::ButtonActionGoToPrivacy() {
    WindowManagerHelper::OpenAddress(AppConfigRoot::Get().PrivacyLink);
}
void MainTabContent::ButtonActionDoSupport() {
    WindowManager::AddUnique<SupportWindow>(WindowPriority::OverOtherWindows);
}
void MainTabContent::OnCopyToBuffer() {
    ToastMessage::Copy(AuthentificationManager::ServerId());
}

void MainTabContent::AccountButtons::Describe(Fields<AccountButtons>& f) {
    f("active", &AccountButtons::Active);
    f("unactive", &AccountButtons::Unactive);
}

void MainTabContent::Describe(Fields<MainTabContent>& f) {
    using T = MainTabContent;
    f.Base<SettingsTabContent>();
    f("facebook", &T::_facebook);
    f("gpgs", &T::_gpgs);
    f("gameCenter", &T::_gameCenter);
    f("userId", &T::_userId);
    f("version", &T::_version);
    f("linkToCommunityText", &T::_linkToCommunityText);
    f("languageText", &T::_languageText);
    f("startNewGameButton", &T::_startNewGameButton);
    f("sliders", &T::_sliders);
    f("permissionItems", &T::_permissionItems);
    f("confirmDialog", &T::_confirmDialog);
    f("tips", &T::_tips);
    f("scrollRects", &T::_scrollRects);
    f.Method("ButtonActionOnFacebookActive", &T::ButtonActionOnFacebookActive);
    f.Method("ButtonActionOnFacebookUnactive", &T::ButtonActionOnFacebookUnactive);
    f.Method("ButtonActionOnGameServiceActive", &T::ButtonActionOnGameServiceActive);
    f.Method("ButtonActionOnGameServiceUnactive", &T::ButtonActionOnGameServiceUnactive);
    f.Method("ButtonActionGoToCommunity", &T::ButtonActionGoToCommunity);
    f.Method("ButtonActionGoToPrivacy", &T::ButtonActionGoToPrivacy);
    f.Method("ButtonActionDoSupport", &T::ButtonActionDoSupport);
    f.Method("OnCopyToBuffer", &T::OnCopyToBuffer);
}
