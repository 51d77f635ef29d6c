#pragma once
#include <optional>

#include "units/parts/plan/plan_view_service.h"
#include "units/views/view_base.h"

class PolygonCollider;

/// Base of the looks of units that give way to a diamond in the city's plan. Units that the plan does not know keep
/// their pictures.
class SchemeViewBase : public ViewBase {
public:
    using ViewBase::ViewBase;

    void EnableScheme() override;
    void DisableScheme() override;
    void RebuildPlan() override;

protected:
    /// Prepares the unit's diamond in the plan, once the unit has its picture. With a diamond the unit's whole
    /// footprint takes taps, whatever is shown.
    void CreatePlan();

private:
    /// Shows or hides the unit's pictures, and their outlines for taps.
    virtual void ShowArt(bool isShown) = 0;

    std::optional<PlanViewService> _plan;
    PolygonCollider* _planCollider = nullptr;
};
