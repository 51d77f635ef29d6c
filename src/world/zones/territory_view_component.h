#pragma once
#include "engine/motion/sequence.h"
#include "engine/render/components/mesh_renderer.h"
#include "engine/scene/picking.h"
#include "units/views/view_base.h"

struct WorldStructureDataTerritory;

/// How a zone is seen: dark, with a border, until the player has opened it. While its window is open the zone is lit
/// and its buildings have their colours.
class TerritoryViewComponent final : public ViewBase {
public:
    /// The zone's object has an outline, a shape to tap and a surface: see `ZoneCreationService`.
    explicit TerritoryViewComponent(UnitBase& zone);

    /// All zones have this view.
    static TerritoryViewComponent& Of(const UnitBase& zone);

    void Initialize() override;
    Vec2 AimTargetPosition() const override;
    float AimTargetSize() const override;

    /// Of the zone.
    void OnOpenWindow();
    void OnCloseWindow();
    /// It is open for good.
    void OnUpgradeReady();

    /// It can be tapped.
    bool IsInteractable() const { return _collider.IsEnabled(); }
    void SetIsInteractable(bool value) { _collider.SetEnabled(value); }

    UnitBase* CentralUnitOfZone() const;
    Vec2 ColliderCenter() const;
    /// From one end to the other.
    float ZoneSize() const;
    MeshRenderer& ZoneMeshRenderer() const { return _mesh; }

private:
    static constexpr Color Dark{0, 0, 0, 1}, Lit{1, 1, 1, 1};

    bool IsZoneOpen() const;
    /// Designers may say where the camera looks; null when they leave it to the zone's building.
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
