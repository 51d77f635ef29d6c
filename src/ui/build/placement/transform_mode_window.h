#pragma once
#include "engine/core/ordered_map.h"
#include "ui/build/placement/rearranging_window.h"

class TransformModePanel;
enum class TutorialEditModeState;

/// Edit mode: a tap picks a building to move it, roads are laid and removed, and the city can be seen as a plan.
class TransformModeWindow : public RearrangingWindow {
public:
    /// The close button. It first takes back roads that are laid or marked; only then does it leave.
    void OnClose();
    /// Leaves whatever is going on.
    void Leave();
    /// Makes way for the placement of a building, and leaves the world quiet.
    void HideAndClose();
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
    bool _isEditing = false;  // also while it has made way for a placement
    bool _isMakingWay = false;
};
