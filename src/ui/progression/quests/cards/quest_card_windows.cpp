/*
 * Opens and closes the windows that show quests as cards: one hands each step of its life on to a
 * panel with the list, the other fills and unfolds a single card itself.
 */
#include "ui/progression/quests/cards/quest_card_windows.h"

#include "progression/quest_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/progression/quests/cards/quest_viewer_panel.h"

void QuestCardWindow::OnClose() {
    if (!TutorialManager::IsTutorialActive()) CleanUp();
}

void QuestCardWindow::Describe(Fields<QuestCardWindow>& f) {
    f.Base<IWindow>();
    f("art", &QuestCardWindow::_art);
    f.Method("OnClose", &QuestCardWindow::OnClose);
}

// ---- the list

void QuestViewerWindow::InitialInitialize() {
    _panel->InitialInitialize();
}

void QuestViewerWindow::Initialize(Params*) {
    _panel->Initialize();
}

void QuestViewerWindow::Reinitialize(Params*) {
    _panel->Reinitialize();
}

void QuestViewerWindow::OnCleanUp() {
    _panel->CleanUp();
}

void QuestViewerWindow::Describe(Fields<QuestViewerWindow>& f) {
    f.Base<QuestCardWindow>();
    f("panel", &QuestViewerWindow::_panel);
}

// ---- one card

void QuestItemSingleWindow::Initialize(Params*) {
    const QuestStateData* quest = QuestManager::Collection().GetById(QuestManager::SelectedIdentifier());
    if (!quest) return CleanUp();
    // Resets the card in case it was shown before: its mission rows go back to the pool and its
    // open flag is cleared, without which PlayOpenAnimation would do nothing.
    _item->CleanUp();
    _item->InitialInitialize(QuestItemService::GetParamByQuestStateData(*quest, true));
    _item->Initialize();
    _item->SetBlackout(false);
    _item->PlayOpenAnimation();
    // Has to follow Initialize, because the height counts the mission rows in use: three rows give
    // 3 * 145 + 370 = 805, so y becomes 402.5.
    _item->Get<RectTransform>()->SetAnchoredPosition({0, float(_item->GetMaximizedItemHeight()) / 2});
}

void QuestItemSingleWindow::Describe(Fields<QuestItemSingleWindow>& f) {
    f.Base<QuestCardWindow>();
    f("item", &QuestItemSingleWindow::_item);
}
