#pragma once
#include <optional>

#include "units/parts/plan/plan_view_service.h"
#include "units/views/view_base.h"

class PolygonCollider;

/// A look that gives way to a diamond in the city's plan. Units that the plan does not know keep their pictures.
class SchemeViewBase : public ViewBase {
public:
    using ViewBase::ViewBase;

    void EnableScheme() override;
    void DisableScheme() override;
    void RebuildPlan() override;

protected:
    /// Once the unit has its picture. With a plan the whole footprint takes taps, whatever is shown.
    void CreatePlan();

private:
    /// The pictures, and their outlines for taps.
    virtual void ShowArt(bool isShown) = 0;

    std::optional<PlanViewService> _plan;
    PolygonCollider* _planCollider = nullptr;
};
