/*
 * Changes the visible page in three steps: SetParamsToOpenTab leaves the old page and points
 * _current at the new one, LoadDependency waits for what that page needs, and
 * InitializeCurrentPanel shows it. The order matters, since the last two work on _current, which
 * is null until the first step has run. The way back is a target tab plus a list of tabs that show
 * the button, checked at each change.
 */
#include "ui/social/tabs/tab_panel.h"

#include <algorithm>

#include "economy/audio/audio_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "foundation/debug/debug_options.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

void TabPanel::OnCreate() {
    for (std::size_t id = 0; id < _tabItems.size(); ++id) {
        _tabItems[id].Toggle->SetChangeTab([this, id] { ChangeTab({SocialTab(id)}); });
        _tabItems[id].Panel->GetObject().SetActive(false);
    }
}

// ---- changing

void TabPanel::ChangeTab(const ParamsToOpenTab& params) {
    SetParamsToOpenTab(params);
    Start(OpenCurrent());
}

Routine TabPanel::OpenCurrent() {
    co_await LoadDependency();
    InitializeCurrentPanel();
}

void TabPanel::SetParamsToOpenTab(const ParamsToOpenTab& params) {
    // With unchanged parameters the page is not cleaned up, yet InitializeCurrentPanel still runs
    // its Initialize again.
    if (_params != params) {
        CleanUpCurrentPanel();
        _params = params;
    }
    // Must come before the choice below, which reads the active state that this refresh gives the
    // buttons.
    RefreshTabButtons();

    const auto isShown = [](const TabItem& item) { return item.Toggle->GetObject().IsActiveSelf(); };
    _current = &ItemOf(params.TabId);
    // When the requested tab's button is hidden, the first shown one takes its place. At least one
    // button has to be shown.
    if (!isShown(*_current)) _current = &*std::ranges::find_if(_tabItems, isShown);
    InitializeBackButtons();
    if (params.PlayerId) _current->Panel->SetPlayerId(*params.PlayerId);
}

void TabPanel::InitializeCurrentPanel() {
    // Kept because the page's Initialize may itself change _current; the check below then leaves
    // selection, sound and event to the newer page.
    const TabItem& opened = *_current;
    opened.Panel->GetObject().SetActive(true);
    opened.Panel->Initialize();
    if (_current != &opened) return;  // a group has led on to its page
    opened.Toggle->SetSelected(true);
    AudioManager::SfxPlayer.Play(DebugOptions::Current().TabChangeFx);
    EventListener::OnDataUpdate(OpenPanelEventData(opened.Panel->GetObject()));
}

void TabPanel::CleanUpCurrentPanel() {
    if (!_current) return;
    _current->Panel->CleanUp();
    _current->Panel->GetObject().SetActive(false);
    _current->Toggle->SetSelected(false);
}

void TabPanel::CleanUp() {
    if (!_current) return;
    CleanUpCurrentPanel();
    for (const TabItem& item : _tabItems) item.Panel->OnWindowClosed();
    CleanUpBackButton();
}

void TabPanel::RefreshTabButtons() {
    for (const TabItem& item : _tabItems) item.Toggle->Initialize(item.Panel->GetTabItemToggleData());
}

// ---- the way back

void TabPanel::SetBackButton(SocialTab tabIdToBack, std::vector<SocialTab> visibleOnThisTabs) {
    _tabIdToBack = tabIdToBack;
    _backButtonVisibleOnThisTabs = std::move(visibleOnThisTabs);
}

bool TabPanel::IsBackActive() const {
    return _current && std::ranges::count(_backButtonVisibleOnThisTabs, SocialTab(_current - _tabItems.data())) > 0;
}

void TabPanel::InitializeBackButtons() {
    _backButton->SetActive(IsBackActive());
    // Opening a tab outside the list drops the way back, so SetBackButton has to run before the
    // change and name the tab being opened.
    if (!IsBackActive()) CleanUpBackButton();
}

void TabPanel::OnBackButton() {
    ChangeTab({_tabIdToBack});
}

// ---- the tutorial

void TabPanel::SetTutorialState(const SocialTutorialParams& params) {
    using enum TutorialSocialState;
    constexpr std::pair<TutorialSocialState, SocialTab> TabsToTap[] = {
        {OnSocialButtonNext, SocialTab::FriendsSearch},
        {OnSendFrendReqTap, SocialTab::FriendsRequest},
        {OnRequestsTabNext, SocialTab::PlayerProfile},
        {OnChangeAvatar, SocialTab::PlayerProfileEditFrame}};

    _current->Panel->SetTutorialState(params);
    // A state outside the table blocks nothing here.
    for (const auto& [state, tab] : TabsToTap)
        if (state == params.State)
            UISystem::UiRaycastBlocker().UiBlockAllExcept(true, params.ClickCallback, RaycastBlocker::BlockMode::UiMode,
                                                          {&ItemOf(tab).Toggle->GetObject()});
}

void TabPanel::Describe(Fields<TabPanel>& f) {
    f("tabItems", &TabPanel::_tabItems);
    f("backButton", &TabPanel::_backButton);
    f.Method("OnBackButton", &TabPanel::OnBackButton);
}
