#pragma once
#include "engine/core/geometry.h"
#include "engine/core/ref.h"

class MeshRenderer;
class SpriteRenderer;
class UnitBase;

/// The sorts of buildings that the city's plan tells apart, each by its colour and its icon.
enum class SchemeType { None, Commercial, Agrarian, Living, Production, Decor, Important, Promotion };

namespace UnitViewPlanHelpService {
/// The sort of building that a unit is in the city's plan, by the section of the shop that sells it.
SchemeType GetSchemeTypeForUnit(const UnitBase& unit);
}  // namespace UnitViewPlanHelpService

/// Shows a unit in the city's plan as a coloured diamond with an icon, made when the plan is first shown.
class PlanViewService {
public:
    PlanViewService(UnitBase& unit, SchemeType type) : _unit(unit), _type(type) {}

    void EnableScheme();
    void DisableScheme();
    /// Fits the unit's diamond to the unit after a turn.
    void RebuildPlane();

private:
    void PlanCreation();

    UnitBase& _unit;
    SchemeType _type;
    Ref<MeshRenderer> _plane;
    Ref<SpriteRenderer> _icon;
};
