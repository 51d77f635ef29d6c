/*
 * Registers the component types of the main screen and adds the script commands that change or
 * query it. The commands that touch the window fetch it through `MainScreen` at the moment they
 * run, so they can be added before it exists.
 */
#include "ui/main/screen/main_screen_start.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/collect/collection_confirmation_panel.h"
#include "ui/main/collect/collection_confirmation_subpanel.h"
#include "ui/main/dashboard/currency_tips_panel.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/main_interface_window.h"
#include "ui/main/screen/main_interface_panel.h"
#include "ui/main/screen/player_help_service.h"
#include "ui/main/widgets/indicator.h"
#include "ui/main/widgets/road_selection_panel.h"
#include "ui/main/widgets/small_widgets.h"

namespace {

// Throws instead of returning null, so a command that comes too early ends with a clear message.
MainInterfaceWindow& MainScreen() {
    auto* window = WindowManager::Get<MainInterfaceWindow>();
    if (!window) throw std::runtime_error("the main screen has not been open yet");
    return *window;
}

void SwitchElement(const Words& words) {
    // Only the exact word "on" enables the element; any other second word disables it.
    UserManager::MainUi().SetEnabled(words.Enum<MainInterfaceElement>(0), words.Text(1) == "on");
    // The new state is stored first, because the dashboard and the main screen are to be redrawn
    // from it.
    UISystem::MainDashboardPanel()->Refresh();
    MainScreen().Reinitialize();
}

Json ColumnIcons() {
    // Indexed by the value of the icon's type, so the order must follow that enum: value 0 gives
    // "TimeBonus", value 3 gives "EatVideo". A new type needs its name added here.
    constexpr const char* TypeNames[] = {"TimeBonus", "Offer",         "Ads",      "EatVideo",
                                         "RateUs",    "RewardOnTimer", "BankSale", "PiggyBank"};
    Json icons = Json::array();
    for (const auto& icon : MainScreen().GetObject().GetBelow<MainInterfaceMidRightPanel>(true)->Icons())
        icons.push_back(TypeNames[std::size_t(icon.Type)]);
    return {{"icons", icons}};
}

}  // namespace

void StartMainScreen() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<MainDashboardPanel, MainDashboardTopLeftPanel, MainDashboardTopRightPanel, CurrencyTipsPanel>();
    types.Register<MainInterfaceWindow, MainInterfacePanel, MainInterfaceBotCentralPanel, MainInterfaceIconElement>();
    types.Register<MainInterfaceMidLeftPanel, QuestNotificationButton>();
    types.Register<MainInterfaceMidRightPanel, MidInterfaceMidRightIcon>();
    types.Register<CollectionConfirmationPanel, CollectionConfirmationSubpanel>();
    types.Register<RoadSelectionPanel, RoadSelectionItem>();
    types.Register<Indicator, HideablePanel, FieldContainerUI, FieldStateElement, UiSwapeElement>();

    Operations& operations = Operations::Get();
    operations.AddAction("element NAME on|off", SwitchElement);
    operations.AddAction("rate-us", [] {
        // The flag must be set before the reload, so that the offers panel already finds it.
        UserManager::RateUs().IsShowRateUse = true;
        MainScreen().ReloadOffersPanel();
    });
    operations.AddQuestion("column", ColumnIcons);
    // Asks the help service directly, so this question does not need the main screen to be open.
    operations.AddQuestion("help", [] { return Json{{"arrow", PlayerHelpService::IsArrowActive()}}; });
}
