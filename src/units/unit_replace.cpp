#include "units/unit_replace.h"

#include "engine/scene/picking.h"
#include "engine/scene/scene.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/animation/unit_animation_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/unit_base.h"

void BaseReplaceComponent::SetOnUndiscoveredTerritory(bool value) {
    using enum UnitViewColorChangeState;
    if (_unit.UnitView) _unit.UnitView->ChangeColor(value ? UnActive : Default);
    IReplace::SetOnUndiscoveredTerritory(value);
}

namespace {
Int2 Footprint(const UnitBase& unit) {
    if (!unit.UnitAdminData) return {1, 1};  // workers
    const Int2 size = unit.UnitAdminData->AdminData.Area.ToVector2Int();
    return unit.UnitData.CurrentRotation() == 1 ? Int2(size.y, size.x) : size;
}
}  // namespace

CommonReplaceComponent::CommonReplaceComponent(UnitBase& unit) : BaseReplaceComponent(unit, Footprint(unit)) {}

void CommonReplaceComponent::RotateUnit(bool isUpdateGrid) {
    MirrorUnitObject(_unit.GetObject());
    if (_unit.AnimationComponent) _unit.AnimationComponent->Flip();
    if (_unit.CultureComponent) _unit.CultureComponent->Flip();
    std::swap(_size.x, _size.y);
    if (_unit.UnitView) _unit.UnitView->RebuildPlan();
    UnitData& record = _unit.UnitData;
    isUpdateGrid ? record.TurnInHand() : record.SetCurrentRotation(record.CurrentRotation() == 0 ? 1 : 0);
    if (_unit.NotificationComponent) _unit.NotificationComponent->RefreshPosition();
}

void MirrorUnitObject(Object& object) {
    object.SetPosition({-object.Position().x, object.Position().y});
    if (auto* collider = object.Get<PolygonCollider>())
        for (auto& path : collider->Paths)
            for (Vec2& point : path) point.x = -point.x;
}
