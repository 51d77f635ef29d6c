/*
 * Shows units whose template holds the pictures of several levels at once. The constructor gathers
 * the renderers and parts, and UpdateView then activates the part that bears the current view name
 * and fits the tap outline to its picture. Drawing order comes from ViewBase: loose pictures take
 * the unit's number directly, while parts shift their own pictures as a group.
 */
#include "units/views/prefab_view.h"

#include <algorithm>

#include "engine/scene/picking.h"
#include "engine/scene/scene.h"
#include "foundation/lookups/pictures.h"
#include "units/unit_base.h"
#include "units/views/view_colors.h"

// Moves the pictures as a block, so that the lowest lands on the given order. Pictures at 3, 5 and
// 9 with an order of 100 become 100, 102 and 106, and a later call with 200 gives 200, 202 and
// 206.
void ComplexSubUnit::UpdateSortingOrder(int sortingOrder) {
    const auto order = [](const Ref<SpriteRenderer>& render) { return render ? render->SortingOrder() : 0; };
    if (_spriteRenderers.empty()) return;
    // Taken before the loop, since the loop changes the very orders it is measured from.
    const int lowest = order(*std::ranges::min_element(_spriteRenderers, {}, order));
    for (const auto& render : _spriteRenderers)
        if (render) render->SetSortingOrder(sortingOrder + order(render) - lowest);
}

void ComplexSubUnit::Show(bool isShown) {
    GetObject().SetActive(isShown);
    if (!isShown) return;
    // Fills in only missing sprites, so showing a part again does not look them up a second time.
    for (const auto& render : _spriteRenderers)
        if (render && !render->GetSprite())
            render->SetSprite(PointerHelper::LoadSprite(render->GetObject().Name, AtlasPackingTag::IM));
}

PrefabView::PrefabView(UnitBase& unit)
    : SchemeViewBase(unit),
      _renders(unit.GetObject().AllBelow<SpriteRenderer>(true)),
      _subUnits(unit.GetObject().AllBelow<ComplexSubUnit>(true)) {
    // Pictures inside a part are kept out of this list: giving them all one order would wipe out
    // the differences that the part preserves.
    std::ranges::copy_if(_renders, std::back_inserter(_looseRenders),
                         [](const SpriteRenderer* render) { return !render->GetObject().GetAbove<ComplexSubUnit>(); });
}

const SpriteRenderer* PrefabView::Shown() const {
    const auto shown = std::ranges::find_if(_renders, &SpriteRenderer::IsWorking);
    return shown == _renders.end() ? nullptr : *shown;
}
Vec2 PrefabView::AimTargetPosition() const {
    return (Shown() ? Shown()->GetObject() : _unit.GetObject()).WorldPosition();
}
float PrefabView::AimTargetSize() const {
    return Shown() ? Shown()->Bounds().Size().y : 0;
}

void PrefabView::RefreshSortingOrder(Vec2 positionInGrid) {
    ViewBase::RefreshSortingOrder(positionInGrid);
    const int order = GetSortingOrder(positionInGrid);
    for (SpriteRenderer* render : _looseRenders) render->SetSortingOrder(order);
    for (ComplexSubUnit* part : _subUnits) part->UpdateSortingOrder(order);
}

void PrefabView::Initialize() {
    ViewBase::Initialize();
    UpdateView();
    // Done once here and not in UpdateView, which runs again for later changes of the picture.
    if (_unit.UnitData.CurrentRotation() == 1) MirrorUnitObject(_unit.GetObject());
    CreatePlan();
}

void PrefabView::ShowArt(bool isShown) {
    for (SpriteRenderer* render : _renders) render->SetEnabled(isShown);
    if (auto* outline = _unit.GetObject().Get<PolygonCollider>()) outline->SetEnabled(isShown);
}

void PrefabView::UpdateView() {
    const std::string& name = CurrentViewName();
    auto* outline = _unit.GetObject().Get<PolygonCollider>();
    if (name.empty()) {
        if (outline) outline->SetEnabled(false);
        return;
    }
    // Must come before the outline is read, because showing a part may be what gives its pictures
    // their sprites.
    for (ComplexSubUnit* part : _subUnits) part->Show(part->GetObject().Name == name);
    // Lets the player tap the unit within the outline of the shown picture, at each level.
    const auto isMain = [&](const SpriteRenderer* render) { return render->GetObject().Name == name; };
    const auto main = std::ranges::find_if(_renders, isMain);
    // Without a collider, a matching picture or its sprite, the outline stays as it was.
    if (!outline || main == _renders.end() || !(*main)->GetSprite()) return;
    outline->Offset = (*main)->GetObject().Position();
    outline->Paths = {(*main)->GetSprite()->Outline};
}

void PrefabView::ChangeColor(UnitViewColorChangeState state) {
    const auto color = ColorOf(ViewPalette::Prefab, state);
    for (SpriteRenderer* render : _renders)
        if (color) render->Tint = *color;
}
