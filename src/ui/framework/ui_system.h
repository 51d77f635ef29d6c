#pragma once
#include "engine/ui/canvas.h"
#include "foundation/scene/singletons.h"
#include "ui/framework/frozen_city.h"
#include "ui/framework/toast_message.h"
#include "ui/framework/windows/window.h"

class CollectionConfirmationPanel;
class CurrencyConfirmationTip;
class MainDashboardPanel;
class PlacementModePanel;
class PointerElement;
class RaycastBlocker;
class TipPanelRecipeV1;
class TipPanelV2;
class TutorialFocusV2;
class UiDragBlocker;

/// The canvas of all windows.
class CanvasAccessor {
public:
    explicit CanvasAccessor(::Canvas& canvas) : _canvas(canvas) {}

    ::Canvas& Canvas() const { return _canvas; }
    ::CanvasGroup& CanvasGroup() const { return GameObject().GetOrAdd<::CanvasGroup>(); }
    ::RectTransform& RectTransform() const { return _canvas.Area(); }
    Object& GameObject() const { return _canvas.GetObject(); }
    /// Lets taps reach the windows, or keeps all taps from them.
    void SetRaycaster(bool isEnabled) const { _canvas.TakesPointers = isEnabled; }

private:
    ::Canvas& _canvas;
};

/// Shows and hides the default window: the city's buttons, or those for a guest in a friend's city.
class UIStateService {
public:
    InterfaceState Current() const { return _state; }
    /// `InterfaceState::None` leaves the default window as it is.
    void SetCurrent(InterfaceState value);
    void SetDefaultWindow(IWindow* window) { _defaultWindow = window; }
    void SetDefaultState(InterfaceState state) { _default = state; }
    /// Shows or hides the default window as usual again, when no open window asks for anything else.
    void ResetDefault() { SetCurrent(_default); }

private:
    void RefreshState(InterfaceState state) const;

    InterfaceState _default = InterfaceState::None, _state = InterfaceState::None;
    Ref<IWindow> _defaultWindow;
};

/// The root of the interface: the canvas on which all windows lie, and what all windows share.
///
///     UISystem::UiRaycastBlocker().BlockAll();
class UISystem : public MonoSingleton<UISystem> {
public:
    /// Opens the default window at the end of every load.
    static void Initialize();
    /// Called at the start of every load: keeps the default window from coming back before the load has ended.
    static void CleanUp();

    static CanvasAccessor Canvas() { return CanvasAccessor(*Instance()._canvas); }
    static UIStateService& StateService() { return Instance()._stateService; }

    static RaycastBlocker& UiRaycastBlocker() { return *Instance()._raycastBlocker; }
    static ToastMessage& Toast() { return *Instance()._toast; }
    static ::FrozenCity* FrozenCity() { return Instance()._frozenCity.Get(); }
    static Camera& UiCamera() { return *Instance()._uiCamera; }
    static ::MainDashboardPanel* MainDashboardPanel() { return Instance()._mainDashboardPanel.Get(); }
    static ::CurrencyConfirmationTip* CurrencyConfirmationTip() { return Instance()._currencyConfirmationTip.Get(); }
    static TipPanelV2* TipPanel() { return Instance()._tipPanel.Get(); }
    static TipPanelRecipeV1* TipPanelRecipe() { return Instance()._tipPanelRecipe.Get(); }
    static ::CollectionConfirmationPanel* CollectionConfirmationPanel() {
        return Instance()._collectionConfirmationPanel.Get();
    }
    static ::PlacementModePanel* PlacementModePanel() { return Instance()._placementModePanel.Get(); }
    static ::PointerElement* PointerElement() { return Instance()._pointerElement.Get(); }
    static TutorialFocusV2* TutorialFocus() { return Instance()._tutorialFocus.Get(); }
    static ::UiDragBlocker* UiDragBlocker() { return Instance()._dragBlocker.Get(); }

    static void Describe(Fields<UISystem>& f);

private:
    UIStateService _stateService;
    Ref<::Canvas> _canvas;
    Ref<Camera> _uiCamera;
    Ref<RaycastBlocker> _raycastBlocker;
    Ref<ToastMessage> _toast;
    Ref<::FrozenCity> _frozenCity;
    Ref<::MainDashboardPanel> _mainDashboardPanel;
    Ref<::CurrencyConfirmationTip> _currencyConfirmationTip;
    Ref<TipPanelV2> _tipPanel;
    Ref<TipPanelRecipeV1> _tipPanelRecipe;
    Ref<::CollectionConfirmationPanel> _collectionConfirmationPanel;
    Ref<::PlacementModePanel> _placementModePanel;
    Ref<::PointerElement> _pointerElement;
    Ref<TutorialFocusV2> _tutorialFocus;
    Ref<::UiDragBlocker> _dragBlocker;
};
