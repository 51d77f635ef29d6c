/*
 * Gives the friends' services one way to report trouble with the server. A request without an
 * answer is logged and opens the notice before the caller's handler runs; a refusal opens the same
 * window with its own title.
 */
#include "social/friends/social_request.h"

#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/no_internet_window.h"

WWWPostData SocialRequest(std::string controller, std::string action, std::string data,
                          std::function<void()> onTimeout) {
    WWWPostData request(std::move(controller), std::move(action), std::move(data));
    request.OnTimeout = [onTimeout = std::move(onTimeout)](const std::string& reason) {
        CloudServicesManager::CrashReport.Log(reason);
        WindowManager::AddUnique<NoInternetWindow>(WindowPriority::OverOtherWindows);
        if (onTimeout) onTimeout();
    };
    // The caller still has to set `OnComplete`, and `OnException` if it wants to handle a refusal.
    return request;
}

void TellRefusal(const char* textKey) {
    NoInternetWindow::Params notice;
    notice.TitleText = PointerHelper::LoadLocale(textKey);
    notice.IsNeedDisableNoInternetIcon = true;
    WindowManager::AddUnique<NoInternetWindow>(WindowPriority::OverOtherWindows, std::move(notice));
}
