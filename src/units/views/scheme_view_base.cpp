#include "units/views/scheme_view_base.h"

#include "engine/scene/picking.h"
#include "engine/scene/scene.h"
#include "gamedata/world/vector_extension.h"
#include "units/unit_base.h"

void SchemeViewBase::CreatePlan() {
    SchemeType type = UnitViewPlanHelpService::GetSchemeTypeForUnit(_unit);
    // Gives bridges a colour on the city's plan: other units get that of their section in the shop, which does not sell
    // bridges. Without a colour, a bridge would leave a gap in the plan's roads.
    if (type == SchemeType::None && _unit.Class() == UnitClass::BridgeUnit) type = SchemeType::Important;
    if (type == SchemeType::None || _unit.Class() == UnitClass::ResourcedUnit) return;
    _plan.emplace(_unit, type);
    _planCollider = &_unit.GetObject().Add<PolygonCollider>();
    RebuildPlan();
}

void SchemeViewBase::RebuildPlan() {
    using VectorExtension::toWorldDimension;
    if (!_plan) return;
    _plan->RebuildPlane();
    const Int2 size = _unit.ReplaceComponent->UnitSize();
    _planCollider->Offset = -_unit.GetObject().Position();
    _planCollider->Paths = {
        {Vec2(0), toWorldDimension(Int2(size.x, 0)), toWorldDimension(size), toWorldDimension(Int2(0, size.y))}};
}

void SchemeViewBase::EnableScheme() {
    if (!_plan) return;
    ShowArt(false);
    _plan->EnableScheme();
}
void SchemeViewBase::DisableScheme() {
    if (!_plan) return;
    ShowArt(true);
    _plan->DisableScheme();
}
