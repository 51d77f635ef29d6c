#include "ui/social/social_window.h"

#include "social/social_data_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/social/tabs/tab_panel.h"

void SocialWindow::ChangeTab(const Params& params) {
    _tabPanel->ChangeTab(params);
}

void SocialWindow::SetTutorialState(const TutorialParams& params) {
    _closeButton->SetActive(params.State == TutorialSocialState::TutorialEnd);
    _tabPanel->SetTutorialState(params);
}

Routine SocialWindow::LoadDependency(Ref<Params> params) {
    _tabPanel->CleanUp();  // another window may have hidden this one without closing it
    _tabPanel->SetParamsToOpenTab(params ? *params : Params());
    return _tabPanel->LoadDependency();
}

void SocialWindow::InitialInitialize() {
    const auto refresh = [this] {
        if (IsWorking()) _tabPanel->RefreshTabButtons();
    };
    SocialDataManager::PlayerProfiles().ReceivedInviteCountChanged.Subscribe(this, refresh);
    SocialDataManager::PlayerProfiles().FriendsCountChange.Subscribe(this, refresh);
}

void SocialWindow::Initialize(Params*) {
    _closeButton->SetActive(!TutorialManager::IsTutorialActive());
    Start(OfferWayOut());
    _tabPanel->InitializeCurrentPanel();
    ShowsWorld(*this, {Shown::Stock}, [this] { _tabPanel->RefreshTabButtons(); });  // the badge of new portraits
}

/// Shows the close button once no tutorial is running, since not every tutorial tells this window when it ends.
Routine SocialWindow::OfferWayOut() {
    co_await Until([] { return !TutorialManager::IsTutorialActive(); });
    _closeButton->SetActive(true);
}

/// Cleans up the tab only when the window has closed, since the tab is still seen while the window fades.
void SocialWindow::OnClosed() {
    _tabPanel->CleanUp();
}

void SocialWindow::OnCloseButtonClick() {
    if (!TutorialManager::IsTutorialActive()) CleanUp();
}

void SocialWindow::Describe(Fields<SocialWindow>& f) {
    f.Base<IWindow>();
    f("tabPanel", &SocialWindow::_tabPanel);
    f("closeButton", &SocialWindow::_closeButton);
    f.Method("OnCloseButtonClick", &SocialWindow::OnCloseButtonClick);
}
