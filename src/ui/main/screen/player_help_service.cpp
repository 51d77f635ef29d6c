/*
 * Points an arrow at the quest bubble once the player has been idle for a while. `StartArrowWait`
 * subscribes to touches and opened windows and starts `WaitForIdle`; a touch outside the UI begins
 * the wait again, and another window ends it. The static methods share the state of one instance.
 * When the player follows the arrow, `SetHelpState` takes over and prepares its removal.
 */
#include "ui/main/screen/player_help_service.h"

#include <utility>

#include "interaction/interaction_system.h"
#include "progression/quest_manager.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"

bool PlayerHelpService::IsHelpActive() {
    const QuestStateData* quest = QuestManager::Collection().GetById(QuestIdForArrowMechanicEnd);
    // A quest that cannot be found also means no help.
    return quest && quest->IsUnavailable();
}

void PlayerHelpService::StartArrowWait(RectTransform& questBubble) {
    PlayerHelpService& self = Instance();
    self._questBubbleRect = &questBubble;
    // Clears the earlier subscriptions and routine, so repeated starts never pile up. It also
    // comes before the check below, so help that has ended leaves nothing running.
    StopArrowWait();
    if (!IsHelpActive()) return;
    self._onTouch = InteractionSystem::Input().BeganInputEvent.Subscribe(&self, [] { Instance().RestartWait(); });
    self._onWindow = WindowManager::OpenWindowEvent().Subscribe(&self, [](const WindowQueue& opened) {
        if (!opened.Is<MainInterfaceWindow>()) StopArrowWait();
    });
    self._wait = self.Start(self.WaitForIdle());
}

void PlayerHelpService::StopArrowWait() {
    PlayerHelpService& self = Instance();
    // 0 stands for no subscription; the exchange makes a repeated stop harmless.
    InteractionSystem::Input().BeganInputEvent.Unsubscribe(std::exchange(self._onTouch, 0));
    WindowManager::OpenWindowEvent().Unsubscribe(std::exchange(self._onWindow, 0));
    self._wait.Stop();
    const bool wasActive = std::exchange(self._isArrowActive, false);
    // Removes the arrow only if this service put it up and it still points at the bubble, since it
    // may have been moved to another target meanwhile.
    if (wasActive && self._questBubbleRect && UiArrowService::IsTarget(*self._questBubbleRect)) UiArrowService::Reset();
}

Routine PlayerHelpService::WaitForIdle() {
    co_await Seconds(QuestArrowInactivityTime);
    // Shows the arrow at the quest bubble only when no window covers the main screen, and the bubble with it.
    const WindowManager::Queue& opened = WindowManager::OpenedWindows();
    const bool isOnTop = !opened.empty() && opened.back()->Is<MainInterfaceWindow>();
    // Checked after the wait, as all of this can change during it. If a condition fails, the
    // routine ends without trying again.
    if (!isOnTop || !_questBubbleRect || !_questBubbleRect->IsWorking() || !IsHelpActive()) co_return;
    UiArrowService::SetArrowOnTarget(UiArrow::Turn::Right, *_questBubbleRect);
    _isArrowActive = true;
}

void PlayerHelpService::RestartWait() {
    // A touch on the UI is ignored, so a tap on the bubble leaves `_isArrowActive` set for
    // `QuestNotificationButton::OnPress` to read.
    if (_questBubbleRect && !InteractionSystem::Input().IsPointerOverUiElement()) StartArrowWait(*_questBubbleRect);
}

void PlayerHelpService::SetHelpState(HelpState state) {
    // The other states open nothing here and only prepare the removal of the arrow.
    if (state == HelpState::OpenQuestViewer) {
        QuestViewerBetterWindow::Params params;
        params.IsFocusHelpArrowOnMission = true;
        WindowManager::AddUniqueWithBlock<QuestViewerBetterWindow>(WindowPriority::High, std::move(params));
    }
    Instance().BreakHelpAtNextTouch();
}

void PlayerHelpService::BreakHelpAtNextTouch() {
    // One listener is enough; it stays until a touch finds the arrow shown.
    if (_breakHelp) return;
    _breakHelp = InteractionSystem::Input().BeganInputEvent.Subscribe(this, [this] {
        if (!UiArrowService::IsShown()) return;  // this is a second tap on the button that led here
        InteractionSystem::Input().BeganInputEvent.Unsubscribe(std::exchange(_breakHelp, 0));
        UiArrowService::Reset();
    });
}
