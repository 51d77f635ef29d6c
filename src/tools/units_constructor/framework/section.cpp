/*
 * Runs the way into and out of a section as coroutines behind the waiting panel. Entering runs
 * `Open`, swaps the menu for the view and then runs `Fill`; leaving runs `Close` and swaps back. A
 * false result from `Open` or `Close` ends the coroutine before the swap.
 */
#include "tools/units_constructor/framework/section.h"

#include "foundation/scene/coroutine_hosts.h"
#include "tools/units_constructor/framework/menu_section.h"

namespace UnitsConstructor {

Section::Section(SectionBaseView& view) : _view(&view) {
    view.ExitClicked = [this] { CoroutineManager::StartNewCoroutine(OnExit()); };
}
void Section::SetDependency(MenuSection& menuSection, const UnitsConstructor::Panels& panels) {
    _menuSection = &menuSection;
    _panels = panels;
}

Task<bool> Section::Open() {
    co_return true;
}
Routine Section::Fill() {
    co_return;
}
Task<bool> Section::Close() {
    co_return true;
}

Routine Section::OnEnter() {
    const Waiting waiting(_panels.Awaiting);
    const bool isOpen = co_await Open();
    if (!isOpen) co_return;
    _menuSection->Hide();
    _view->Enter();
    co_await Fill();
}

Routine Section::OnExit() {
    // Drops a second exit click while `Close` is still waiting, so that it does not run twice.
    if (!IsOpen() || _isLeaving) co_return;
    const Waiting waiting(_panels.Awaiting);
    _isLeaving = true;
    const bool isClosed = co_await Close();
    _isLeaving = false;
    if (!isClosed) co_return;
    _view->Exit();
    _menuSection->OnEnter();
}

}  // namespace UnitsConstructor
