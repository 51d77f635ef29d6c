#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "ui/framework/windows/window.h"

/// Where a request stands among those that wait. The last two open at once.
enum class WindowPriority { EndOfQueue, Low, High, OverOtherWindows, OverOtherWindowsWithHide, Count };
inline auto Names(WindowPriority) {
    using enum WindowPriority;
    return EnumNames<WindowPriority>{{"EndOfQueue", EndOfQueue},
                                     {"Low", Low},
                                     {"High", High},
                                     {"OverOtherWindows", OverOtherWindows},
                                     {"OverOtherWindowsWithHide", OverOtherWindowsWithHide}};
}

/// What a request tells its window: nothing, or a record made on the spot.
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
    bool _blocksInput = false;  // while it opens
    int _turn = 0;              // which opening counts: the last one, until it is hidden again
    int _openings = 0;          // that are under way
};

/// The templates of all windows: those that "labels.json" lists as "UI_Prefabs". Each is named after its window's
/// class, "windows/errors/need_update_window" for `NeedUpdateWindow`.
class WindowsList {
public:
    void LoadWindows();
    /// Null, with a logged line, for a window without one.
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

    /// Null before its first request.
    template <class T>
    static T* Get() {
        return static_cast<T*>(Find(TypeOfComponent<T>()));
    }

    /// Queues it, whether or not it is open or waiting.
    template <class T>
    static void AddQueue(WindowPriority priority, WindowParams params = {}) {
        AddQueue(TypeOfComponent<T>(), priority, std::move(params));
    }
    static void AddQueue(const ComponentType& type, WindowPriority priority, WindowParams params = {});
    /// Nothing happens while it is open, or waits with that priority or a higher one.
    template <class T>
    static void AddUnique(WindowPriority priority, WindowParams params = {}) {
        AddUnique(TypeOfComponent<T>(), priority, std::move(params));
    }
    static void AddUnique(const ComponentType& type, WindowPriority priority, WindowParams params = {});
    /// For buttons: nothing happens while it is open or waits, and the interface takes no taps while it opens.
    template <class T>
    static void AddUniqueWithBlock(WindowPriority priority, WindowParams params = {}) {
        AddUniqueWithBlock(TypeOfComponent<T>(), priority, std::move(params));
    }
    static void AddUniqueWithBlock(const ComponentType& type, WindowPriority priority, WindowParams params = {});

    /// It can be seen.
    template <class T>
    static bool IsWindowOpen() {
        return IsWindowOpen(TypeOfComponent<T>());
    }
    static bool IsWindowOpen(const ComponentType& type);
    /// It waits to be opened.
    template <class T>
    static bool IsWindowInQueue() {
        return IsWindowInQueue(TypeOfComponent<T>());
    }
    static bool IsWindowInQueue(const ComponentType& type);

    static void RemoveWindowFromQueue(int id);
    static void RemoveWindowFromQueue(const ComponentType& type);
    /// The city goes, and with it all windows that do not outlive it, open or waiting.
    static void CloseWindowsOfCity();

    /// `co_await WindowManager::WaitForWindowOpen<ShopWindow>()`; goes on as well when it fails to open.
    template <class T>
    static Routine WaitForWindowOpen() {
        return WaitForWindowOpen(TypeOfComponent<T>());
    }
    static Routine WaitForWindowOpen(const ComponentType& type);
    /// The same, but goes on when it has closed again.
    template <class T>
    static Routine WaitForWindowClose() {
        return WaitForWindowClose(TypeOfComponent<T>());
    }
    static Routine WaitForWindowClose(const ComponentType& type);

    // ---- what others hear of it
    /// It is about to open.
    static Event<const WindowQueue&>& BeforeOpenWindowEvent() { return Instance()->_beforeOpenWindowEvent; }
    /// It has opened. One that has closed meanwhile, as it failed or led on to another, is announced to nobody.
    static Event<const WindowQueue&>& OpenWindowEvent() { return Instance()->_openWindowEvent; }
    /// The same, and again when it comes to light because another one closed.
    static Event<const WindowQueue&>& ShowWindowEvent() { return Instance()->_showWindowEvent; }
    /// A window has closed; hands over the one that is topmost now, or null.
    static Event<const WindowQueue*>& CloseWindowEvent() { return Instance()->_closeWindowEvent; }

    /// The next one first.
    static const Queue& WaitingWindows() { return Instance()->_queues; }
    /// The topmost one last.
    static const Queue& OpenedWindows() { return Instance()->_openedWindows; }

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    static IWindow* Find(const ComponentType& type);
    void AssignPresent();
    void Assign(IWindow& window);
    IWindow* AssignPrefab(const ComponentType& type);
    /// Another player's windows are made anew, or they would open where the former one has left them.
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
