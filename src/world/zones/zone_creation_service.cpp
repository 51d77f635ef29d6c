/*
 * Builds the zones of the current world and decides which of them react to taps. A record is
 * matched with its territory and design data, an object is made from the zone template and given
 * its shape, and then the unit, its view and its action are set up in that order. New zones cannot
 * be tapped; the restoring pass later enables the closed neighbours of open zones. A large
 * transparent surface for the stencil is added to the same territory layer.
 */
#include "world/zones/zone_creation_service.h"

#include <fmt/format.h>
#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/template.h"
#include "foundation/lookups/design_data.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/world/world_structure_model.h"
#include "units/actions/unit_action_base.h"
#include "units/units_manager.h"
#include "world/map_system.h"
#include "world/world_manager.h"
#include "world/zones/territory_view_component.h"
#include "world/zones/triangulator.h"

const WorldStructureDataTerritory* ZoneCreationService::FindTerritory(int zoneSid) {
    const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem();
    // A sid of 0 stands for no zone and is never searched for.
    if (!world || zoneSid == 0) return nullptr;
    const auto found = std::ranges::find(world->Territories, zoneSid, &WorldStructureDataTerritory::SecurityId);
    // Points into the world's own list, so the caller must not delete it or keep it beyond that
    // list.
    return found == world->Territories.end() ? nullptr : &*found;
}

namespace {

Mesh MeshCreation(const std::vector<Vec2>& outline) {
    Mesh mesh;
    // Uses the positions as picture coordinates too, so the picture keeps the same scale in zones
    // of any size.
    mesh.Vertices = mesh.Uvs = outline;
    mesh.Triangles = Triangulator(outline).Triangulate();
    return mesh;
}

/// Makes the object of a zone, with its outline, the shape to tap, and the surface.
UnitBase* CreateObject(const UnitData& record, const std::vector<Vec2>& outline) {
    Object* object = Templates::Get().Create(SceneNavigator::Instance().ZonePrefab, &MapSystem::Territory());
    UnitBase* zone = object ? object->Get<UnitBase>() : nullptr;
    // Also covers a template that has no unit on its root object.
    if (!zone) return nullptr;
    object->Name = fmt::format("Territory ({}, {})", record.ZoneOrder(), record.SId());
    for (LineRenderer* line : object->AllBelow<LineRenderer>(true)) line->SetPoints(outline);
    object->Get<PolygonCollider>()->Paths = {outline};
    // Stays off until RestoreZonesInteractableState finds the zone beside an open one.
    object->Get<PolygonCollider>()->SetEnabled(false);
    object->Get<MeshRenderer>()->SetMesh(MeshCreation(outline));
    return zone;
}

}  // namespace

UnitBase* ZoneCreationService::CreateZoneUnit(UnitData record) {
    const WorldStructureDataTerritory* territory = FindTerritory(record.SId());
    // Both are needed: the territory gives the outline, the design data shows that the sid belongs
    // to a zone.
    if (!territory || !PointerHelper::LoadData<ZoneDataModel>(record.SId())) {
        Log::Error("there is no zone {} in this world", record.SId());
        return nullptr;
    }
    UnitBase* zone = CreateObject(record, territory->KeyPoints);
    if (!zone) return nullptr;
    // Moves the record away, so it must not be read below this line. The view reads the open state
    // from the unit, hence the unit is filled first.
    zone->Initialize(std::move(record));
    zone->UnitView = std::make_unique<TerritoryViewComponent>(*zone);
    zone->InitializeUnitAction();
    // Runs last, because it reads the unit's data to decide whether the dark surface is shown.
    zone->UnitView->Initialize();
    return zone;
}

UnitBase* ZoneCreationService::CreateZoneUnit(int zoneSid) {
    const auto* data = PointerHelper::LoadData<ZoneDataModel>(zoneSid);
    if (!data) return nullptr;
    // Builds a fresh record with the open state and order that the design data gives as defaults.
    UnitData record(zoneSid);
    record.SetIsZoneOpen(data->IsOpenedByDefault);
    record.SetZoneOrder(data->Order);
    return CreateZoneUnit(std::move(record));
}

void ZoneCreationService::StencilClearerCreation() {
    constexpr const char* Name = "Stencil Clearer";
    // Makes repeated calls harmless: the surface is added once per territory object.
    if (MapSystem::Territory().Find(Name)) return;
    Mesh everything;
    // Covers 200 by 200 units around the origin with alpha 0.
    everything.AddQuad(Rect{Vec2(-100), Vec2(100)}, Color(1, 1, 1, 0));
    auto& renderer = MapSystem::Territory().AddChild(Name).Add<MeshRenderer>();
    renderer.SetMesh(everything);
    renderer.SetMaterial(Materials::Get().Find("StencilClearer"));
    renderer.SetSorting(SortingLayers::Unit, 0);
}

// ---- which zones can be tapped

void GetZoneService::RestoreZonesInteractableState(bool invokeActionState) const {
    for (const int order : GetOpenOrders()) {
        // Each open order must have a unit, since the result is dereferenced without a check.
        const UnitBase& open = *GetZoneUnitByOrder(order);
        // An open zone no longer takes taps itself; it only passes them on to its closed
        // neighbours.
        TerritoryViewComponent::Of(open).SetIsInteractable(false);
        const auto* data = open.UnitAdminData->AdminDataByCast<ZoneAdminItem>();
        if (!data) continue;
        for (const int sid : data->SurroundingAreas) {
            // Leaves out neighbouring zones that were never marked as open or closed.
            const UnitBase* neighbour = GetZoneUnitBySid(sid);
            if (!neighbour || neighbour->UnitData.IsZoneOpen() != false) continue;
            // Several open zones may share a neighbour; enabling it again changes nothing. Closed
            // zones that border no open one are left as they are.
            TerritoryViewComponent::Of(*neighbour).SetIsInteractable(true);
            if (invokeActionState && neighbour->UnitAction)
                neighbour->UnitAction->SetActionState(neighbour->UnitData.ActionState());
        }
    }
}
