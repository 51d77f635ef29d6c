/*
 * Fills the panel that a visitor sees: the host's look, name and level from the visit service, and
 * the guest actions still left. Initialize reads both and then listens for spent actions, which
 * redraw the counter, until CleanUp ends the subscription. The window passes Refresh and OnCleanUp
 * on to the panel, and the buttons lead home or to other windows.
 */
#include "ui/visits/guest_friend_window.h"

#include "engine/ui/label.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "social/social_data_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/social/profile_look.h"
#include "ui/social/social_window.h"
#include "ui/visits/guest_reward_window.h"

void GuestFriendPanel::Initialize() {
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Default);
    InteractionSystem::CameraControl().SetIsScaleBlock(false);
    VisitFriendService& visit = *SocialDataManager::VisitFriend();
    ShowHost();
    RefreshIndicatorGuestEnergy();
    // Ends an earlier subscription first, since Refresh runs Initialize anew; otherwise one spent
    // action could redraw the counter several times.
    CleanUp();
    visit.OnSpentGuestAction.Subscribe(this, [this] { RefreshIndicatorGuestEnergy(); });
}

void GuestFriendPanel::CleanUp() {
    SocialDataManager::VisitFriend()->OnSpentGuestAction.Unsubscribe(this);
}

void GuestFriendPanel::ShowHost() {
    const PlayerProfile host = SocialDataManager::VisitFriend()->PlayerProfile();
    _look->Show(host.View);
    _friendLvl->SetText(std::to_string(host.Common.Level));
    _friendName->SetText(host.Common.Name);
    ProfileLook::ShowNetworkPictureOfHost(_look->Avatar());
}

void GuestFriendPanel::RefreshIndicatorGuestEnergy() {
    // With 3 actions left the label reads x3 and the counter shows; at 0 or below the counter
    // gives way to _returnTomorrow.
    const int left = SocialDataManager::VisitFriend()->Guest().AvailableGuestActionsCount;
    _availableGuestActions->SetText("x" + std::to_string(left));
    _counter->SetActive(left > 0);
    _returnTomorrow->SetActive(left <= 0);
}

void GuestFriendPanel::OnHomeButtonAction() {
    SceneNavigator::StartCoroutine(VisitFriendService::ReturnHome());
}
void GuestFriendPanel::OnGuestRewardButtonWindow() {
    WindowManager::AddUnique<GuestRewardWindow>(WindowPriority::High);
}
void GuestFriendPanel::OnSocialManagementWindowButtonAction() {
    WindowManager::AddUnique<SocialWindow>(WindowPriority::High);
}

void GuestFriendPanel::Describe(Fields<GuestFriendPanel>& f) {
    using P = GuestFriendPanel;
    f("look", &P::_look);
    f("friendLvl", &P::_friendLvl);
    f("friendName", &P::_friendName);
    f("counter", &P::_counter);
    f("availableGuestActions", &P::_availableGuestActions);
    f("returnTomorrow", &P::_returnTomorrow);
    f.Method("OnHomeButtonAction", &P::OnHomeButtonAction);
    f.Method("OnGuestRewardButtonWindow", &P::OnGuestRewardButtonWindow);
    f.Method("OnSocialManagementWindowButtonAction", &P::OnSocialManagementWindowButtonAction);
}

// ---- the window

void GuestFriendWindow::Refresh() {
    if (_panel) _panel->Initialize();
}

void GuestFriendWindow::OnCleanUp() {
    if (_panel) _panel->CleanUp();
}

void GuestFriendWindow::Describe(Fields<GuestFriendWindow>& f) {
    f.Base<IWindow>();
    f("panel", &GuestFriendWindow::_panel);
}
