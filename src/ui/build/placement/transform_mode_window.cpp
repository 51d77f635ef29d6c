/*
 * Opens and closes edit mode around the panel, which does the work on the controls. Opening begins
 * the mode in Rearranging and stops the cars and citizens; Leave undoes this, cancels the road
 * tool and switches the plan off. The close button, and a cleanup from elsewhere, both end in
 * Leave. While a building is being placed the window gives way without leaving, so edit mode is
 * not torn down.
 */
#include "ui/build/placement/transform_mode_window.h"

#include "interaction/rearranging.h"
#include "roads/building/road_builder.h"
#include "roads/cars_citizen_move_manager.h"
#include "tutorial/tutorial_edit_mode_state.h"
#include "tutorial/tutorial_manager.h"
#include "ui/build/placement/transform_mode_panel.h"
#include "ui/framework/windows/window_manager.h"
#include "units/parts/plan/plan_view_controller.h"

void TransformModeWindow::InitialInitialize() {
    _panel->InitialInitialize();
}

void TransformModeWindow::Initialize(Params*) {
    Rearranging::BeginEditMode();
    _panel->Initialize();
    // The road tool is already running when the player comes with a chosen road. The panel then
    // opens in road mode with that road, which needs the panel initialized first.
    if (RaycastSystem::Instance().RaycastState() == RaycastState::RoadBuilderManagerActive)
        _panel->ContinueWithRoad(RoadBuilder::SelectedRoad());
    CarsCitizenMoveManager::StopMoveAndHideCarCitizens();
    Show();
}

// ---- leaving

void TransformModeWindow::OnClose() {
    // During the tutorial the close button does nothing until the last step is reached.
    if (TutorialManager::IsTutorialActive() && TutorialManager::StateIndex() != int(TutorialEditModeState::TutorialEnd))
        return;
    if (RoadBuilder::IsRoadBuilderActive()) {
        // Closing works in steps: with three roads laid, the first tap clears them and the window
        // stays, and the next tap can leave. Laid roads are cleared before marked ones.
        if (RoadBuilder::RoadToAddCount() > 0) return RoadBuilder::ClearRoadToAdd();
        if (RoadBuilder::RoadToDeleteCount() > 0) return RoadBuilder::ClearDeletePool();
    }
    Leave();
}

void TransformModeWindow::Leave() {
    // Makes a repeated call do nothing. CleanUp at the end can lead to OnCleanUp, which calls
    // Leave again, so Rearranging::End must come before it.
    if (!Rearranging::IsEditMode()) return;
    Rearranging::End();
    RoadBuilder::Cancel();
    CarsCitizenMoveManager::PlayCarCitizens();
    if (PlanViewController::IsSchemeActive()) PlanViewController::SetSchemeForUnits(false);
    _panel->OnClose();
    // The window may already be closing, in which case there is nothing more to clean up.
    if (ActiveSelf()) CleanUp();
}

void TransformModeWindow::OnCleanUp() {
    if (!Rearranging::IsPlacement()) Leave();  // whoever closes the window, the city comes back to life
}

// Without a placement, done is called at once; otherwise the panel slides out and calls it after
// 0.2 s.
void TransformModeWindow::HideAnimation(std::function<void()> done) {
    if (!Rearranging::IsPlacement()) return done();
    _panel->Hide(0.2f, std::move(done));  // the window makes way for a building's placement
}

// ---- the buttons

void TransformModeWindow::OnRoadModeButton() {
    _panel->MoveBackToRoad();
}
void TransformModeWindow::OnTransformModeButton() {
    // Moving buildings needs no road tool, so it is cancelled before the panel changes. The other
    // two mode buttons turn it on through the panel.
    RoadBuilder::Cancel();
    _panel->MoveBackToTransform();
}
void TransformModeWindow::OnDeleteModeButton() {
    _panel->MoveBackToDelete();
}
void TransformModeWindow::OnRoadConfirmButton() {
    RoadBuilder::ConfirmFinal();
}

void TransformModeWindow::SetRoadCostText(const OrderedMap<int, int>& cost) {
    // Looks the window up by type, so callers need no reference to it. With no such window, the
    // cost is ignored.
    if (auto* window = WindowManager::Get<TransformModeWindow>()) window->_panel->SetRoadCostText(cost);
}
void TransformModeWindow::SetTutorialStep(TutorialEditModeState step, std::function<void()> nextStep) {
    _panel->SetTutorialStep(step, std::move(nextStep));
}

void TransformModeWindow::Describe(Fields<TransformModeWindow>& f) {
    using W = TransformModeWindow;
    f.Base<IWindow>();
    f("panel", &W::_panel);
    f.Method("OnClose", &W::OnClose);
    f.Method("OnRoadModeButton", &W::OnRoadModeButton);
    f.Method("OnTransformModeButton", &W::OnTransformModeButton);
    f.Method("OnDeleteModeButton", &W::OnDeleteModeButton);
    f.Method("OnRoadConfirmButton", &W::OnRoadConfirmButton);
}
