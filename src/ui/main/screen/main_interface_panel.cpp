/*
 * Hands each call on to the left, bottom and right parts in that order; none of the three
 * references is checked, so all must be set before the first call.
 */
#include "ui/main/screen/main_interface_panel.h"

void MainInterfacePanel::Describe(Fields<MainInterfacePanel>& f) {
    f("midLeft", &MainInterfacePanel::MidLeft);
    f("botCentral", &MainInterfacePanel::BotCentral);
    f("midRight", &MainInterfacePanel::MidRight);
}

void MainInterfacePanel::Initialize() {
    MidLeft->Initialize();
    BotCentral->Initialize();
    MidRight->Initialize();
}

void MainInterfacePanel::Show() {
    MidLeft->Show();
    BotCentral->Show();
    MidRight->Show();
}

void MainInterfacePanel::Hide() {
    MidLeft->Hide();
    BotCentral->Hide();
    MidRight->Hide();
}
