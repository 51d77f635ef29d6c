#pragma once
#include "engine/core/ordered_map.h"
#include "ui/build/placement/rearranging_window.h"

class TransformModePanel;
enum class TutorialEditModeState;

/// Edit mode: a tap picks a building to move it, roads are laid and removed, and the city can be seen as a plan. It
/// makes way for a building's placement and comes back after it.
class TransformModeWindow : public RearrangingWindow {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    /// The close button. It first takes back roads that are laid or marked; only then does it leave.
    void OnClose();
    /// Leaves whatever is going on.
    void Leave();
    /// What the roads cost that are laid but not built yet, by material.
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
