#pragma once
#include "engine/core/ordered_map.h"
#include "ui/build/placement/rearranging_window.h"

class TransformModePanel;
enum class TutorialEditModeState;

/// The window of edit mode, in which the player moves buildings, lays and removes roads, and can see the city as a
/// plan. The window makes way while a building is placed.
class TransformModeWindow : public RearrangingWindow {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    /// Called by the close button: takes back the roads that are laid or marked, or leaves edit mode when there are
    /// none.
    void OnClose();
    /// Leaves edit mode, whatever the player is doing there.
    void Leave();
    /// Shows what the roads cost that are laid but not built yet, by material.
    static void SetRoadCostText(const OrderedMap<int, int>& cost);
    void SetTutorialStep(TutorialEditModeState step, std::function<void()> nextStep);

    void OnRoadModeButton();
    void OnTransformModeButton();
    void OnDeleteModeButton();
    void OnRoadConfirmButton();

    static void Describe(Fields<TransformModeWindow>& f);

protected:
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    void HideAnimation(std::function<void()> done) override;

private:
    Ref<TransformModePanel> _panel;
};
