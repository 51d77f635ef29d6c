#include "ui/main/screen/quest_notification_button.h"

#include "foundation/lookups/pointer_helper.h"
#include "progression/quest_manager.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/screen/player_help_service.h"
#include "ui/progression/quest_viewer_better_window.h"

void QuestNotificationButton::Describe(Fields<QuestNotificationButton>& f) {
    f("badge", &QuestNotificationButton::_questNewCounter);
    f.Method("OnPress", &QuestNotificationButton::OnPress);
}

void QuestNotificationButton::UpdateQuestsCount() {
    NotificationCounterHelper::SetNotificationCount(*_questNewCounter,
                                                    int(QuestManager::Collection().GetCurrentQuests().size()));
}

void QuestNotificationButton::OnPress() {
    if (QuestManager::Collection().GetCurrentQuests().empty())
        WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale("flash:1587399584"), "");
    else if (PlayerHelpService::IsArrowActive())
        PlayerHelpService::SetHelpState(PlayerHelpService::HelpState::OpenQuestViewer);
    else
        WindowManager::AddUniqueWithBlock<QuestViewerBetterWindow>(WindowPriority::High);
}
