/*
 * Turns a failure into the window that tells the player about it. `ErrorHandling` rethrows the
 * exception and lets the catch clauses choose by its type, and the small helpers above it build
 * the params and place the window over the others. Bans differ in that a window already open may
 * be updated instead.
 */
#include "ui/main/errors/exception_handler_system.h"

#include "economy/account/user_manager.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/failures/exceptions.h"
#include "foundation/lookups/texts.h"
#include "server/version/version_service.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exceptions_handler_window.h"
#include "ui/main/errors/need_update_window.h"
#include "ui/main/errors/no_internet_window.h"

namespace {

using Params = ExceptionsHandlerWindowParams;

template <class T>
void Show(WindowParams params = {}) {
    WindowManager::AddUnique<T>(WindowPriority::OverOtherWindows, std::move(params));
}

Params ParamsOfBan() {
    // Any status but a full ban gets the milder description, so the status has to be stored in
    // `UserManager` before the failure is handled.
    const bool isFull = UserManager::BanStatus() == BanStatus::FullBanned;
    Params params;
    params.HeaderText = PointerHelper::LoadLocale("flash:1607001799");
    params.DescriptionText = PointerHelper::LoadLocale(isFull ? "flash:1607000721" : "flash:1606988423");
    params.SupportButtonText = PointerHelper::LoadLocale("flash:1540541163");
    return params;
}

/// Opens the window that tells of a ban. A window still open for a partial ban is refreshed when a full one comes, and
/// loses its close button.
void ShowBan() {
    Params params = ParamsOfBan();
    // Only a window that is visible and not closing can show the new texts, so in all other cases
    // one is requested through `Show`. `BaseReinitialize` gets a pointer to a local, which is gone
    // once this function returns.
    auto* window = WindowManager::Get<BanSyncExceptionHandlerWindow>();
    if (window && window->ActiveInHierarchy() && !window->IsClosing())
        window->BaseReinitialize(&params);
    else
        Show<BanSyncExceptionHandlerWindow>(std::move(params));
}

void ShowClosedStore() {
    NoInternetWindowParams params;
    params.TitleText = PointerHelper::LoadLocale("flash:1587219162");
    params.IsNeedDisableNoInternetIcon = true;
    Show<NoInternetWindow>(std::move(params));
}

template <class... T>
bool IsAnyOpen() {
    return (WindowManager::IsWindowOpen<T>() || ...);
}

}  // namespace

void ExceptionHandlerSystem::ErrorHandling(std::exception_ptr exception) {
    // Asks only for an update when the game's version is too old: such a version sends no requests any more, which
    // explains any other failure.
    if (!VersionService::IsVersionValid()) return Show<NeedUpdateWindow>();
    try {
        // The pointer must not be null. The first clause that fits wins, so a type has to stand
        // above its bases, with `std::exception` last. Something thrown that does not derive from
        // it passes on to the caller.
        std::rethrow_exception(exception);
    } catch (const VersionException&) {
        Show<NeedUpdateWindow>();
    } catch (const InternetConnectionExsception& e) {
        Show<InternetExceptionsHandlerWindow>(Params(e));
    } catch (const WebRequestException& e) {
        Show<UserSyncExceptionHandlerWindow>(Params(e));
        // Failed requests and unknown failures also go to the crash report; the other kinds are
        // only shown.
        CloudServicesManager::CrashReport.LogException(e);
    } catch (const BanException&) {
        ShowBan();
    } catch (const PurchaseValidationException&) {
        ShowClosedStore();
    } catch (const std::exception& e) {
        Show<ExceptionsHandlerWindow>(Params(e));
        CloudServicesManager::CrashReport.LogException(e);
    }
}

// `NoInternetWindow` is not in the list, so the notice after a failed purchase validation does not
// count as an open error window.
bool ExceptionHandlerSystem::IsWindowOpen() {
    return IsAnyOpen<NeedUpdateWindow, InternetExceptionsHandlerWindow, UserSyncExceptionHandlerWindow,
                     BanSyncExceptionHandlerWindow, ExceptionsHandlerWindow>();
}
