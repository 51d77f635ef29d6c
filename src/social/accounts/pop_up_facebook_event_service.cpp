#include "social/accounts/pop_up_facebook_event_service.h"

#include "monetisation/popup_window_manager.h"
#include "progression/bonuses/quiet_gifts.h"
#include "server/time/unix_time.h"
#include "social/facebook_manager.h"
#include "start/entry_point.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/popups/popup_window.h"

void PopUpFacebookEventService::Initialize() {
    EntryPoint::OnWorldLoaded().Subscribe(this, [this] { CheckOpenPopUpFbWindow(); });
}

void PopUpFacebookEventService::CleanUp() {
    EntryPoint::OnWorldLoaded().Unsubscribe(this);
}

void PopUpFacebookEventService::CheckOpenPopUpFbWindow() {
    const FacebookWindowService& design = PopupWindowManager::FacebookWindow();
    const bool isDue = UnixTime::NowTime() > _save.NextFBPopUpWindow() && !design.CheckOpenConnectFbWindow();
    if (!isDue || FacebookManager::IsConnected() || _save.IsRewarded() || QuietGifts::IsOn()) return;
    WindowManager::AddUniqueWithBlock<PopupWindow>(WindowPriority::High, PopupWindow::Params(WindowType::FaceBook));
    _save.SetNextFBPopUpWindow(UnixTime::NowTime() + design.GetConnectTime());
}
