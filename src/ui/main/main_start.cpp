/*
 * Runs the start functions of the main screen and the navigation hub, then registers the component
 * types of the loading, parallax, error, save and update windows. It keeps no state of its own,
 * and its last step adds an operation that can be called by name.
 */
#include "ui/main/main_start.h"

#include "engine/app/operations.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "ui/main/errors/bundle_reload_window.h"
#include "ui/main/errors/exceptions_handler_inform_panel.h"
#include "ui/main/errors/exceptions_handler_window.h"
#include "ui/main/errors/need_update_window.h"
#include "ui/main/errors/no_internet_window.h"
#include "ui/main/loading/loading_v2_window.h"
#include "ui/main/loading/parallax_system.h"
#include "ui/main/navigation/navigation_start.h"
#include "ui/main/saves/select_save_window.h"
#include "ui/main/screen/main_screen_start.h"
#include "ui/main/updates/update_window.h"

void StartMainWindows() {
    StartMainScreen();
    StartNavigationHub();
    ComponentTypes& types = ComponentTypes::Get();
    // Each window goes with the parts it is built from, such as `ParallaxElement`,
    // `ExceptionsHandlerSavingItem` and `UpdatePanel`; a new component type of these windows needs
    // its own line here.
    types.Register<LoadingV2Window>();
    types.Register<ParallaxElement>();
    types.Register<ParallaxSystem>();
    types.Register<ExceptionsHandlerWindow>();
    types.Register<ExceptionsHandlerInformPanel>();
    types.Register<InternetExceptionsHandlerWindow>();
    types.Register<UserSyncExceptionHandlerWindow>();
    types.Register<BanSyncExceptionHandlerWindow>();
    types.Register<NeedUpdateWindow>();
    types.Register<BundleReloadWindow>();
    types.Register<NoInternetWindow>();
    types.Register<SelectSaveWindow>();
    types.Register<ExceptionsHandlerSavingItem>();
    types.Register<UpdateWindow>();
    types.Register<UpdatePanel>();
    // The action ignores its words and sets the `News` mark to true.
    Operations::Get().AddAction("news unread", [](const Words&) { Doorkeeper::Get().Set({Unasked::News}, true); });
}
