#pragma once
#include <stdexcept>
#include <string>

#include "economy/events/event_data.h"
#include "ui/framework/windows/window_base_animation_service.h"

/// What an opening window does with the default window, which lies under all others: leave it alone, bring it back or
/// hide it.
enum class InterfaceState { None, Default, Hidden };
inline auto Names(InterfaceState) {
    using enum InterfaceState;
    return EnumNames<InterfaceState>{{"None", None}, {"Default", Default}, {"Hidden", Hidden}};
}

/// How a running tutorial treats a window.
enum class TutorialRole {
    Stranger,  // the tutorial does not know it: it stays in front of the tutorial's blocks until it is closed
    Known,     // steps of the tutorial lead through it
    OfSteps    // steps lead through it, and it closes when a new save ends the tutorial
};

struct IWindowParams : Watched {};

/// Every screen of the game but the dashboard is a window: a component of an object that fills the canvas. The window
/// manager opens it, and it closes itself with `CleanUp`; its object stays for the next opening. Classes derive from
/// `Window<Params>`.
class IWindow : public Component {
public:
    // ---- how a window behaves; classes override what is different
    /// Whether the window grows as it opens. Only the window's own animation asks for this.
    virtual bool IsNeedScaleAnimation() const { return false; }
    virtual bool IsNeedBlockCameraMovement() const { return true; }
    virtual bool IsNeedBlockCameraScale() const { return true; }
    /// Whether the window covers the city, which is then not drawn.
    virtual bool IsNeedDisableCameraComponent() const { return true; }
    /// Whether the window, while topmost, keeps taps from the city.
    virtual bool IsLockedMainInput() const { return true; }
    /// Whether other windows may open over this one.
    virtual bool IsCanBeOverriden() const { return false; }
    /// Whether the dashboard, the counters along the upper edge, stays in front of the window.
    virtual bool IsShowDashboard() const { return false; }
    virtual bool IsNeedFadeMainThemeOnOpen() const { return false; }
    /// Whether the window stays when the player leaves the city or it is replaced: true for windows about the device,
    /// the account or the game, which owe nothing to the city behind them.
    virtual bool OutlivesCity() const { return false; }
    virtual ::TutorialRole TutorialRole() const { return ::TutorialRole::Stranger; }

    // ---- what others do with a window
    /// Closes the window, with its animation. `callback` runs when the window is gone, before others hear of it. While
    /// the window is closing, another call only adds its callback.
    void CleanUp(std::function<void()> callback = {});
    void CloseButtonAction() { CleanUp(); }
    virtual void Refresh() {}
    /// Fills the open window from new parameters.
    virtual void BaseReinitialize(IWindowParams* params) = 0;

    /// Shows or hides the window's object, without an animation or event.
    void SetActive(bool value);
    bool ActiveSelf() const { return GetObject().IsActiveSelf(); }
    bool ActiveInHierarchy() const { return GetObject().IsActive(); }
    /// Whether the window is closing: still seen, but no longer to be used.
    bool IsClosing() const { return _isClosing; }
    /// Keeps taps from the window while it stays in sight. Closing windows do so by themselves.
    void SetShielded(bool value);
    int SiblingIndex() const { return GetObject().SiblingIndex(); }
    int Id() const { return _id; }  // the number of the request that opened the window last
    InterfaceState State() const { return _state; }

    Event<> InitializedEvent, CleanedUpEvent;

    /// Switches the camera of the world on and off.
    static void SetRender(bool value);

    // ---- for the window manager
    /// Opens the window, from loading its art to its animation. Ends early when it is closed or hidden meanwhile.
    Routine BaseInitialize(int id, Ref<IWindowParams> params);
    /// Called when the window is open and the topmost one, for the first time or again.
    virtual void Show() {}

    static void Describe(Fields<IWindow>& f);

protected:
    /// Sets the window up before its first opening.
    virtual void InitialInitialize() {}
    /// Called when the window begins to close: stops what only an open window does, such as countdowns.
    virtual void OnCleanUp() {}
    /// Called when the window can no longer be seen.
    virtual void OnClosed() {}
    /// Plays the window's own closing animation, before the common one; calls `done` once.
    virtual void HideAnimation(std::function<void()> done) { done(); }
    /// The name under which the window's art is loaded until the window has closed; "" for none.
    virtual std::string AssetKey() const { return {}; }

private:
    template <class>
    friend class Window;
    virtual Routine LoadFor(Ref<IWindowParams> params) = 0;
    virtual void FillFrom(IWindowParams* params) = 0;

    void BringToFront();
    void TakeCamera();
    void ReturnCamera();
    void Closed();

    InterfaceState _state = InterfaceState::None;
    Ref<CanvasGroup> _backgroundGraphic, _centerPanel;
    int _panelsOffset = 0;
    std::vector<WindowBaseAnimationService::PanelParams> _sidePanels;

    WindowBaseAnimationService _animationService;
    RoutineHandle _renderProcess;  // switches the camera off
    std::vector<std::function<void()>> _closeCallbacks;
    Ref<Object> _shield;  // takes the taps on a closing window
    int _id = 0;
    int _hidings = 0;  // counted, so that an opening sees when it is no longer wanted
    bool _isInitialized = false, _isClosing = false, _hasCamera = false;
};

/// A window that is opened with a record of class `TParams`, or with nothing:
///
///     struct HarbourWindowParams : IWindowParams { int UnitId; };
///     class HarbourWindow : public Window<HarbourWindowParams> { ... };
///
/// The parameters live until the end of the frame in which the window has closed; routines keep them as a `Ref`.
template <class TParams = IWindowParams>
class Window : public IWindow {
public:
    using Params = TParams;
    void BaseReinitialize(IWindowParams* params) final { Reinitialize(Cast(params)); }

protected:
    /// Loads the window's art, under its `AssetKey`.
    virtual Routine LoadDependency(Ref<TParams> /*params*/) { co_return; }
    virtual void Initialize(TParams* /*params*/) {}
    virtual void Reinitialize(TParams* /*params*/) {}

private:
    static TParams* Cast(IWindowParams* params) {
        auto* cast = dynamic_cast<TParams*>(params);
        if (params && !cast) throw std::invalid_argument("these are the parameters of another window");
        return cast;
    }
    Routine LoadFor(Ref<IWindowParams> params) final { return LoadDependency(Cast(params.Get())); }
    void FillFrom(IWindowParams* params) final { Initialize(Cast(params)); }
};

struct OpenWindowEventData : EventData {
    explicit OpenWindowEventData(IWindow& window) : EventData(EventType::OpenWindow), Window(window) {}
    IWindow& Window;
};
