/*
 * Runs a routine for each window whose tutorial role is `Stranger`, holding it in front frame by
 * frame until it is no longer active. Routines start from the window manager's open event or from
 * `MindOpenWindows`. They share the canvas's pointer flag and the finger's cover, and hand both
 * back at the end. The static queries read the window manager's lists afresh on each call, so
 * tutorial steps can poll them as conditions.
 */
#include "tutorial/engine/window_guard.h"

#include <algorithm>
#include <vector>

#include "tutorial/tutorial_manager.h"
#include "tutorial/windows/tutorial_message_window.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/world_raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/main_interface_window.h"

namespace {
bool IsStranger(const Ref<IWindow>& window) {
    return window && window->TutorialRole() == TutorialRole::Stranger;
}
}  // namespace

WindowGuard::WindowGuard() {
    WindowManager::OpenWindowEvent().Subscribe(this, [this](const WindowQueue& request) {
        const ITutorialTimeline* timeline = TutorialManager::Timeline();
        if (!timeline || !timeline->IsInProgress() || timeline == TutorialManager::Pretend().Timeline.get()) return;
        // A stranger gets its own routine; for other windows, the tutorial's message is raised
        // again so that they don't cover it.
        if (IsStranger(request.Window))
            _routines.Start(KeepInFront(request.Window));
        else
            TutorialMessageWindow::SetOnTop();
    });
}

void WindowGuard::MindOpenWindows() {
    for (const auto& request : WindowManager::OpenedWindows())
        if (IsStranger(request->Window)) _routines.Start(KeepInFront(request->Window));
}

Routine WindowGuard::KeepInFront(Ref<IWindow> window) {
    while (window && window->ActiveSelf()) {
        const auto& opened = WindowManager::OpenedWindows();
        // With strangers A and then B in the list, both routines run, but only B's raises its
        // window, so the two don't fight for the front. Once B has left the list, A's routine
        // finds itself here.
        const auto latest = std::find_if(opened.rbegin(), opened.rend(),
                                         [](const auto& request) { return IsStranger(request->Window); });
        if (latest != opened.rend() && (*latest)->Window.Get() == window.Get()) {
            window->GetObject().SetLast();
            if (auto* dashboard = window->IsShowDashboard() ? UISystem::MainDashboardPanel() : nullptr)
                dashboard->GetObject().SetLast();  // the dashboard has the window's close button
        }
        // Repeated each frame, so that a step that changes either setting meanwhile does not leave
        // the window without taps.
        UISystem::Canvas().CanvasGroup().BlocksPointers = true;
        FingerPointer::SetCovered(true);
        co_await NextFrame();
    }
    // If another stranger is still open, its own routine sets both back on its next pass.
    FingerPointer::SetCovered(false);
    UISystem::Canvas().CanvasGroup().BlocksPointers = !WorldRaycastBlocker::IsActive();
    // The loop made the window or dashboard the last sibling, so an active blocker has to be put
    // above them again.
    if (RaycastBlocker& blocker = UISystem::UiRaycastBlocker(); blocker.IsActive()) blocker.SetAsLastSibling();
}

bool WindowGuard::IsOpen(const ComponentType& window) {
    return std::ranges::any_of(WindowManager::OpenedWindows(), [&](const auto& request) {
        return request->Type == &window && request->Window && request->Window->ActiveSelf() &&
               !request->Window->IsClosing();
    });
}

bool WindowGuard::IsAskedFor(const ComponentType& window) {
    const auto isIt = [&](const auto& request) { return request->Type == &window; };
    // Unlike `IsOpen`, this also counts requests whose window is still null, inactive or closing.
    return std::ranges::any_of(WindowManager::OpenedWindows(), isIt) || WindowManager::IsWindowInQueue(window);
}

bool WindowGuard::IsCityFree() {
    // A closing window that is still listed makes the size 2, so the city is not free yet.
    return IsOpen(TypeOfComponent<MainInterfaceWindow>()) && WindowManager::OpenedWindows().size() == 1 &&
           WindowManager::WaitingWindows().empty();
}

void WindowGuard::CloseStepWindows() {
    std::vector<Ref<IWindow>> windows;
    // Gathered before any is closed, since `CleanUp` may change the list that this loop walks.
    for (const auto& request : WindowManager::OpenedWindows())
        if (request->Window && request->Window->TutorialRole() == TutorialRole::OfSteps)
            windows.push_back(request->Window);
    for (const Ref<IWindow>& window : windows)
        if (window && window->ActiveSelf()) window->CleanUp();
}
