/*
 * Draws the renderables below an object as one unit, at the group's own place in the order.
 * `RenderOrder::RefreshGroups` fills `_members` through `Release` and `Collect`, and `Draw` sorts
 * them and draws one after the other. A mask does the same, but first draws its sprite as the
 * shape that limits them.
 */
#include "engine/render/components/sorting_group.h"

#include <algorithm>

#include "engine/render/draw_list.h"
#include "engine/render/renderer.h"
#include "engine/scene/object.h"

void SortingGroup::OnEnable() {
    Renderable::OnEnable();
    if (Renderer::Exists()) Renderer::Get().Order().Add(*this);
}

void SortingGroup::OnDisable() {
    // Frees the members first, so that none keeps a pointer to a disabled group.
    Release();
    if (Renderer::Exists()) Renderer::Get().Order().Remove(*this);
    Renderable::OnDisable();
}

void SortingGroup::Release() {
    for (Renderable* member : _members) member->_group = nullptr;
    _members.clear();
}

// Walks down the tree from the group's object. A working group on a lower object joins as a single
// member and ends the descent there, so its contents stay its own. The contents of one that is not
// working fall to this group.
void SortingGroup::Collect(const Object& object) {
    if (&object != &GetObject())
        if (auto* inner = object.Get<SortingGroup>(); inner && inner->IsWorking()) {
            inner->_group = this;
            _members.push_back(inner);
            return;
        }
    for (const auto& component : object.Components()) {
        auto* renderable = dynamic_cast<Renderable*>(component.get());
        if (!renderable || renderable == this || !renderable->IsWorking()) continue;
        renderable->_group = this;
        _members.push_back(renderable);
    }
    for (const auto& child : object.Children())
        if (child->IsActive()) Collect(*child);
}

Rect SortingGroup::Bounds() const {
    // Without members the area is a single point at the object's position.
    if (_members.empty()) return {GetObject().WorldPosition(), GetObject().WorldPosition()};
    Rect all = _members.front()->Bounds();
    for (const Renderable* member : _members) {
        const Rect one = member->Bounds();
        all.Min = {std::min(all.Min.x, one.Min.x), std::min(all.Min.y, one.Min.y)};
        all.Max = {std::max(all.Max.x, one.Max.x), std::max(all.Max.y, one.Max.y)};
    }
    return all;
}

void SortingGroup::Draw(DrawList& list) {
    // Computes the keys anew, since a stored `_key` can be older than the member's present
    // sorting. Members are collected in tree order, so the first drawing usually has to sort;
    // later ones mostly just check.
    const auto isBehind = [](const Renderable* a, const Renderable* b) {
        const std::uint64_t keyA = RenderOrder::KeyOf(*a), keyB = RenderOrder::KeyOf(*b);
        return keyA != keyB ? keyA < keyB : a->_serial < b->_serial;
    };
    if (!std::is_sorted(_members.begin(), _members.end(), isBehind))
        std::sort(_members.begin(), _members.end(), isBehind);
    for (Renderable* member : _members) member->Draw(list);
}

// ---- masks

void SpriteMask::Describe(Fields<SpriteMask>& f) {
    f.Base<SortingGroup>();
    f("sprite", &SpriteMask::SetSpriteName);
    f("cutoff", &SpriteMask::Cutoff);
}

void SpriteMask::SetSpriteName(const std::string& name) {
    _sprite = Atlases::Get().Find(name);
}

Rect SpriteMask::Bounds() const {
    const Rect whole = _sprite ? _sprite->Bounds : Rect{};
    return GetObject().World().BoundsOf(whole);
}

// The mask is begun and ended even without a sprite, which makes it empty and hides the members.
// They must be drawn before `PopMask`, while the mask still applies.
void SpriteMask::Draw(DrawList& list) {
    list.BeginMask();
    if (_sprite) list.MaskSprite(*_sprite, GetObject().World(), Cutoff);
    list.EndMask();
    SortingGroup::Draw(list);
    list.PopMask();
}
