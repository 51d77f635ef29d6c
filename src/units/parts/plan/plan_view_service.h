#pragma once
#include "engine/core/geometry.h"
#include "engine/core/ref.h"

class MeshRenderer;
class SpriteRenderer;
class UnitBase;

/// The quarters of the city's plan, each with its colour and its icon.
enum class SchemeType { None, Commercial, Agrarian, Living, Production, Decor, Important, Promotion };

namespace UnitViewPlanHelpService {
/// By the shelf of the shop on which its kind stands.
SchemeType GetSchemeTypeForUnit(const UnitBase& unit);
}  // namespace UnitViewPlanHelpService

/// What a unit is in the city's plan: a coloured diamond on its cells, with an icon. Its objects are made when the plan
/// is first shown.
class PlanViewService {
public:
    PlanViewService(UnitBase& unit, SchemeType type) : _unit(unit), _type(type) {}

    void EnableScheme();
    void DisableScheme();
    /// After the unit was turned.
    void RebuildPlane();

private:
    void PlanCreation();

    UnitBase& _unit;
    SchemeType _type;
    Ref<MeshRenderer> _plane;
    Ref<SpriteRenderer> _icon;
};
