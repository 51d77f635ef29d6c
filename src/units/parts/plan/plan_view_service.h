#pragma once
#include "engine/core/geometry.h"
#include "engine/core/ref.h"

class MeshRenderer;
class SpriteRenderer;
class UnitBase;

/// The sorts of buildings that the city's plan tells apart, each by its colour and its icon.
enum class SchemeType { None, Commercial, Agrarian, Living, Production, Decor, Important, Promotion };

namespace UnitViewPlanHelpService {
/// Finds out as which sort of building the city's plan shows a unit, by the section of the shop that sells it.
SchemeType GetSchemeTypeForUnit(const UnitBase& unit);
}  // namespace UnitViewPlanHelpService

/// Shows a unit in the city's plan: as a coloured diamond on its cells, with an icon. The objects for this are made
/// when the plan is first shown.
class PlanViewService {
public:
    PlanViewService(UnitBase& unit, SchemeType type) : _unit(unit), _type(type) {}

    void EnableScheme();
    void DisableScheme();
    /// Fits the unit's diamond in the city's plan to the unit after it was turned.
    void RebuildPlane();

private:
    void PlanCreation();

    UnitBase& _unit;
    SchemeType _type;
    Ref<MeshRenderer> _plane;
    Ref<SpriteRenderer> _icon;
};
