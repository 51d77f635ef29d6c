/*
 * Keeps the default window in step with a stored state and picks that window when a load ends.
 * `Initialize` dismisses the window of the city that was left, then opens or queues the one that
 * fits the game state and registers it. `UIStateService` keeps two states: the current one, and
 * the default one that `ResetDefault` makes current. `RefreshState` turns a state into action
 * through `WindowManager`, in whose terms a window can be open, closing, queued or none of these.
 */
#include "ui/framework/ui_system.h"

#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "ui/build/placement/placement_mode_panel.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"
#include "ui/framework/guidance/ui_drag_blocker.h"
#include "ui/framework/tips/currency_confirmation_tip.h"
#include "ui/framework/tips/tip_panels.h"
#include "ui/framework/windows/dismiss_window.h"
#include "ui/main/collect/collection_confirmation_panel.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/main_interface_window.h"
#include "ui/visits/guest_friend_window.h"

// ---- the default window

void UIStateService::SetCurrent(InterfaceState value) {
    if (value == InterfaceState::None) return;
    // Stored even if there is no default window to act on. `SetDefaultWindow` does not apply it
    // later; that takes another call of `SetCurrent` or `ResetDefault`.
    _state = value;
    RefreshState(value);
}

void UIStateService::RefreshState(InterfaceState state) const {
    // `Initialize` clears the default window for a while, and a change of state during that time
    // must neither close nor queue anything.
    if (!_defaultWindow) return;
    const ComponentType& type = _defaultWindow->Type();
    const bool isOpen = WindowManager::IsWindowOpen(type);
    if (state == InterfaceState::Hidden) {
        if (isOpen) _defaultWindow->CleanUp();
    } else if ((isOpen && !_defaultWindow->IsClosing()) || WindowManager::IsWindowInQueue(type)) {
        // The window is open to stay or already waiting its turn, so queueing it would ask for it
        // twice. Only the camera is given back its usual movement and scaling.
        CameraControlBase& camera = InteractionSystem::CameraControl();
        camera.SetMovementType(CameraMovementType::Default);
        camera.SetIsScaleBlock(false);
    } else {
        // Also reached while the window is still open but closing: it is queued so that it comes
        // back afterwards.
        WindowManager::AddQueue(type, WindowPriority::EndOfQueue);
    }
}

// ---- the root

namespace {
template <class T>
IWindow* OpenDefaultWindow() {
    // Skips the request if one is already waiting. The result is registered as the default window
    // even if it has yet to open.
    if (!WindowManager::IsWindowInQueue<T>()) WindowManager::AddUnique<T>(WindowPriority::EndOfQueue);
    return WindowManager::Get<T>();
}
}  // namespace

void UISystem::Initialize() {
    UIStateService& state = StateService();
    // Changes only what `ResetDefault` will apply. It undoes the `Hidden` that `CleanUp` set at
    // the start of the load.
    state.SetDefaultState(InterfaceState::Default);
    // Started without waiting for it, so the windows below open while the atlases may still be
    // loading.
    if (TipPanelV2* tip = TipPanel()) SceneNavigator::StartCoroutine(tip->LoadDependency());
    state.SetDefaultWindow(nullptr);  // else the old default window would come back as soon as it has closed
    // Closes the default window (the one under all others) of the city that the player has left. That window may not be
    // open, but wait behind the one from which the player left.
    if (PlayState::CurrentGameState() == GameState::LoadFriendWorld) {
        DismissWindow<MainInterfaceWindow>();
        if (WindowManager::IsWindowOpen<GuestFriendWindow>())  // the player goes from friend to friend
            WindowManager::Get<GuestFriendWindow>()->Refresh();
        state.SetDefaultWindow(OpenDefaultWindow<GuestFriendWindow>());
    } else {
        // Handles every game state other than `LoadFriendWorld`. The guest's window goes before
        // the city's own is requested.
        DismissWindow<GuestFriendWindow>();
        state.SetDefaultWindow(OpenDefaultWindow<MainInterfaceWindow>());
    }
}

void UISystem::CleanUp() {
    // Closes nothing by itself: a window that is open stays until something applies the state.
    // From here until `Initialize`, `ResetDefault` leads to `Hidden`, which never queues the
    // default window.
    StateService().SetDefaultState(InterfaceState::Hidden);
}

void UISystem::Describe(Fields<UISystem>& f) {
    f("canvas", &UISystem::_canvas);
    f("uiCamera", &UISystem::_uiCamera);
    f("raycastBlocker", &UISystem::_raycastBlocker);
    f("toast", &UISystem::_toast);
    f("frozenCity", &UISystem::_frozenCity);
    f("mainDashboardPanel", &UISystem::_mainDashboardPanel);
    f("currencyConfirmationTip", &UISystem::_currencyConfirmationTip);
    f("tipPanel", &UISystem::_tipPanel);
    f("tipPanelRecipe", &UISystem::_tipPanelRecipe);
    f("collectionConfirmationPanel", &UISystem::_collectionConfirmationPanel);
    f("placementModePanel", &UISystem::_placementModePanel);
    f("pointerElement", &UISystem::_pointerElement);
    f("tutorialFocus", &UISystem::_tutorialFocus);
    f("dragBlocker", &UISystem::_dragBlocker);
}
