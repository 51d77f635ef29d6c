/*
 * Counts the unviewed quests, animates the quest bubble and answers a tap on it.
 * `UpdateQuestsCount` compares the new count with the last one, and a rise replaces the idle
 * animation with an announcement, after which the idle loop starts again. Both routines hold a
 * `Ref` to the button and test it after waiting, because the button may be gone by then.
 */
#include "ui/main/screen/quest_notification_button.h"

#include <algorithm>
#include <utility>

#include "engine/core/text/strings.h"
#include "engine/motion/animator.h"
#include "engine/ui/label.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "progression/quest_manager.h"
#include "progression/search/towns.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/screen/player_help_service.h"
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"

namespace {
std::string TextWithoutQuests() {
    const WorldName other = Towns::WithQuests();
    // No other town has quests either, so the general text is used.
    if (other == WorldName::Undefined) return PointerHelper::LoadLocale("flash:1587399584");
    return Replace(PointerHelper::LoadLocale("quests:other_town"), "%town", Towns::TitleOf(other));
}
}  // namespace

void QuestNotificationButton::Describe(Fields<QuestNotificationButton>& f) {
    f("animator", &QuestNotificationButton::_animator);
    f("exclamation", &QuestNotificationButton::_exclamationPoint);
    f("badge", &QuestNotificationButton::_questNewCounter);
    f("count", &QuestNotificationButton::_questNewCount);
    f.Method("OnPress", &QuestNotificationButton::OnPress);
}

void QuestNotificationButton::OnEnable() {
    RestartIdle();
    // `OnEnable` can run many times, but the flag lets the subscription happen just once. It
    // therefore stays in place while the bubble is disabled.
    if (std::exchange(_isListening, true)) return;
    WindowManager::OpenWindowEvent().Subscribe(this, [this](const WindowQueue& opened) {
        if (opened.Is<QuestViewerBetterWindow>()) _isFirstInitialize = false;
    });
}

void QuestNotificationButton::UpdateQuestsCount() {
    const auto isNew = [](const QuestStateData* quest) { return !QuestManager::IsViewed(quest->QuestId); };
    const int count = int(std::ranges::count_if(QuestManager::Collection().GetCurrentQuests(), isNew));
    // The exchange stores the new count in every case, but only a rise is announced. Going from 2
    // to 3 announces, from 3 to 2 does not, and a later 3 announces again.
    if (count > std::exchange(_newQuestCount, count)) {
        _animator->Play("MainUiQuestIcon-Default");
        // Otherwise the idle animation could cut into the announcement.
        _idle.Stop();
        // A rise during the two seconds of waiting starts them anew, so the two rises share one
        // announcement.
        _newQuest.Stop();
        _newQuest = SceneNavigator::StartCoroutine(AnnounceNewQuests(this));
    }
    // The quest bubble's badge does not pulse like others, since the quests are counted again at every step of a
    // mission.
    _questNewCounter->SetActive(count != 0);
    _questNewCount->SetText(std::to_string(count));
    const bool hasQuests = !QuestManager::Collection().GetCurrentQuests().empty();
    // Until the viewer has been opened once, having any current quest is enough: with three
    // quests, all viewed, the badge is hidden but the exclamation mark shows.
    _exclamationPoint->SetActive(count != 0 || (_isFirstInitialize && hasQuests));
}

Routine QuestNotificationButton::AnnounceNewQuests(Ref<QuestNotificationButton> self) {
    constexpr double MainUiQuestIconInterval = 2;
    co_await Seconds(MainUiQuestIconInterval);
    if (!self) co_return;
    self->_animator->Play("MainUiQuestIcon-New");
    self->RestartIdle();
}

void QuestNotificationButton::RestartIdle() {
    _idle.Stop();
    _idle = SceneNavigator::StartCoroutine(Idle(this));
}

Routine QuestNotificationButton::Idle(Ref<QuestNotificationButton> self) {
    while (self) {
        // The period is read in each round, so a changed option takes effect after the current
        // wait.
        co_await Seconds(DebugOptions::Current().MainUiNavigationIconAnimationPeriodicity);
        if (self) self->_animator->Play("MainUiQuestIcon-Idle_01");
    }
}

void QuestNotificationButton::OnPress() {
    if (QuestManager::Collection().GetCurrentQuests().empty()) {
        // If a quest is ready to finish, the tap does nothing here.
        if (!QuestManager::Collection().IsHaveQuestReadyToFinish())
            WindowManagerHelper::OpenTitleDescriptionDialog(TextWithoutQuests(), "");
    } else if (PlayerHelpService::IsArrowActive()) {
        // `SetHelpState` opens the quest viewer itself, with the arrow on a mission, so no window
        // is requested here.
        PlayerHelpService::SetHelpState(PlayerHelpService::HelpState::OpenQuestViewer);
    } else {
        WindowManager::AddUniqueWithBlock<QuestViewerBetterWindow>(WindowPriority::High);
    }
}
