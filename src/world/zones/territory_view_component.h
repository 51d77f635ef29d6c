#pragma once
#include "engine/motion/sequence.h"
#include "engine/render/components/mesh_renderer.h"
#include "engine/scene/picking.h"
#include "units/views/view_base.h"

struct WorldStructureDataTerritory;

/// Draws a zone: dark, with a border, until the player has opened it. While the zone's window is open the zone is lit
/// and its buildings have their colours.
class TerritoryViewComponent final : public ViewBase {
public:
    /// The zone's object must have an outline, a shape to tap and a surface: see `ZoneCreationService`.
    explicit TerritoryViewComponent(UnitBase& zone);

    /// Returns the view of a zone: all zones have a view of this class.
    static TerritoryViewComponent& Of(const UnitBase& zone);

    void Initialize() override;
    Vec2 AimTargetPosition() const override;
    float AimTargetSize() const override;

    /// Lights the dark zone while its window is open.
    void OnOpenWindow();
    void OnCloseWindow();
    /// Lights the zone for good, since the player has opened it.
    void OnUpgradeReady();

    bool IsInteractable() const { return _collider.IsEnabled(); }
    void SetIsInteractable(bool value) { _collider.SetEnabled(value); }

    UnitBase* CentralUnitOfZone() const;
    Vec2 ColliderCenter() const;
    /// The length of the zone from one end to the other.
    float ZoneSize() const;
    MeshRenderer& ZoneMeshRenderer() const { return _mesh; }

private:
    static constexpr Color Dark{0, 0, 0, 1}, Lit{1, 1, 1, 1};

    bool IsZoneOpen() const;
    /// The territory's design data if it says where the camera looks; null when the zone's main building decides that.
    const WorldStructureDataTerritory* TerritoryWithCenter() const;
    void SetLineRenderer(float alpha);
    void SetUnitsState(UnitViewColorChangeState state);
    void SetMeshRenderer(Color color, float seconds);
    void ShowMesh();

    PolygonCollider& _collider;
    LineRenderer& _outline;
    MeshRenderer& _mesh;
    Sequence _colorSequence, _outlineSequence;
};
