/*
 * Sets up the quest interface at start: it loads the atlas, registers the component types and adds
 * the operations for scripts. The handlers take their arguments by position from `Words` and pass
 * them on to the quest and window managers. Only the dialog operations share state, a counter that
 * goes up when a dialog closes and that `quest-windows` reports.
 */
#include "ui/progression/quests/quest_windows_start.h"
#include "ui/progression/quests/quest_marker.h"

#include <memory>
#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "progression/quest_manager.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/quests/bubbles/quest_bubbles_panel.h"
#include "ui/progression/quests/cards/quest_card_windows.h"
#include "ui/progression/quests/cards/quest_daily_stages.h"
#include "ui/progression/quests/cards/quest_viewer_panel.h"
#include "ui/progression/quests/cards/requirement_field_element.h"
#include "ui/progression/quests/dialog/chose_system.h"
#include "ui/progression/quests/dialog/message_system.h"
#include "ui/progression/quests/dialog/quest_dialog_panel.h"
#include "ui/progression/quests/quest_dialog_window.h"
#include "ui/progression/quests/reward/quest_reward_item.h"
#include "ui/progression/quests/reward/quest_reward_panel.h"
#include "ui/progression/quests/reward/quest_reward_window.h"
#include "ui/progression/quests/updates/quest_update_window.h"
#include "ui/progression/quests/updates/update_view_elements.h"
#include "ui/progression/quests/viewer/quest_viewer_better_panel.h"
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"
#include "ui/progression/quests/viewer/quest_viewer_bubbles_panel.h"

namespace {

void PointAtMission(const Words& words) {
    // Captures nothing, so it can run long after this function has returned. It clears the blocker
    // and the arrows before it closes the viewer.
    const auto endLesson = [] {
        UISystem::UiRaycastBlocker().Reset();
        UiArrowService::Reset();
        WindowManager::Get<QuestViewerBetterWindow>()->CleanUp();
    };
    QuestViewerBetterWindow::Params params;
    params.TutorialParams = {words.Int(0), 2, endLesson};
    WindowManager::AddUnique<QuestViewerBetterWindow>(WindowPriority::High, std::move(params));
}

void OfferMadeUpReward(const Words& words) {
    // Copies a current quest so that the fields not set below hold usable values, and leaves the
    // original untouched. It needs at least one current quest.
    QuestDataItem item = *QuestManager::Collection().GetCurrentQuests().at(0)->Data;
    // Both ids change, so that the copy isn't taken for the quest it came from.
    item.Id = item.QuestId = 9000;
    item.Reward = words.Pairs();
    // The quest has to be added and marked as ready before the next line asks the queue for its
    // window.
    QuestManager::Primary().SetQuestAsReadyToFinish(QuestManager::AddUnsaved(std::move(item)));
    QuestManager::Primary().AddWindowByFirstCompletionQueue();
}

void ShowQuestBubbles() {
    Object& canvas = UISystem::Canvas().GameObject();
    // Looks for a panel below the canvas first, so that a repeated call refreshes the same one
    // instead of stacking a second on top.
    auto* panel = canvas.GetBelow<QuestBubblesPanel>();
    if (!panel) panel = Templates::Get().Create<QuestBubblesPanel>("parts/quests/bubbles_panel", &canvas);
    panel->UpdateState(false);
}

}  // namespace

void StartQuestWindows() {
    Atlases::Get().Load("quests", Atlases::Pixels::WhenDrawn);

    // The list covers scroll items, cards and other small parts as well as whole windows. A new
    // component of the quest windows needs its own line here.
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
    types.Register<QuestViewerWindow>();
    types.Register<QuestItemSingleWindow>();
    types.Register<QuestViewerPanel>();
    types.Register<QuestViewerScrollItem>();
    types.Register<QuestItem>();
    types.Register<MissionCard>();
    types.Register<UniversalItem>();
    types.Register<RequirementFieldElement>();
    types.Register<QuestDailyStages>();
    types.Register<QuestBubblesPanel>();
    types.Register<QuestBulb>();
    types.Register<QuestUpdateWindow>();
    types.Register<QuestUpdateLockInfoPanel>();
    types.Register<QuestUpdateItem>();
    types.Register<QuestUpdateItemScrollItem>();
    types.Register<InfoElement>();
    types.Register<UpdateViewPanel>();
    types.Register<TransitionElement>();
    types.Register<BottomRewardElement>();
    types.Register<RemainingTimeElement>();
    types.Register<IsViewedHandler>();
    types.Register<QuestMarker>();

    Operations& operations = Operations::Get();
    // Shared by the action, each dialog's closing callback and the question. All of them outlive
    // this function, so a reference to a plain local number would dangle.
    const auto dialogsEnded = std::make_shared<int>(0);
    operations.AddAction("play-dialog ID", [dialogsEnded](const Words& words) {
        QuestDialogWindow::Params params;
        params.Quest.DialogId = words.Int(0);
        // Counts closings and not starts: after two dialogs are played and one has closed, the
        // question answers 1.
        params.OnCloseEvent = [dialogsEnded] { ++*dialogsEnded; };
        WindowManager::AddQueue<QuestDialogWindow>(WindowPriority::High, std::move(params));
    });
    operations.AddQuestion("quest-windows", [dialogsEnded] { return Json{{"dialogsEnded", *dialogsEnded}}; });
    operations.AddAction("point-at-mission ID", PointAtMission);
    operations.AddAction("select-quest ID",
                         [](const Words& words) { QuestManager::SelectedIdentifier() = words.Int(0); });
    // The words are read in pairs, so `quest-reward 5 10 7 2` offers 10 of sid 5 and 2 of sid 7.
    operations.AddAction("quest-reward SID COUNT...", OfferMadeUpReward);
    operations.AddAction("quest-bubbles", ShowQuestBubbles);
}
