/*
 * Keeps the shown renderables in one list, ordered by a packed 64-bit key and, for equal keys, by
 * serial number. Enabling or re-sorting a renderable just queues it in `_joining`, and taking one
 * out leaves a hole in `_sorted`. `Sorted` then handles both in a single merge, so many changes
 * between two calls cost one pass. Sorting groups are registered here as well, and `RefreshGroups`
 * hands them their members again when needed.
 */
#include "engine/render/components/renderable.h"

#include <algorithm>
#include <bit>

#include "engine/core/log.h"
#include "engine/render/components/sorting_group.h"
#include "engine/render/renderer.h"

namespace SortingLayers {
// The position in the array is the layer's number, so the names must stay in the order of the
// constants in the header: "Unit" is found at 4.
int ByName(std::string_view name) {
    static constexpr std::string_view names[] = {"Default", "Ground",   "Road",    "Zones",
                                                 "Unit",    "OverUnit", "Effects", "Interface"};
    const auto found = std::find(std::begin(names), std::end(names), name);
    return found == std::end(names) ? -1 : int(found - names);
}
}  // namespace SortingLayers

void Renderable::Describe(Fields<Renderable>& f) {
    f.Base<Component>();
    f("sortingLayer", &Renderable::SetLayerName);
    f("order", &Renderable::SetSortingOrder);
    f("depth", &Renderable::SetSortingDepth);
}

void Renderable::SetLayerName(const std::string& name) {
    const int layer = SortingLayers::ByName(name);
    if (layer < 0) return Log::Error("there is no sorting layer {}", name);
    SetSorting(layer, _sortingOrder, _sortingDepth);
}

// While the component is not working, just the fields change; its key is computed from them after
// it has been added.
void Renderable::SetSorting(int layer, int order, float depth) {
    if (layer == _sortingLayer && order == _sortingOrder && depth == _sortingDepth) return;
    _sortingLayer = layer;
    _sortingOrder = order;
    _sortingDepth = depth;
    if (IsWorking() && Renderer::Exists()) Renderer::Get().Order().Move(*this);
}

void Renderable::OnEnable() {
    if (Renderer::Exists()) Renderer::Get().Order().Add(*this);
}

// The group holds a plain pointer to this member, so it has to drop it here or it would go on
// drawing a disabled component.
void Renderable::OnDisable() {
    if (_group) _group->Forget(*this);
    _group = nullptr;
    if (Renderer::Exists()) Renderer::Get().Order().Remove(*this);
}

// ---- the order of drawing

std::uint64_t RenderOrder::KeyOf(const Renderable& renderable) {
    // The layer takes the top 8 bits, the order the next 24 and the depth the lowest 32, so a
    // plain comparison of numbers respects their rank. The order is shifted by 2^23 to keep
    // negative ones below positive ones. Layer 4, order -1 and depth 0 give 0x047FFFFF80000000.
    const auto layer = std::uint64_t(std::clamp(renderable._sortingLayer, 0, 255));
    const auto order = std::uint64_t(std::clamp(renderable._sortingOrder, -(1 << 23), (1 << 23) - 1) + (1 << 23));
    // Turns the depth into a whole number that sorts in the same order: the bits of a float do, once those of negative
    // numbers are inverted.
    const auto bits = std::bit_cast<std::uint32_t>(renderable._sortingDepth + 0.0f);
    // Adding 0.0f has turned -0 into +0, so both get the same key. A depth of 1 has the bits
    // 0x3F800000 and becomes 0xBF800000; -1 has 0xBF800000 and becomes 0x407FFFFF, which is
    // smaller.
    const std::uint32_t depth = bits & 0x80000000 ? ~bits : bits | 0x80000000;
    return layer << 56 | order << 32 | depth;
}

// Serials begin at 1, since 0 marks a renderable that is not in the order. One that is enabled
// again gets a new serial and so lands in front of its equals.
void RenderOrder::Add(Renderable& renderable) {
    renderable._serial = ++_lastSerial;
    _areGroupsKnown = false;
    Join(renderable);
}
void RenderOrder::Remove(Renderable& renderable) {
    if (renderable._serial == 0) return;
    TakeOut(renderable);
    renderable._serial = 0;
}
// One that still waits in `_joining` needs nothing, because its key is computed when `Sorted`
// runs. The serial is kept, so a move does not change the rank among equals.
void RenderOrder::Move(Renderable& renderable) {
    if (renderable._serial == 0 || renderable._joining >= 0) return;
    TakeOut(renderable);
    Join(renderable);
}

void RenderOrder::Join(Renderable& renderable) {
    renderable._joining = int(_joining.size());
    _joining.push_back(&renderable);
}

void RenderOrder::TakeOut(Renderable& renderable) {
    if (renderable._joining >= 0) {
        // Leaves the slot empty instead of erasing it, because the others remember their index in
        // `_joining`.
        _joining[std::size_t(renderable._joining)] = nullptr;
        renderable._joining = -1;
        return;
    }
    // Searches with the stored `_key`, not a new one: the sorting fields may have changed already,
    // and the entry still stands where the old key put it. Holes keep key and serial, so the list
    // stays searchable.
    const Entry wanted{renderable._key, renderable._serial, nullptr};
    std::lower_bound(_sorted.begin(), _sorted.end(), wanted)->renderable = nullptr;
    _hasHoles = true;
}

// Merges the sorted newcomers into the entries that are left, in linear time. The result holds no
// holes, but a renderable taken out afterwards leaves a null in it until the next call.
const std::vector<RenderOrder::Entry>& RenderOrder::Sorted() {
    if (_joining.empty() && !_hasHoles) return _sorted;
    _fresh.clear();
    for (Renderable* renderable : _joining) {
        if (!renderable) continue;
        renderable->_key = KeyOf(*renderable);
        renderable->_joining = -1;
        _fresh.push_back({renderable->_key, renderable->_serial, renderable});
    }
    _joining.clear();
    std::sort(_fresh.begin(), _fresh.end());
    _merged.clear();
    auto fresh = _fresh.begin();
    for (const Entry& entry : _sorted) {
        if (!entry.renderable) continue;
        while (fresh != _fresh.end() && *fresh < entry) _merged.push_back(*fresh++);
        _merged.push_back(entry);
    }
    _merged.insert(_merged.end(), fresh, _fresh.end());
    _sorted.swap(_merged);
    _hasHoles = false;
    return _sorted;
}

// Need not reset `_areGroupsKnown`: `SortingGroup::OnEnable` adds the group as a renderable first,
// which does so.
void RenderOrder::Add(SortingGroup& group) {
    _groups.push_back(&group);
}
void RenderOrder::Remove(SortingGroup& group) {
    std::erase(_groups, &group);
    _areGroupsKnown = false;  // the group's members may belong to a group around it
}

void RenderOrder::RefreshGroups(unsigned treeVersion) {
    if (_areGroupsKnown && treeVersion == _treeVersion) return;
    _areGroupsKnown = true;
    _treeVersion = treeVersion;
    // All groups let go before the first one collects. Otherwise a later `Release` could clear the
    // `_group` that another group has just set on a member that changed hands.
    for (SortingGroup* group : _groups) group->Release();
    for (SortingGroup* group : _groups) group->Collect(group->GetObject());
}
