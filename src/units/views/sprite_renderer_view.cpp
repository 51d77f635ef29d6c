/*
 * Draws a unit with a single SpriteRenderer on the unit's own object. UpdateView loads the picture
 * for the current view name, mirrors and offsets it, and creates the tap colliders the first time.
 * As the plan's footprint depends on the object's position, it is rebuilt after such a change.
 */
#include "units/views/sprite_renderer_view.h"

#include <cmath>

#include "engine/render/components/particles.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/presentation/picture_models.h"
#include "units/unit_base.h"

SpriteRendererView::SpriteRendererView(UnitBase& unit, ViewPalette palette)
    : SchemeViewBase(unit), _renderer(unit.GetObject().GetOrAdd<SpriteRenderer>()), _palette(palette) {}

Vec2 SpriteRendererView::AimTargetPosition() const {
    return _unit.GetObject().WorldPosition();
}

void SpriteRendererView::RefreshSortingOrder(Vec2 positionInGrid) {
    ViewBase::RefreshSortingOrder(positionInGrid);
    _renderer.SetSortingOrder(GetSortingOrder(positionInGrid));
}

// The picture comes first, because the plan is made for a unit already in position. The
// RebuildPlan call within this first UpdateView does nothing, as there is no plan yet.
void SpriteRendererView::Initialize() {
    ViewBase::Initialize();
    UpdateView();
    CreatePlan();
}

// Switches off only the colliders that belong to the picture. The plan's own collider stays as it
// is, so the footprint still takes taps.
void SpriteRendererView::ShowArt(bool isShown) {
    _renderer.SetEnabled(isShown);
    if (_mainCollider) _mainCollider->SetEnabled(isShown);
    if (_circle) _circle->SetEnabled(isShown);
}

void SpriteRendererView::UpdateView() {
    const std::string& name = CurrentViewName();
    if (name.empty()) {
        _mainCollider = _unit.GetObject().Get<PolygonCollider>();
        if (_mainCollider) _mainCollider->SetEnabled(false);
        return;
    }
    const Sprite* sprite = PointerHelper::LoadSprite(name, AtlasPackingTag::IM);
    // A picture that cannot be loaded leaves the former one in place, with its offset.
    if (!sprite) return;
    const bool isMirrored = _unit.UnitData.CurrentRotation() == 1;
    _renderer.SetSprite(sprite);
    _renderer.MirrorX = isMirrored;
    const IsometricOffsetsDataItem* offsets = Offsets();
    const Vec2 offset = offsets ? Vec2(offsets->Sprite) : Vec2(0);
    // Mirroring flips the offset sideways only: (3, 5) becomes (-3, 5).
    _unit.GetObject().SetPosition({isMirrored ? -offset.x : offset.x, offset.y});
    // Creation must happen once, since it halves the circle's radius and would shrink it further
    // at each update.
    if (!_mainCollider) CreateCollider();
    // The plan's collider cancels out the object's position, which has just been set, so its
    // offset must be worked out again.
    RebuildPlan();
}

/// Makes the areas in which the unit can be tapped, with the outline of the shown picture, mirrored or not.
void SpriteRendererView::CreateCollider() {
    Object& object = _unit.GetObject();
    _mainCollider = &object.GetOrAdd<PolygonCollider>();
    _circle = &object.GetOrAdd<CircleCollider>();
    _circle->Radius /= 2;
}

void SpriteRendererView::ChangeColor(UnitViewColorChangeState state) {
    using enum UnitViewColorChangeState;
    // A state without a colour in the palette keeps the tint that the unit has.
    if (const auto color = ColorOf(_palette, state)) _renderer.Tint = *color;
    // Draws a bridge in the layer of the roads, so that whoever crosses it, from either side, is drawn over it.
    if (_palette == ViewPalette::Bridge && (state == Default || state == UnActive))
        _renderer.SetSorting(SortingLayers::Road, _renderer.SortingOrder());
}

float SpriteRendererView::LongerSide() const {
    const Vec2 size = _renderer.Bounds().Size();
    return std::max(size.x, size.y);
}
// Needs a sprite, because the radii passed in are derived from the bounds of the picture.
void SpriteRendererView::SetCarryRadius(float radius) {
    if (_circle && _renderer.GetSprite()) _circle->Radius = radius;
}
// Widens the touch circle of small pictures only. With a CarryArea of 2, a picture 1.2 long gets a
// radius of 1 instead of 0.3, while one 3 long keeps its quarter, 0.75.
void SpriteRendererView::IncreaseUnitCarryArea() {
    const float least = DebugOptions::Current().CarryArea;
    SetCarryRadius(LongerSide() < least ? least / 2 : LongerSide() / 4);
}
void SpriteRendererView::DecreaseUnitCarryArea() {
    SetCarryRadius(LongerSide() / 4);
}

void SpriteRendererView::AttachParticleSystemToMesh(ParticleSystem& particles) const {
    const Int2 size = _unit.ReplaceComponent->UnitSize();
    particles.EmitFrom(&_renderer);
    // Grows with the root of the summed sides: 2 by 2 cells give 0.25, and 8 by 8 give 0.5.
    particles.Effect.Size = {std::sqrt(float(size.x + size.y)) * 0.125f};
}

// Sums the cross products of neighbouring points, the last one joined to the first. The square
// (0,0), (2,0), (2,2), (0,2) gives 8, hence an area of 4. The direction of the points does not
// matter, and no points give 0.
float SpriteRendererView::GetPolygonArea(std::span<const Vec2> points) {
    float twice = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Vec2 a = points[i], b = points[(i + 1) % points.size()];
        twice += a.x * b.y - a.y * b.x;
    }
    return std::abs(twice) / 2;
}
