/*
 * Shows whether a zone is closed, lit for its window, or open, by way of its surface, its outline
 * and the colours of its buildings. The window's calls start motions for the outline and the
 * surface, and when the surface has reached its colour, ShowMesh brings visibility in line with
 * the zone's state. That state is read from the unit's data each time and not kept here. The
 * camera's target and size come from the territory's design data if it sets them, else from the
 * zone's main building.
 */
#include "world/zones/territory_view_component.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/world/world_structure_model.h"
#include "ui/framework/rewards/celebration_controller.h"
#include "units/units_manager.h"
#include "world/zones/zone_creation_service.h"

TerritoryViewComponent::TerritoryViewComponent(UnitBase& zone)
    : ViewBase(zone),
      _collider(*zone.Get<PolygonCollider>()),
      _outline(*zone.Get<LineRenderer>()),
      _mesh(*zone.Get<MeshRenderer>()) {}

TerritoryViewComponent& TerritoryViewComponent::Of(const UnitBase& zone) {
    // Throws std::bad_cast for a unit whose view is of another class; the unit must have a view
    // already.
    return dynamic_cast<TerritoryViewComponent&>(*zone.UnitView);
}

void TerritoryViewComponent::Initialize() {
    // Sets the colour at once, without a motion, so the zone does not fade in when it is made.
    _mesh.Tint = Dark;
    ShowMesh();
}

bool TerritoryViewComponent::IsZoneOpen() const {
    // A zone without a mark counts as closed.
    return _unit.UnitData.IsZoneOpen().value_or(false);
}

void TerritoryViewComponent::ShowMesh() {
    _mesh.SetEnabled(!IsZoneOpen());
    // Shows the pictures in the zone's child objects only while the zone is closed, since they mark closed land, too.
    for (const auto& mark : _unit.GetObject().Children())
        if (mark->Get<Renderable>()) mark->SetActive(!IsZoneOpen());
}

// ---- for the camera

const WorldStructureDataTerritory* TerritoryViewComponent::TerritoryWithCenter() const {
    const auto* territory = ZoneCreationService::FindTerritory(_unit.UnitData.SId());
    // A centre within 1 unit of the origin counts as not set: (0.5, 0.5) has length 0.71 and is
    // ignored, (3, 4) has length 5 and is used.
    const bool hasCenter =
        territory && territory->ZoneCenterParams && glm::length(Vec2(territory->ZoneCenterParams->Position)) > 1;
    return hasCenter ? territory : nullptr;
}

UnitBase* TerritoryViewComponent::CentralUnitOfZone() const {
    return UnitsManager::GetSingle.CentralUnitOfZone(_unit);
}

Vec2 TerritoryViewComponent::AimTargetPosition() const {
    if (const auto* territory = TerritoryWithCenter()) return territory->ZoneCenterParams->Position;
    const UnitBase* central = CentralUnitOfZone();
    // Falls back to the middle of the shape when there is no main building or it has no view.
    return central && central->UnitView ? central->UnitView->AimTargetPosition() : ColliderCenter();
}
float TerritoryViewComponent::AimTargetSize() const {
    if (const auto* territory = TerritoryWithCenter()) return territory->ZoneCenterParams->ZoomCoef;
    const UnitBase* central = CentralUnitOfZone();
    // Gives 0 when neither the design data nor a main building supplies a size.
    return central && central->UnitView ? central->UnitView->AimTargetSize() : 0;
}

Vec2 TerritoryViewComponent::ColliderCenter() const {
    return _collider.Bounds().Center();
}

float TerritoryViewComponent::ZoneSize() const {
    // Compares each pair of corners within a path and keeps the longest distance: a rectangle of 3
    // by 4 gives its diagonal, 5. An empty shape gives 0.
    float longest = 0;
    for (const auto& path : _collider.Paths)
        for (const Vec2 from : path)
            for (const Vec2 to : path) longest = std::max(longest, glm::distance(from, to));
    return longest;
}

// ---- the zone's window

void TerritoryViewComponent::OnOpenWindow() {
    SetLineRenderer(1);
    SetUnitsState(UnitViewColorChangeState::Default);
    SetMeshRenderer(Lit, 1);
}
void TerritoryViewComponent::OnCloseWindow() {
    SetLineRenderer(0);
    // Tints the zone's buildings grey again when its window closes, unless the player has opened the zone.
    if (!IsZoneOpen()) SetUnitsState(UnitViewColorChangeState::UnActive);
    SetMeshRenderer(Dark, 0.5f);
}
void TerritoryViewComponent::OnUpgradeReady() {
    SetMeshRenderer(Lit, 1);
    // Hides the border at once, although the motion of the surface is still running.
    _outline.SetEnabled(false);
    if (const auto& celebration = SceneNavigator::Instance().CelebrationController) celebration->Initialize(*this);
}

void TerritoryViewComponent::SetLineRenderer(float alpha) {
    // Stops the earlier motion first, so that opening and closing quickly does not leave two
    // motions pulling at the same outline. The new one starts from the alpha reached so far.
    _outlineSequence.Kill();
    _outlineSequence = Motion::Play(Change<float>(
        &_outline, [this] { return _outline.StartColor.A; },
        [this](float value) { _outline.SetColor(_outline.StartColor.WithAlpha(value)); }, alpha, 1));
    // The motion's functions use this view and its outline, so it must not outlive the unit.
    _outlineSequence.EndWith(_unit);
}

void TerritoryViewComponent::SetUnitsState(UnitViewColorChangeState state) {
    // Skips the zone's own unit, whose colour is handled by SetMeshRenderer.
    for (UnitBase* unit : UnitsManager::GetMany.ByTerritory(_unit.UnitData.ZoneOrder()))
        if (unit->UnitView && unit != &_unit) unit->UnitView->ChangeColor(state);
}

void TerritoryViewComponent::SetMeshRenderer(Color color, float seconds) {
    _colorSequence.Kill();
    _colorSequence = Motion::Play(Change<Color>(
        &_mesh, [this] { return _mesh.Tint; }, [this](Color value) { _mesh.Tint = value; }, color, seconds));
    // Waits for the end of the fade before ShowMesh, so the surface of an opened zone stays
    // visible while it lights up and is switched off afterwards.
    _colorSequence.OnComplete([this] { ShowMesh(); }).EndWith(_unit);
}
