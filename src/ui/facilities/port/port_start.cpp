/*
 * Makes the port's components known to the scene system and gives test scripts a question and an
 * action for the port. StartPortWindow does the registering; the two functions above it run only
 * when a script asks.
 */
#include "ui/facilities/port/port_start.h"

#include "activities/port_manager.h"
#include "activities/transition_map_controller.h"
#include "engine/app/operations.h"
#include "tutorial/tutorial_port_state.h"
#include "ui/facilities/port/box_view_panel.h"
#include "ui/facilities/port/delivery_panel.h"
#include "ui/facilities/port/material_view_panel.h"
#include "ui/facilities/port/port_guidance.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/facilities/port/port_price_view.h"
#include "ui/facilities/port/port_window_panel.h"
#include "ui/framework/windows/window_manager.h"

namespace {

Json PortsOfPlayer() {
    // ToJson yields text, which is parsed again so that the answer is structured JSON.
    return Json::parse(ToJson(PortManager::Service().Record()));
}

void GuideThroughPort(const Words& words) {
    if (!WindowManager::IsWindowOpen<PortMapWindow>()) throw std::runtime_error("the port is not open");
    const auto step = TutorialPortState(words.Int(0));
    // Steps before SelectEngine belong to the travel map and get an empty callback. Later ones go
    // to the port window, whose callback removes the pointing finger and resets the tap blocker.
    // Either way the port window must be open.
    if (step < TutorialPortState::SelectEngine) return TransitionMapController::SetTutorialState(step, {});
    WindowManager::Get<PortMapWindow>()->SetTutorialState(step, [] {
        FingerPointer::CleanUp();
        UISystem::UiRaycastBlocker().Reset();
    });
}

}  // namespace

void StartPortWindow() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<PortMapWindow>();
    types.Register<PortWindowPanel>();
    types.Register<PortPanelCard>();
    types.Register<PortPriceView>();
    types.Register<OpenBoxPricePopup>();
    types.Register<DeliveryPanel>();
    types.Register<BoxViewPanel>();
    types.Register<MaterialViewPanel>();
    types.Register<PortElementBox>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("port", PortsOfPlayer);
    operations.AddAction("port-step STEP", GuideThroughPort);
}
