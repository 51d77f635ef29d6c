#pragma once
#include "ui/main/column/main_interface_mid_right_panel.h"
#include "ui/main/screen/main_interface_bot_central_panel.h"
#include "ui/main/screen/main_interface_mid_left_panel.h"

/// The three parts of the main screen, which slide in and out together: the quest bubble, the bottom bar and the right
/// column.
class MainInterfacePanel : public Component {
public:
    Ref<MainInterfaceMidLeftPanel> MidLeft;
    Ref<MainInterfaceBotCentralPanel> BotCentral;
    Ref<MainInterfaceMidRightPanel> MidRight;

    void InitialInitialize() { BotCentral->InitialInitialize(); }
    void Initialize();
    void Show();
    void Hide();

    static void Describe(Fields<MainInterfacePanel>& f);
};
