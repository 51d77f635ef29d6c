#include "progression/quests/quest_windows.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "progression/quest_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "ui/progression/quests/quest_dialog_window.h"
#include "ui/progression/quests/reward/quest_reward_window.h"

namespace {

/// The id of the quest that a requested window is about; 0 for other windows, and for the dialogs of tutorials.
template <class TWindow>
int QuestOf(const std::unique_ptr<WindowQueue>& request) {
    const auto* params = dynamic_cast<const typename TWindow::Params*>(request->Params.get());
    if constexpr (std::is_same_v<TWindow, QuestRewardWindow>)
        return params ? params->QuestId : 0;
    else
        return params ? params->Quest.Id : 0;
}

bool IsOfQuest(const std::unique_ptr<WindowQueue>& request) {
    return QuestOf<QuestRewardWindow>(request) || QuestOf<QuestDialogWindow>(request);
}

}  // namespace

bool QuestWindows::AreWelcome() {
    return Doorkeeper::LetsIn(Unasked::Quest);
}

void QuestWindows::AskForRating() {
    if (AreWelcome()) UserManager::RateUs().CheckAndShow();
}

void QuestWindows::ShowDialog(const QuestDataItem& quest, std::function<void()> onHeard) {
    QuestDialogWindow::Params params;
    params.Quest = quest;
    params.OnCloseEvent = std::move(onHeard);
    WindowManager::AddQueue<QuestDialogWindow>(WindowPriority::High, std::move(params));
}

void QuestWindows::ShowReward(int questId) {
    QuestRewardWindow::Params params;
    params.QuestId = questId;
    params.GetRewardCallback = [questId] { QuestManager::Primary().FinishQuest(questId); };
    WindowManager::AddQueue<QuestRewardWindow>(WindowPriority::Low, std::move(params));
}

bool QuestWindows::IsRewardOffered(int questId) {
    const auto offersIt = [&](const std::unique_ptr<WindowQueue>& request) {
        return QuestOf<QuestRewardWindow>(request) == questId;
    };
    const auto stillOffersIt = [&](const std::unique_ptr<WindowQueue>& request) {
        return offersIt(request) && request->Window && !request->Window->IsClosing();
    };
    return std::ranges::any_of(WindowManager::WaitingWindows(), offersIt) ||
           std::ranges::any_of(WindowManager::OpenedWindows(), stillOffersIt);
}

void QuestWindows::DropAll() {
    std::vector<int> waiting;
    std::vector<Ref<IWindow>> open;
    for (const auto& request : WindowManager::WaitingWindows())
        if (IsOfQuest(request)) waiting.push_back(request->Id);
    for (const auto& request : WindowManager::OpenedWindows())
        if (IsOfQuest(request)) open.push_back(request->Window);
    for (const int id : waiting) WindowManager::RemoveWindowFromQueue(id);
    for (const Ref<IWindow>& window : open)
        if (window) window->CleanUp();
}

void QuestWindows::RefreshQuestButton() {
    if (auto* screen = WindowManager::Get<MainInterfaceWindow>()) screen->QuestUpdates();
}

void QuestWindows::RefreshMainScreen() {
    if (auto* screen = WindowManager::Get<MainInterfaceWindow>()) screen->Reinitialize();
}
