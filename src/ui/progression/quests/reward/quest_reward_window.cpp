#include "ui/progression/quests/reward/quest_reward_window.h"

#include "progression/quest_manager.h"
#include "ui/framework/ui_system.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/progression/quests/reward/quest_reward_panel.h"

Routine QuestRewardWindow::LoadDependency(Ref<Params> params) {
    const QuestStateData* quest = params ? QuestManager::Collection().GetById(params->QuestId) : nullptr;
    // Closes the window when the player has taken the reward already: another window may hide this one within a second
    // after the tap on its button, and it opens again later.
    if (!quest || quest->IsFinished()) co_return CleanUp();
    QuestRewardData data = QuestRewardService::GetParams(*quest->Data);
    co_await _panel->LoadDependency(std::move(data), AssetKey());
}

void QuestRewardWindow::Initialize(Params* params) {
    _panel->Initialize(params->GetRewardCallback);
    MainDashboardPanel::Params counters;
    counters.TopLeftParams.emplace().IsInteractable = false;
    counters.TopRightParams.emplace().IsInteractable = false;
    UISystem::MainDashboardPanel()->Initialize(*this, std::move(counters));
}

void QuestRewardWindow::OnClosed() {
    QuestManager::Primary().AddWindowByFirstCompletionQueue();
    _panel->CleanUp();
}

void QuestRewardWindow::Describe(Fields<QuestRewardWindow>& f) {
    f.Base<IWindow>();
    f("panel", &QuestRewardWindow::_panel);
}
