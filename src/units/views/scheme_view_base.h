#pragma once
#include <optional>

#include "units/parts/plan/plan_view_service.h"
#include "units/views/view_base.h"

class PolygonCollider;

/// Base of the looks of units that the city's plan shows as diamonds. Units that are not part of the plan keep their
/// pictures.
class SchemeViewBase : public ViewBase {
public:
    using ViewBase::ViewBase;

    void EnableScheme() override;
    void DisableScheme() override;
    void RebuildPlan() override;

protected:
    /// Prepares the unit's diamond in the city's plan, once the unit has its picture. A unit with a diamond can be
    /// tapped on its whole footprint, even while the plan is not shown.
    void CreatePlan();

private:
    /// Shows or hides the unit's pictures, and their outlines for taps.
    virtual void ShowArt(bool isShown) = 0;

    std::optional<PlanViewService> _plan;
    PolygonCollider* _planCollider = nullptr;
};
