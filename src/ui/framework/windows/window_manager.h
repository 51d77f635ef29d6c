#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "ui/framework/windows/window.h"

/// Where the request for a window stands among those that wait. `OverOtherWindows` and `OverOtherWindowsWithHide` open
/// the window at once.
enum class WindowPriority { EndOfQueue, Low, High, OverOtherWindows, OverOtherWindowsWithHide, Count };
inline auto Names(WindowPriority) {
    using enum WindowPriority;
    return EnumNames<WindowPriority>{{"EndOfQueue", EndOfQueue},
                                     {"Low", Low},
                                     {"High", High},
                                     {"OverOtherWindows", OverOtherWindows},
                                     {"OverOtherWindowsWithHide", OverOtherWindowsWithHide}};
}

/// The parameters that a request hands to its window: nothing, or a record made on the spot.
class WindowParams : public std::unique_ptr<IWindowParams> {
public:
    using unique_ptr::unique_ptr;
    template <std::derived_from<IWindowParams> T>
    WindowParams(T params) : unique_ptr(std::make_unique<T>(std::move(params))) {}
};

/// One request for a window, from its queuing until the window has closed.
struct WindowQueue {
    int Id = 0;
    const ComponentType* Type = nullptr;  // the window's class
    WindowPriority Priority = WindowPriority::EndOfQueue;
    Ref<IWindow> Window;
    WindowParams Params;

    template <class T>
    bool Is() const {
        return Type == &TypeOfComponent<T>();
    }

private:
    friend class WindowManager;
    bool _blocksInput = false;  // true when the interface takes no taps while the window opens
    int _turn = 0;              // which opening counts: the last one, until the window is hidden again
    int _openings = 0;          // openings that are under way
};

/// The templates of all windows, which "labels.json" lists as "UI_Prefabs". Each is named after its window's class,
/// "windows/errors/need_update_window" for `NeedUpdateWindow`.
class WindowsList {
public:
    void LoadWindows();
    /// The name of a window's template; null, and logged, when there is none.
    const std::string* GetWindowPrefab(const ComponentType& type) const;

private:
    std::map<const ComponentType*, std::string> _templates;
};

/// Opens windows, one instance of each class, and lets requests wait for each other:
///
///     WindowManager::AddUnique<BankV2Window>(WindowPriority::High, BankV2Window::Params(5));
///     if (auto* shop = WindowManager::Get<ShopWindow>()) shop->Refresh();
///
/// A request opens when all open windows let others open over them, or at once with the highest priorities. Windows
/// close themselves with `CleanUp`; then the next request opens, or the default window comes back.
class WindowManager final : public Representative<WindowManager>, public IManager {
public:
    using Queue = std::vector<std::unique_ptr<WindowQueue>>;

    WindowManager();

    /// The one window of this class; null before its first request.
    template <class T>
    static T* Get() {
        return static_cast<T*>(Find(TypeOfComponent<T>()));
    }

    /// Queues a request for the window, even if the window is open or waiting.
    template <class T>
    static void AddQueue(WindowPriority priority, WindowParams params = {}) {
        AddQueue(TypeOfComponent<T>(), priority, std::move(params));
    }
    static void AddQueue(const ComponentType& type, WindowPriority priority, WindowParams params = {});
    /// Queues a request for the window, unless it is open, or waits with that priority or a higher one.
    template <class T>
    static void AddUnique(WindowPriority priority, WindowParams params = {}) {
        AddUnique(TypeOfComponent<T>(), priority, std::move(params));
    }
    static void AddUnique(const ComponentType& type, WindowPriority priority, WindowParams params = {});
    /// Queues a request for a window that a button opens, unless it is open or waits. The interface takes no taps while
    /// the window opens.
    template <class T>
    static void AddUniqueWithBlock(WindowPriority priority, WindowParams params = {}) {
        AddUniqueWithBlock(TypeOfComponent<T>(), priority, std::move(params));
    }
    static void AddUniqueWithBlock(const ComponentType& type, WindowPriority priority, WindowParams params = {});

    /// Whether the window can be seen.
    template <class T>
    static bool IsWindowOpen() {
        return IsWindowOpen(TypeOfComponent<T>());
    }
    static bool IsWindowOpen(const ComponentType& type);
    template <class T>
    static bool IsWindowInQueue() {
        return IsWindowInQueue(TypeOfComponent<T>());
    }
    static bool IsWindowInQueue(const ComponentType& type);

    static void RemoveWindowFromQueue(int id);
    static void RemoveWindowFromQueue(const ComponentType& type);
    /// Called when the player leaves the city: closes all windows that do not outlive it, and drops the requests for
    /// them.
    static void CloseWindowsOfCity();

    /// Waits until a window has opened or has failed to: `co_await WindowManager::WaitForWindowOpen<ShopWindow>()`.
    template <class T>
    static Routine WaitForWindowOpen() {
        return WaitForWindowOpen(TypeOfComponent<T>());
    }
    static Routine WaitForWindowOpen(const ComponentType& type);
    /// Waits until a window has opened and closed again.
    template <class T>
    static Routine WaitForWindowClose() {
        return WaitForWindowClose(TypeOfComponent<T>());
    }
    static Routine WaitForWindowClose(const ComponentType& type);

    // ---- events of windows
    static Event<const WindowQueue&>& BeforeOpenWindowEvent() { return Instance()->_beforeOpenWindowEvent; }
    /// Raised when a window has opened, unless it has closed meanwhile, as it failed or led on to another one.
    static Event<const WindowQueue&>& OpenWindowEvent() { return Instance()->_openWindowEvent; }
    /// Raised when a window has opened, and again when another one that covered it has closed.
    static Event<const WindowQueue&>& ShowWindowEvent() { return Instance()->_showWindowEvent; }
    /// Raised when a window has closed; hands over the request of the topmost window, or null.
    static Event<const WindowQueue*>& CloseWindowEvent() { return Instance()->_closeWindowEvent; }

    /// The requests that wait, the next one first.
    static const Queue& WaitingWindows() { return Instance()->_queues; }
    /// The requests of the open windows, the topmost one last.
    static const Queue& OpenedWindows() { return Instance()->_openedWindows; }

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    static IWindow* Find(const ComponentType& type);
    void AssignPresent();
    void Assign(IWindow& window);
    IWindow* AssignPrefab(const ComponentType& type);
    /// Destroys the closed windows before another player's save is loaded, or they would open where the former player
    /// left them.
    void ForgetPlayer();

    void Add(const ComponentType& type, WindowPriority priority, WindowParams params, bool blocksInput);
    void PriorityHandling(std::unique_ptr<WindowQueue> request);
    bool IsInUse(const ComponentType& type) const;
    bool AreAllOverridable() const;
    bool NeedOpenWindow(const WindowQueue& request) const;

    void BeginOpening() { _routines.Start(OpenWindowFromQueue()); }
    Routine OpenWindowFromQueue();
    void HideOpenedWindows();
    void Forget(std::unique_ptr<WindowQueue> request);

    void OnCleanedUp(const IWindow& window);
    void OnOpenWindowEvent(const WindowQueue& request) const;
    void OnCloseWindowEvent(const WindowQueue* topmost) const;

    Queue _queues, _openedWindows;
    std::map<const ComponentType*, Ref<IWindow>> _instances;
    WindowsList _windowsList;
    int _lastWindowId = 0;

    Event<const WindowQueue&> _openWindowEvent, _showWindowEvent, _beforeOpenWindowEvent;
    Event<const WindowQueue*> _closeWindowEvent;
    Subscription _onOpen = 0, _onClose = 0;
    RoutineHost _routines;
};
