#include "ui/main/screen/main_screen_start.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "foundation/lookups/pointer_helper.h"
#include "progression/quest_manager.h"
#include "social/social_data_manager.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/collect/collection_confirmation_panel.h"
#include "ui/main/collect/collection_confirmation_subpanel.h"
#include "ui/main/dashboard/currency_tips_panel.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/main_interface_window.h"
#include "ui/main/screen/player_help_service.h"
#include "ui/main/widgets/indicator.h"
#include "ui/main/widgets/road_selection_panel.h"
#include "ui/main/widgets/small_widgets.h"

void StartMainScreen() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<MainDashboardPanel, MainDashboardTopLeftPanel, MainDashboardTopRightPanel, CurrencyTipsPanel>();
    types.Register<MainInterfaceWindow>();
    types.Register<CollectionConfirmationPanel, CollectionConfirmationSubpanel>();
    types.Register<RoadSelectionPanel, RoadSelectionItem>();
    types.Register<Indicator, HideablePanel, FieldContainerUI, FieldStateElement, UiSwapeElement>();
}
