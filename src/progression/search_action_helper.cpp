/*
 * Finds units, kinds and recipes for a search, and shows the result by flying the camera, hanging
 * an arrow or opening a window. The finders return lists whose order matters, since callers often
 * take the first entry. The functions that show something check first whether a building can be
 * used now; if it is busy, ready or on closed land, they point at it instead of opening its
 * window. Closed land is handled by walking from zone to zone to the one that can be opened next.
 */
#include "progression/search_action_helper.h"

#include <algorithm>
#include <climits>

#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "interaction/camera_control.h"
#include "interaction/interaction_system.h"
#include "ui/facilities/building/unit_interaction_v3_window.h"
#include "ui/facilities/stock/stock_v3_window.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/collect/collection_confirmation_panel.h"
#include "ui/main/screen/player_help_service.h"
#include "units/actions/unit_action_base.h"
#include "units/bubbles/notification_view.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/units_manager.h"
#include "world/zones/territory_view_component.h"

namespace SearchActionHelper {
namespace {

/// True for a building on closed land, and for a zone of land that cannot be opened yet, as it borders on no open land.
bool IsOutOfReach(const UnitBase& unit) {
    if (unit.Class() == UnitClass::ZoneUnit) return !TerritoryViewComponent::Of(unit).IsInteractable();
    // A unit without this component counts as within reach.
    return unit.ReplaceComponent && unit.ReplaceComponent->OnUndiscoveredTerritory();
}

/// The first zone of land to open on the shortest way to the wanted one, from zone to zone.
UnitBase& FirstZoneToOpen(UnitBase& wanted) {
    // Serves as both the queue and the list of visited zones of a breadth-first search, which is
    // why the first hit is also the closest. If C is wanted, B borders on C, and A borders on B
    // and on open land, the list grows to C, B, A, and A is returned.
    std::vector<UnitBase*> way{&wanted};
    // Goes by index because the loop appends to the list, which may move its elements and would
    // invalidate iterators.
    for (std::size_t i = 0; i < way.size(); ++i) {
        if (!IsOutOfReach(*way[i])) return *way[i];
        for (const auto& [order, zone] : UnitsManager::Cache().Zones()) {
            const auto* design = zone->UnitAdminData->AdminDataByCast<ZoneAdminItem>();
            const bool leadsHere = design && std::ranges::count(design->SurroundingAreas, way[i]->UnitData.SId()) > 0;
            if (leadsHere && !zone->UnitData.IsZoneOpen().value_or(false) && std::ranges::count(way, zone) == 0)
                way.push_back(zone);
        }
    }
    // No way was found. Callers recognise this, and the case that the wanted zone can be opened
    // itself, by getting the same unit back.
    return wanted;
}

/// The recipes of a kind of building at all levels up to the given one, level by level.
Sids RecipesOf(int kind, int highestLevel = INT_MAX) {
    Sids recipes;
    if (const auto* building = PointerHelper::LoadData<BuildingDataModel>(kind))
        for (const auto& [level, ids] : building->AllRecipes())
            if (level <= highestLevel) recipes.insert(recipes.end(), ids.begin(), ids.end());
    if (const auto* field = PointerHelper::LoadData<FieldDataModel>(kind))
        for (const auto& [level, id] : field->AllRecipes())
            if (level <= highestLevel) recipes.push_back(id);
    return recipes;
}

/// The parameters that open a building's window at one of its panels. An arrow that guides a beginner goes on inside
/// the window.
UnitInteractionParams WindowAt(UnitBase& unit, ActivePanelFromStart panel, int formulaId) {
    // Has a side effect: it moves an active guide on to its next state. Call it only when the
    // window is really about to open. The flag is read before that change, and the window's arrow
    // depends on it.
    const bool isHelpActive = PlayerHelpService::IsHelpActive();
    if (isHelpActive) PlayerHelpService::SetHelpState(PlayerHelpService::HelpState::OpenUnitInteraction);
    UnitInteractionParams params(unit);
    params.SearchParams = {.PanelFromStart = panel, .CraftFormulaId = formulaId, .IsNeedSetHelpArrow = isHelpActive};
    return params;
}

void OpenUnitInteractionWindowOnCraftPanel(UnitBase& unit, int formulaId) {
    // A building that is ready, at work or out of reach is only pointed at, so its window stays
    // closed.
    if (unit.IsReady() || unit.IsProcess() || IsOutOfReach(unit)) return PointOnUnit(unit);
    // Opens the window of a building site at its upgrade: the site has to be built before it can make anything.
    const auto panel = unit.UnitData.Level() == 0 ? ActivePanelFromStart::Upgrade : ActivePanelFromStart::Crafting;
    WindowManager::AddQueue<UnitInteractionV3Window>(WindowPriority::High, WindowAt(unit, panel, formulaId));
}

/// How far above a building's picture an arrow hangs, to clear the building's bubble if there is one.
float ArrowHeight(const UnitBase& unit, const SpriteRenderer& picture) {
    constexpr float AbovePicture = 0.5f, BubbleMargin = 0.15f;  // the bubble's tap area reaches beyond its picture
    const NotificationView* bubble = unit.NotificationComponent ? unit.NotificationComponent->ExistingView() : nullptr;
    if (!bubble || !bubble->State() || !bubble->GetObject().IsActive()) return AbovePicture;
    // If the picture ends at 3.0 and the bubble at 4.2, the arrow hangs 4.2 - 3.0 - 0.15 = 1.05
    // above the picture. With the bubble's top at 3.4 the result would be 0.25, and the minimum of
    // 0.5 applies.
    return std::max(AbovePicture, bubble->Get<BoxCollider>()->Bounds().Max.y - picture.Bounds().Max.y - BubbleMargin);
}

}  // namespace

// ---- finding

std::vector<UnitBase*> UnitsByIds(const std::vector<int>& ids) {
    // Keeps the order of the ids and drops those without a unit, so the front is the first named
    // unit that exists.
    std::vector<UnitBase*> units;
    for (const int id : ids)
        if (UnitBase* unit = UnitsManager::GetSingle.ById(id)) units.push_back(unit);
    return units;
}

// Takes each kind at its first place in the list only: {4, 7, 4} gives the units of 4, then those
// of 7. Without this, repeated kinds would put the same units in the result twice.
std::vector<UnitBase*> UnitsOfKinds(const Sids& kinds, bool isOnOpenZone) {
    std::vector<UnitBase*> units;
    for (auto kind = kinds.begin(); kind != kinds.end(); ++kind)
        if (std::find(kinds.begin(), kind, *kind) == kind)
            std::ranges::copy(UnitsManager::GetMany.ByZoneState(*kind, isOnOpenZone), std::back_inserter(units));
    return units;
}

// Tells whether a building of this kind can make at least one of the recipes at the given level.
// Recipes of higher levels do not count, and an empty list gives false.
bool IsMade(const Sids& recipes, int kind, int level) {
    const Sids known = RecipesOf(kind, level);
    return std::ranges::find_first_of(known, recipes) != known.end();
}

Sids RecipesFor(int material) {
    Sids recipes;
    for (const CraftingDataItem& recipe :
         PointerHelper::LoadModel<CraftingDataModel>()->GetRecipesProducingMaterial(material))
        recipes.push_back(recipe.formulaId);
    return recipes;
}

Sids KindsThatMake(const Sids& recipes) {
    Sids kinds;
    // A recipe may belong to a building or to a field, so both models are asked. A kind that makes
    // two of the recipes is entered twice here.
    const auto addKindsOf = [&](const auto* model, int recipe) {
        if (model) std::ranges::copy(model->GetProductionSources(recipe), std::back_inserter(kinds));
    };
    for (const int recipe : recipes) {
        addKindsOf(PointerHelper::LoadModel<BuildingDataModel>(), recipe);
        addKindsOf(PointerHelper::LoadModel<FieldDataModel>(), recipe);
    }
    return WithRelatedKinds(kinds);
}

std::vector<UnitBase*> SoonestFirst(std::vector<UnitBase*> units) {
    // Lower ranks come first: 0 for an idle building, 1 for one that is crafting, 2 for a building
    // site, 4 or more for an upgrade under way. The weights keep an upgrade behind everything
    // else, as the other two add up to only 3. Equal ranks keep their given order.
    std::ranges::stable_sort(units, {}, [](const UnitBase* unit) {
        if (unit->IsReadyUpgrade()) return 0;  // a tap completes the upgrade
        return unit->IsUpgrade() * 4 + (unit->UnitData.Level() == 0) * 2 + unit->IsCrafting();
    });
    return units;
}

Sids WithRelatedKinds(const Sids& kinds) {
    Sids related;
    AdminDataHelper::GetModel()->GetConnectednessByMainSid(related, kinds);
    return related;
}

// Null means that no land has to be opened: the building's zone is open already, or it stands in
// no zone. A zone that does not say whether it is open counts as closed.
const UnitBase* LandToOpenFirst(const UnitBase& building) {
    UnitBase* land = UnitsManager::GetZone.GetZoneByUnitPosition(building.GetObject().WorldPosition());
    return land && !land->UnitData.IsZoneOpen().value_or(false) ? &FirstZoneToOpen(*land) : nullptr;
}

// ---- showing

void FlyTo(Vec2 place, std::function<void()> arrived) {
    constexpr float FlightSeconds = 0.5f;
    SameDestination::End();
    CameraControlBase& camera = InteractionSystem::CameraControl();
    camera.ResetAim();  // or a second search for the same place would be dropped
    camera.AimMovement({.TargetPosition = place, .Duration = FlightSeconds}, std::move(arrived));
}

void PointOnUnit(UnitBase& unit) {
    // The unit may disappear during the flight, so the callback holds a Ref and tests it on
    // arrival. The arrow's height is also measured only then, because the bubble may have come or
    // gone meanwhile.
    FlyTo(unit.UnitView->AimTargetPosition(), [target = Ref<UnitBase>(&unit)] {
        if (auto* picture = target ? target->Get<SpriteRenderer>() : nullptr)
            WorldArrowService::SetArrowOnTarget(WorldArrow::Turn::Top, *picture, {0, ArrowHeight(*target, *picture)});
    });
}

bool PointOnFirst(const std::vector<UnitBase*>& units) {
    if (!units.empty()) PointOnUnit(*units.front());
    return !units.empty();
}

// A zone is opened through its upgrade panel, like a building. If other land has to be opened
// before it, the call moves on to that zone by itself.
bool OpenLandOf(const UnitBase& building) {
    UnitBase* land = UnitsManager::GetZone.GetZoneByUnitPosition(building.GetObject().WorldPosition());
    return land && SafeOpenUnitInteractionOnUpgradePanel(*land);
}

bool PointBeyondLand(UnitBase& building) {
    const UnitBase* first = LandToOpenFirst(building);
    UnitBase* land = UnitsManager::GetZone.GetZoneByUnitPosition(building.GetObject().WorldPosition());
    // The two are equal if the building's own zone is next to be opened, if no way to it was
    // found, or if there is no zone at all; the building itself is then shown. Otherwise the
    // player is led to the land, and the answer is false if its panel cannot be used.
    if (first != land) return OpenLandOf(building);
    PointOnUnit(building);
    return true;
}

// Answers true at once, while the tap follows on arrival. Whether the resource still exists and
// what the panel is asking are therefore checked in the callback, not before the flight.
bool Tap(UnitBase& resource) {
    FlyTo(resource.GetObject().WorldPosition(), [unit = Ref<UnitBase>(&resource)] {
        // Taps the tree only once: if the player is already asked whether to clear it away, another tap would confirm
        // and pay.
        const bool isAsked = unit && UISystem::CollectionConfirmationPanel()->IsIdenticalClick(*unit);
        if (unit && unit->UnitAction && !isAsked) unit->UnitAction->Click();
    });
    return true;
}

void OpenStockWindowOnUnit(int sid) {
    StockV3Window::Params params;
    params.SearchId = sid;
    WindowManager::AddUnique<StockV3Window>(WindowPriority::High, std::move(params));
}

// The order of the kinds decides which one the stock opens at, not how many of each are stored.
bool OpenStockOnAnyOf(const Sids& kinds) {
    const auto stored = std::ranges::find_if(kinds, UnitsManager::ContainsInStockBySid);
    if (stored != kinds.end()) OpenStockWindowOnUnit(*stored);
    return stored != kinds.end();
}

// Searches the recipes of all levels, including those the building has yet to reach. The
// building's order decides, not that of the wanted list: with recipes 11, 12, 13 and a wish for
// {13, 12}, the panel opens at 12. True also covers the case that the building was only pointed
// at.
bool SafeOpenUnitInteractionOnCraftPanel(UnitBase& unit, const std::vector<int>& crafting) {
    const Sids recipes = RecipesOf(unit.UnitData.SId());
    const auto wanted = std::ranges::find_first_of(recipes, crafting);
    if (wanted != recipes.end()) OpenUnitInteractionWindowOnCraftPanel(unit, *wanted);
    return wanted != recipes.end();
}

bool SafeOpenUnitInteractionOnUpgradePanel(UnitBase& unit) {
    const AdminUnitController* design = unit.UnitAdminData.get();
    // Nothing can be upgraded here, so the caller is free to try another way.
    if (!design || design->IsLimitLevel() || design->AdminData.Config.IsBlocked) return false;
    // Land that borders on no open land is swapped for the zone that has to be opened first.
    // Comparing addresses stops the recursion: if no such zone is found, the same unit comes back,
    // and the code below merely points at it.
    if (unit.Class() == UnitClass::ZoneUnit && IsOutOfReach(unit))
        if (UnitBase& first = FirstZoneToOpen(unit); &first != &unit)
            return SafeOpenUnitInteractionOnUpgradePanel(first);
    if (unit.IsReady() || unit.IsCrafting() || IsOutOfReach(unit))
        PointOnUnit(unit);
    else
        OpenUnitInteractionWindowOnUpgradePanel(unit);
    return true;
}

// Opens the window without any checks. Use SafeOpenUnitInteractionOnUpgradePanel unless the state
// of the unit is already known.
void OpenUnitInteractionWindowOnUpgradePanel(UnitBase& unit) {
    WindowManagerHelper::OpenUnitInteraction(WindowAt(unit, ActivePanelFromStart::Upgrade, 0));
}

}  // namespace SearchActionHelper
