#pragma once
#include <span>

#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/picking.h"
#include "units/views/scheme_view_base.h"
#include "units/views/view_colors.h"

class ParticleSystem;

/// Draws a unit as one picture: nearly all buildings, and also bridges and workers, which have palettes of their own.
class SpriteRendererView : public SchemeViewBase {
public:
    explicit SpriteRendererView(UnitBase& unit, ViewPalette palette = ViewPalette::Building);

    Vec2 AimTargetPosition() const override;
    float AimTargetSize() const override { return _renderer.Bounds().Size().y; }

    void RefreshSortingOrder(Vec2 positionInGrid) override;
    void Initialize() override;
    void UpdateView() override;
    void ChangeColor(UnitViewColorChangeState state) override;
    void RotateUnit() override { _renderer.MirrorX = !_renderer.MirrorX; }
    void IncreaseUnitCarryArea() override;
    void DecreaseUnitCarryArea() override;

    /// Lets particles rise from all over the unit's picture. The more cells the unit takes, the larger they are.
    void AttachParticleSystemToMesh(ParticleSystem& particles) const;
    static float GetPolygonArea(std::span<const Vec2> points);

private:
    void ShowArt(bool isShown) override;
    void CreateCollider();
    void SetCarryRadius(float radius);
    float LongerSide() const;

    SpriteRenderer& _renderer;
    ViewPalette _palette;
    PolygonCollider* _mainCollider = nullptr;  // takes taps: the outline of what is seen
    CircleCollider* _circle = nullptr;         // takes taps: a round place for the finger
};

/// Draws road tiles, which keep their colour and lie on the ground. `RoadReplace` chooses their picture.
class RoadView final : public SpriteRendererView {
public:
    explicit RoadView(UnitBase& unit) : SpriteRendererView(unit) {}
    void UpdateView() override {}
    void ChangeColor(UnitViewColorChangeState) override {}
};
