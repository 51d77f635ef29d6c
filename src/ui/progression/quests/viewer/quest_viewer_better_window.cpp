/*
 * Joins the column of quest bubbles to the panel of the chosen quest. A click on a bubble travels
 * through `ClickOnBubbleAction` to the panel, and a refresh goes the same way, with the column
 * settling the selection first. Portraits and background are loaded before either part is
 * initialized.
 */
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"

#include "progression/quests/quest_windows.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/progression/quests/viewer/quest_viewer_better_panel.h"
#include "ui/progression/quests/viewer/quest_viewer_bubbles_panel.h"

Routine QuestViewerBetterWindow::LoadDependency(Ref<Params>) {
    const Atlas* portraits = co_await AddressableManager::LoadAtlas(&_fittedAtlasedSprite, AssetKey());
    _fittedAtlas = portraits;
    const Sprite* farm = co_await AddressableManager::LoadSprite("B_SamsFarm", AssetKey());
    _background->SetSprite(farm);
}

void QuestViewerBetterWindow::InitialInitialize() {
    _panel->InitialInitialize();
    _panelBubble->InitialInitialize();
    // Subscribed here and not in `Initialize`, which would add another subscription at each
    // opening.
    _panelBubble->ClickOnBubbleAction.Subscribe(this, [this](int questId) { _panel->SetPanelView(questId); });
}

void QuestViewerBetterWindow::Initialize(Params* params) {
    // The panel is reset first, because `OpenStartQuest` below clicks a bubble and thereby fills
    // it. Resetting it later would hide the quest again.
    _panel->Initialize(_fittedAtlas.Get());
    _panelBubble->Initialize();
    _panelBubble->OpenStartQuest();
    ShowsWorld(*this, {Shown::Quests, Shown::Language}, [this] { Refresh(); });
    // The tutorial and the arrow look for mission rows, which exist only after the start quest has
    // been opened.
    if (params && params->TutorialParams) _panel->SetTutorial(*params->TutorialParams);
    if (params && params->IsFocusHelpArrowOnMission) _panel->SetHelpArrowOnMission();
    UISystem::MainDashboardPanel()->Initialize(*this, MainDashboardPanel::OnlyCross(CloserOfWindow(*this)));
}

void QuestViewerBetterWindow::Refresh() {
    // The column goes first: if the selected quest has gone, it selects another, and the id read
    // next is already the new one.
    _panelBubble->Refresh();
    _panel->SetPanelView(_panelBubble->SelectedQuestId());
}

void QuestViewerBetterWindow::OnCleanUp() {
    // Stops a tutorial finger that is still waiting, so it does not appear after the window has
    // closed.
    _panel->CleanUp();
}

void QuestViewerBetterWindow::OnClosed() {
    QuestWindows::RefreshQuestButton();
}

void QuestViewerBetterWindow::Describe(Fields<QuestViewerBetterWindow>& f) {
    using W = QuestViewerBetterWindow;
    f.Base<IWindow>();
    f("panel", &W::_panel);
    f("bubbles", &W::_panelBubble);
    f("landscape", &W::_background);
    f("portraits", &W::_fittedAtlasedSprite);
}
