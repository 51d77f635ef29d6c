#include "ui/interface_start.h"

#include "engine/assets/assets.h"
#include "social/guest_friend_window.h"
#include "ui/framework/dialog/confirmation_removing_unit_on_map_window.h"
#include "ui/framework/dialog/title_description_dialog_window.h"
#include "ui/framework/effects/tween_animation_params.h"
#include "ui/framework/elements/changable_background.h"
#include "ui/framework/elements/masked_progress_bar.h"
#include "ui/framework/elements/simple_elements.h"
#include "ui/framework/elements/sprite_material_duplicate.h"
#include "ui/framework/panel_base.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_operations.h"
#include "ui/main/errors/bundle_reload_window.h"
#include "ui/main/errors/exceptions_handler_inform_panel.h"
#include "ui/main/errors/exceptions_handler_window.h"
#include "ui/main/errors/need_update_window.h"
#include "ui/main/errors/no_internet_window.h"
#include "ui/main/loading/loading_v2_window.h"
#include "ui/main/loading/parallax_system.h"
#include "ui/main/main_interface_window.h"
#include "ui/main/saves/select_save_window.h"
#include "ui/main/updates/update_window.h"

void StartInterface() {
    Assets::Get().Register<TweenAnimationParams>();
    Atlases::Get().Load(std::vector<std::string>{"interface", "icons_(IC)", "effects"});

    ComponentTypes& types = ComponentTypes::Get();
    types.Register<UISystem, RaycastBlocker, ToastMessage, FrozenCity, MainDashboardPanel, CurrencyConfirmationTip,
                   TipPanelV2, TipPanelRecipeV1, CollectionConfirmationPanel, PlacementModePanel, PointerElement,
                   TutorialFocusV2, UiDragBlocker>();
    types.Register<PlaySound, MaskedProgressBar, ButtonElementUI, ClockElement, HeadElement, GraphicColorPalette,
                   ChangableBackground, SimpleDialogPanel, UpdatePanel, ParallaxElement, ParallaxSystem>();
    types.Register<TitleDescriptionDialogWindow, ConfirmationRemovingUnitOnMapWindow, MainInterfaceWindow,
                   GuestFriendWindow, LoadingV2Window, ExceptionsHandlerWindow, InternetExceptionsHandlerWindow,
                   UserSyncExceptionHandlerWindow, BanSyncExceptionHandlerWindow, NeedUpdateWindow, BundleReloadWindow,
                   NoInternetWindow, UpdateWindow, SelectSaveWindow, ExceptionsHandlerSavingItem>();
    types.Register<SpriteMaterialDuplicate>();
    types.Register<ExceptionsHandlerInformPanel>();
    AddWindowOperations();
}
