/*
 * Registers the component types of units and the operations by which scripts look at units and act
 * on them. The answers are read from the scene objects below a unit's root, so they tell what is
 * displayed rather than what the records say. The actions go through the same grid, stand and
 * camera calls as the shown classes offer, with the unit's ID as first word where one unit is
 * meant.
 */
#include "units/parts/parts_start.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/ui/label.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "units/bubbles/notification_process.h"
#include "units/bubbles/notification_view.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/parts/audio_components.h"
#include "units/parts/plan/plan_view_controller.h"
#include "units/parts/stand/stand_controllers.h"
#include "units/parts/unit_timer_component.h"
#include "units/units_manager.h"
#include "units/units_start.h"
#include "world/grid_manager.h"

namespace {

// ---- what is seen

Json SeenBubble(const Object& root) {
    // A unit without a bubble and a bubble without a state give the same answer, "none".
    const auto* view = root.GetBelow<NotificationView>();
    const Object* state = view ? view->State() : nullptr;
    if (!state) return {{"state", "none"}};
    Json bubble{{"state", state->Name}, {"pictures", Json::array()}};
    for (const SpriteRenderer* picture : state->AllBelow<SpriteRenderer>())
        if (picture->GetSprite()) bubble["pictures"].push_back(picture->GetSprite()->Name);
    // "text" and "bar" are present only for a process state, so a script must expect them to be
    // missing.
    if (const auto* process = state->Get<NotificationProcessState>()) {
        bubble["text"] = process->Text();
        // Rounds to two decimals: 0.4567 becomes 46 / 100 = 0.46.
        bubble["bar"] = std::round(process->Value() * 100.0) / 100;
    }
    return bubble;
}

/// Describes the ground under a unit by a letter for each cell: 'g' for green, 'y' for yellow, 'r' for red. The circle
/// under a tree or a rock gets one letter.
std::string SeenStand(const Object& root) {
    // Green is tested first, since red and yellow both have a full red part. The blocked colour
    // has G 0.17 and gives 'r'; yellow has G 0.92 and R 1 and gives 'y'; pure green has R 0 and
    // gives 'g'.
    const auto letter = [](Color color) { return color.G < 0.5f ? 'r' : color.R < 0.5f ? 'g' : 'y'; };
    std::string letters;
    // The letters follow the order in which the grid makes its cells, x running fastest: a unit of
    // 4 by 4 grid cells gives four letters, for (0,0), (1,0), (0,1) and (1,1).
    if (const auto* grid = root.GetBelow<CellGridController>())
        for (const auto& cell : grid->Cells()) letters += letter(cell->Picture().Tint);
    if (const auto* round = root.GetBelow<CircleStandController>(); round && round->Circle())
        letters += letter(round->Circle()->Tint);
    return letters;
}

Json SeenOfUnit(const Words& words) {
    const Object& root = UnitOnMap(words.Int(0)).Root();
    Json elements = Json::array();
    // A crop keeps the pictures of all its stages below the root, so those that are not being
    // drawn must be left out.
    for (const CompositionElement* element : root.AllBelow<CompositionElement>())
        if (element->Get<SpriteRenderer>()->IsWorking()) elements.push_back(element->Name());
    const auto* timer = root.GetBelow<Label>();
    // The name has to match the child that PlanViewService::PlanCreation adds. Before the plan is
    // first shown there is no such child, and the answer is false.
    const Object* plane = root.Find("Plane");
    return {{"bubble", SeenBubble(root)},
            {"elements", elements},
            {"timer", timer ? timer->Text() : ""},
            {"stand", SeenStand(root)},
            {"plan", plane && plane->IsActive()}};
}

// ---- what placement and the camera do

void HoldOverCell(const Words& words) {
    UnitBase& unit = UnitOnMap(words.Int(0));
    if (!unit.UnitStand) throw std::runtime_error("it has no stand");
    const bool isHeld = words.Has(1);
    // The recorded position serves as the way back when no cell is given.
    const Int2 cell = isHeld ? Int2(words.Int(1), words.Int(2)) : unit.UnitData.Position();
    // The unit gives up its grid cells before ShowPlace judges the ground, so that it does not
    // stand in its own way; putting it back claims them again.
    isHeld ? GridManager::FreeUpUnitSquare(unit) : GridManager::AssignmentUnitSquare(unit);
    unit.Root().SetPosition(VectorExtension::toWorldDimension(cell));
    unit.UnitView->SetSortingOrder(isHeld);
    unit.UnitView->ChangeColor(isHeld ? UnitViewColorChangeState::Transparent : UnitViewColorChangeState::Default);
    unit.UpdateSortingOrder(Vec2(cell));
    if (isHeld)
        unit.UnitStand->ShowPlace(cell);
    else
        unit.UnitStand->SetProgressState(ProgressState::None);
}

void LookAtUnit(const Words& words) {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    // Drops the present aim first, so that it does not compete with the position set below.
    camera.ResetAim();
    if (words.Has(1)) {
        camera.GetCamera()->Size = words.Float(1);
        // Size and position are written straight to the camera, so its control has to be told of
        // each change.
        camera.OnCameraScale();
    }
    camera.GetCamera()->GetObject().SetPosition(UnitOnMap(words.Int(0)).UnitView->AimTargetPosition());
    camera.OnCameraMovement();
}

}  // namespace

void StartUnitParts() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<NotificationView>();
    types.Register<NotificationSimpleState>();
    types.Register<NotificationBaseState>();
    types.Register<NotificationProcessState>();
    types.Register<OrderHouseNotificationSimpleState>();
    types.Register<NotificationPointerView>();
    types.Register<RadialMask>();
    types.Register<CompositionElement>();
    types.Register<DustParticles>();
    types.Register<CellElement>();
    types.Register<TimerView>();
    types.Register<AmbientSound>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("look ID", SeenOfUnit);
    operations.AddAction("stand ID [X Y]", HoldOverCell);
    operations.AddAction("look-at ID [SIZE]", LookAtUnit);
    // Any word other than "on" counts as off, here and for the bubbles.
    operations.AddAction("plan on|off",
                         [](const Words& words) { PlanViewController::SetSchemeForUnits(words.Text(0) == "on"); });
    operations.AddAction("bubbles on|off", [](const Words& words) {
        UnitsManager::GetByDistance.SetNotificationsActive(words.Text(0) == "on");
    });
}
