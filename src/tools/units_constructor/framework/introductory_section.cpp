/*
 * Runs the start of the tool as one coroutine: sections are set up, bundles loaded and unpacked,
 * server data fetched, and the sections initialized with it. Each step reports its progress and
 * then yields a frame. The two loading steps repeat until they succeed, so the start button is
 * enabled only once everything is there. Pressing it leads to the menu.
 */
#include "tools/units_constructor/framework/introductory_section.h"

#include "engine/device/device.h"
#include "foundation/scene/coroutine_hosts.h"
#include "tools/units_constructor/core/bundles_service.h"
#include "tools/units_constructor/core/data_keeper.h"
#include "tools/units_constructor/framework/menu_section.h"
#include "tools/units_constructor/framework/sections_parent.h"

namespace UnitsConstructor {

void IntroductoryView::Describe(Fields<IntroductoryView>& f) {
    f.Base<SectionBaseView>();
    f("progressText", &IntroductoryView::_progressText);
    f("nameAndVersion", &IntroductoryView::_nameAndVersionText);
    f("fill", &IntroductoryView::_fillImage);
    f("start", &IntroductoryView::_onGameLoadedButton);
}

void IntroductoryView::OnCreate() {
    _nameAndVersionText->SetText("Units Constructor v." + Device::Get().AppVersion());
    // Stays off until `FinishLoading`, so the menu cannot be entered with half the data.
    _onGameLoadedButton->SetInteractable(false);
}
void IntroductoryView::ShowProgress(float fillAmount, const std::string& text) {
    _progressText->SetText(text);
    _fillImage->SetValue(fillAmount);
}
void IntroductoryView::FinishLoading() {
    ShowProgress(1, "Press to start");
    _onGameLoadedButton->SetInteractable(true);
}

IntroductorySection::IntroductorySection(IntroductoryView& view) : _view(&view) {
    // The view keeps a pointer to this section, which therefore has to outlive the view's use of
    // the callback.
    view.ExitClicked = [this] { OnExit(); };
}
void IntroductorySection::SetDependency(SectionsParent& sectionsParent, MenuSection& menuSection) {
    _sectionsParent = &sectionsParent;
    _menuSection = &menuSection;
}
// Needs `SetDependency` first, since the coroutine uses the sections' parent.
void IntroductorySection::Init() {
    CoroutineManager::StartNewCoroutine(OnEnter());
}
void IntroductorySection::OnExit() {
    _view->Exit();
    _menuSection->OnEnter();
}

Routine IntroductorySection::OnEnter() {
    _view->Enter();
    _view->ShowProgress(0, "Start Loading");
    // Gives the new text a frame to appear before the next step, which may hold up the thread.
    co_await NextFrame();
    _sectionsParent->InitAll();
    _view->ShowProgress(0.1f, "Load Asset Bundles");
    co_await NextFrame();
    co_await LoadBundles();
    _view->ShowProgress(0.7f, "Unpack bundles");
    co_await NextFrame();
    // Must follow `LoadBundles`, which returns only when the bundles are there.
    DataKeeper::Get().LoadAllDataFromBundles();
    _view->ShowProgress(0.7f, "Loading data from server");
    co_await NextFrame();
    co_await LoadServerData();
    _view->ShowProgress(0.9f, "Finish Loading");
    co_await NextFrame();
    _sectionsParent->Initialize();
    _view->FinishLoading();
}

Routine IntroductorySection::LoadBundles() {
    const Ref<ErrorPanel> errors = _sectionsParent->GetPanels().Error;
    // A panel that no longer exists counts as read, or the wait would never end.
    const auto isRead = [errors] { return !errors || !errors->IsShown(); };
    const std::function<void(float)> progress = [view = _view](float part) {
        // Bundles fill the bar up to 0.6, just short of the 0.7 of the next step: half loaded
        // shows 0.3. The view is checked because progress may be reported after it is gone.
        if (view) view->ShowProgress(part * 0.6f, "Load Asset Bundles");
    };
    for (;;) {
        const bool isThere = co_await BundlesService::TryLoadBundlesForUnitsConstructor(progress);
        if (isThere) co_return;
        errors->Initialize("", "The content of the constructor does not come.\nClose this to try again.");
        co_await Until(isRead);
    }
}

// Unlike `LoadBundles`, this loop shows no error of its own but hands the panel to the loader.
// After a failure it waits until no error is shown and then asks again.
Routine IntroductorySection::LoadServerData() {
    const Ref<ErrorPanel> errors = _sectionsParent->GetPanels().Error;
    const auto isRead = [errors] { return !errors || !errors->IsShown(); };
    for (;;) {
        const bool isThere = co_await DataKeeper::Get().LoadDataFromServer(errors);
        if (isThere) co_return;
        co_await Until(isRead);
    }
}

}  // namespace UnitsConstructor
