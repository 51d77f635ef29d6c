#include "ui/framework/fields/fields_start.h"

#include "engine/app/operations.h"
#include "progression/quest_manager.h"
#include "progression/quests/quest_collection_service.h"
#include "ui/framework/counters/currency_dashboard.h"
#include "ui/framework/counters/indicators.h"
#include "ui/framework/fields/income_panels.h"
#include "ui/framework/fields/infrastructure_requirements_panel.h"
#include "ui/framework/fields/quest_marker.h"
#include "ui/framework/tips/currency_confirmation_tip.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/framework/tips/tip_panel.h"
#include "ui/framework/tips/tip_panels.h"
#include "ui/framework/ui_system.h"

namespace {

EventType EventNamed(const std::string& word) {
    if (word == "craft") return EventType::ReadyCraft;
    if (word == "upgrade") return EventType::ReadyUpgrade;
    return word == "buy" ? EventType::BuyFromShop : EventType::RemoveFromStock;
}

/// ID is a recipe for crafting, else a kind of building.
void AddQuest(const Words& words) {
    MissionStateData mission;
    mission.Data.Event = EventNamed(words.Text(0));
    (mission.Data.Event == EventType::ReadyCraft ? mission.Data.Crafting : mission.Data.Target) = {words.Int(1)};
    mission.Data.Level = words.Int(2);
    mission.Data.Amount = 1;
    mission.IsDone = words.Text(3) == "done";
    QuestManager::Collection().Add({{mission}});
}

Json QuestMark(const Words& words) {
    const bool isMarked =
        QuestMarkerService::CheckOnEvent({words.Int(1), words.Int(1), {EventNamed(words.Text(0))}, words.Int(2)});
    return Json{{"marked", isMarked}, {"shop", QuestMarkerService::GetUnitsInShop()}};
}

}  // namespace

void StartFields() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<IconField, IconFieldWithMaterials, CanvasField, CostField, RequireIconField>();
    types.Register<IconFieldPanel, CostFieldPanel, RequirePanel>();
    types.Register<IncomePanel, SimpleIncomePanel, TimeIncomePanel, TimeIncomeItem, MaxLevelCraftIncome>();
    types.Register<QuestMarker, InfrastructureRequirementsPanel>();
    types.Register<TipHandler, MultipleRewardTip, CurrencyConfirmationTip>();
    types.Register<TipPanelV2, TipPanelRecipeV1, CountPanel, CustomProfileTipPreview, TipPanel>();
    types.Register<DoubleClickEventHandler, DragPointerHandler, ImmediatePointerHandler, VerticalSweepPointerHandler>();
    types.Register<InterfaceIndicator, SliderInterfaceIndicator, CurrencyDashboard>();

    Operations& operations = Operations::Get();
    operations.AddAction("quest craft|upgrade|buy|stock ID LEVEL open|done", AddQuest);
    operations.AddQuestion("tips", [] {
        return Json{{"shown", UISystem::TipPanel()->IsWorking() || UISystem::TipPanelRecipe()->IsWorking()}};
    });
    operations.AddAction("no-quests", [] { QuestManager::Collection().Clear(); });
    operations.AddQuestion("quest-mark craft|upgrade|buy|stock ID LEVEL", QuestMark);
}
