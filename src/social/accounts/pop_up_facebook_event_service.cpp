/*
 * At the end of a world load, opens the window for connecting the social network if the player is
 * neither connected nor rewarded and the saved time has passed. The subscription made in
 * Initialize lasts until CleanUp.
 */
#include "social/accounts/pop_up_facebook_event_service.h"

#include "foundation/lifecycle/play_state.h"
#include "monetisation/popup_window_manager.h"
#include "server/time/unix_time.h"
#include "social/facebook_manager.h"
#include "ui/framework/windows/unasked_windows.h"
#include "ui/progression/popups/popup_window.h"

void PopUpFacebookEventService::Initialize() {
    PlayState::OnWorldLoaded().Subscribe(this, [this] { CheckOpenPopUpFbWindow(); });
}

void PopUpFacebookEventService::CleanUp() {
    PlayState::OnWorldLoaded().Unsubscribe(this);
}

void PopUpFacebookEventService::CheckOpenPopUpFbWindow() {
    const FacebookWindowService& design = PopupWindowManager::FacebookWindow();
    const bool isDue = UnixTime::NowTime() > _save.NextFBPopUpWindow() && !design.CheckOpenConnectFbWindow();
    if (!isDue || FacebookManager::IsConnected() || _save.IsRewarded()) return;
    // The saved time moves on only when the window was opened, so a refused one is tried again
    // after the next load.
    if (UnaskedWindows::Open<PopupWindow>(Unasked::Gift, WindowPriority::High,
                                          PopupWindow::Params(WindowType::FaceBook), WindowManager::AddUniqueWithBlock))
        _save.SetNextFBPopUpWindow(UnixTime::NowTime() + design.GetConnectTime());
}
