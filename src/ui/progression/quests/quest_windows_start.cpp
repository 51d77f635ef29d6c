#include "ui/progression/quests/quest_windows_start.h"

#include <memory>
#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/quest_reward_window.h"
#include "ui/progression/quest_viewer_better_window.h"
#include "ui/progression/quests/dialog/chose_system.h"
#include "ui/progression/quests/dialog/message_system.h"
#include "ui/progression/quests/dialog/quest_dialog_panel.h"
#include "ui/progression/quests/quest_dialog_window.h"
#include "ui/progression/quests/reward/quest_reward_item.h"
#include "ui/progression/quests/reward/quest_reward_panel.h"
#include "ui/progression/quests/viewer/quest_viewer_better_panel.h"
#include "ui/progression/quests/viewer/quest_viewer_bubbles_panel.h"

namespace {

void PointAtMission(const Words& words) {
    const auto endLesson = [] {
        UISystem::UiRaycastBlocker().Reset();
        UiArrowService::Reset();
        WindowManager::Get<QuestViewerBetterWindow>()->CleanUp();
    };
    QuestViewerBetterWindow::Params params;
    params.TutorialParams = {words.Int(0), 2, endLesson};
    WindowManager::AddUnique<QuestViewerBetterWindow>(WindowPriority::High, std::move(params));
}

}  // namespace

void StartQuestWindows() {
    Atlases::Get().Load("quests", Atlases::Pixels::WhenDrawn);

    ComponentTypes& types = ComponentTypes::Get();
    types.Register<QuestViewerBetterWindow>();
    types.Register<QuestViewerBetterPanel>();
    types.Register<QuestViewerMission>();
    types.Register<QuestViewerMissionScroll>();
    types.Register<QuestViewerBubblesPanel>();
    types.Register<QuestViewerBubble>();
    types.Register<QuestViewerBubblesScroll>();
    types.Register<QuestDialogWindow>();
    types.Register<QuestDialogPanel>();
    types.Register<MessageSystem>();
    types.Register<MessageItem>();
    types.Register<ChoseSystem>();
    types.Register<ChosenItem>();
    types.Register<QuestRewardWindow>();
    types.Register<QuestRewardPanel>();
    types.Register<QuestRewardItem>();

    Operations& operations = Operations::Get();
    const auto dialogsEnded = std::make_shared<int>(0);
    operations.AddAction("play-dialog ID", [dialogsEnded](const Words& words) {
        QuestDialogWindow::Params params;
        params.Quest.DialogId = words.Int(0);
        params.OnCloseEvent = [dialogsEnded] { ++*dialogsEnded; };
        WindowManager::AddQueue<QuestDialogWindow>(WindowPriority::High, std::move(params));
    });
    operations.AddQuestion("quest-windows", [dialogsEnded] { return Json{{"dialogsEnded", *dialogsEnded}}; });
    operations.AddAction("point-at-mission ID", PointAtMission);
}
