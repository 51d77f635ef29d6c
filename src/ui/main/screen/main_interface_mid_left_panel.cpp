/*
 * Shows or hides the quest bubble, slides it sideways and ties the idle help arrow to its
 * presence.
 */
#include "ui/main/screen/main_interface_mid_left_panel.h"

#include "economy/account/user_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/main/panel_slide.h"
#include "ui/main/screen/player_help_service.h"

void MainInterfaceMidLeftPanel::Describe(Fields<MainInterfaceMidLeftPanel>& f) {
    f("button", &MainInterfaceMidLeftPanel::_questNotificationButton);
}

void MainInterfaceMidLeftPanel::Initialize() {
    GetObject().SetActive(UserManager::MainUi().IsEnabled(MainInterfaceElement::QuestScroll));
    QuestUpdates();
    if (!TutorialManager::IsTutorialActive()) PlayerHelpService::StartArrowWait(QuestBubbleRect());
}

void MainInterfaceMidLeftPanel::Hide() {
    // Stopped before the slide, so that no arrow points at a leaving bubble. `Show` does not start
    // the wait again; `Initialize` does.
    PlayerHelpService::StopArrowWait();
    SlideTo(-800);
}

void MainInterfaceMidLeftPanel::SlideTo(float x) {
    // Keeps the current height and changes only x.
    SlidePanel(_animation, QuestBubbleRect(), {x, QuestBubbleRect().AnchoredPosition().y});
}
