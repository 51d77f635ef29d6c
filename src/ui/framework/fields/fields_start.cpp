/*
 * Enters the component types of fields, panels, tips, pointer handlers and counters in the one
 * shared registry, then adds a "tips" question to the application's operations. The question's
 * answer is worked out when it is asked, not here.
 */
#include "ui/framework/fields/fields_start.h"

#include "engine/app/operations.h"
#include "ui/framework/counters/currency_dashboard.h"
#include "ui/framework/counters/indicators.h"
#include "ui/framework/fields/income_panels.h"
#include "ui/framework/fields/infrastructure_requirements_panel.h"
#include "ui/framework/tips/currency_confirmation_tip.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/framework/tips/tip_panel.h"
#include "ui/framework/tips/tip_panels.h"
#include "ui/framework/ui_system.h"

void StartFields() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<IconField, IconFieldWithMaterials, CanvasField, CostField, RequireIconField>();
    types.Register<IconFieldPanel, CostFieldPanel, RequirePanel>();
    types.Register<IncomePanel, SimpleIncomePanel, TimeIncomePanel, TimeIncomeItem, MaxLevelCraftIncome>();
    types.Register<InfrastructureRequirementsPanel>();
    types.Register<TipHandler, MultipleRewardTip, CurrencyConfirmationTip>();
    types.Register<TipPanelV2, TipPanelRecipeV1, CountPanel, CustomProfileTipPreview, TipPanel>();
    types.Register<DoubleClickEventHandler, DragPointerHandler, ImmediatePointerHandler, VerticalSweepPointerHandler>();
    types.Register<InterfaceIndicator, SliderInterfaceIndicator, CurrencyDashboard>();

    // The lambda captures nothing and fetches both tip panels anew for each answer, so this
    // function does not touch them itself. "shown" is true as soon as either panel is working; the
    // answer does not tell which.
    Operations::Get().AddQuestion("tips", [] {
        return Json{{"shown", UISystem::TipPanel()->IsWorking() || UISystem::TipPanelRecipe()->IsWorking()}};
    });
}
