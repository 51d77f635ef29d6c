/*
 * Loads the messages and hands them to the panel, then starts the panel, or closes the window when
 * there are none. Closing clears the panel and runs the caller's callback.
 */
#include "ui/progression/quests/quest_dialog_window.h"

#include <utility>

#include "progression/quest_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/quests/dialog/quest_dialog_panel.h"

Routine QuestDialogWindow::LoadDependency(Ref<Params> params) {
    if (!params) {
        Log::Error("Quest Dialog cannot open. Null reference.");
        co_return CleanUp();
    }
    _onCloseEvent = params->OnCloseEvent;
    const QuestDataItem quest = params->Quest;
    QuestDialogPanelData data = co_await QuestDialogService::GetParamsAsync(quest, AssetKey());
    _panel->SetParams(std::move(data));
}

void QuestDialogWindow::Initialize(Params*) {
    _panel->HasMessages() ? _panel->Initialize() : CleanUp();
}

void QuestDialogWindow::OnCleanUp() {
    // Comes first, since it may change the queues that the next lines read to decide whether the
    // bars stay.
    QuestManager::Primary().AddWindowByFirstCompletionQueue();
    const QuestStateData* next = QuestManager::Primary().GetCompletionQueueFirstQuest();
    const bool anotherFollows = (next && next->IsEmpty()) || WindowManager::IsWindowInQueue<QuestDialogWindow>();
    _panel->CleanUp(anotherFollows);
    // The member is emptied before the call, so a repeated clean-up cannot run the callback twice.
    if (const auto tell = std::exchange(_onCloseEvent, {})) tell();
}

void QuestDialogWindow::Describe(Fields<QuestDialogWindow>& f) {
    f.Base<IWindow>();
    f("panel", &QuestDialogWindow::_panel);
}
