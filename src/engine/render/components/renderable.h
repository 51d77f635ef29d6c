#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/scene/component.h"

class DrawList;
class SortingGroup;

/// Sorting layers from back to front.
namespace SortingLayers {
constexpr int Default = 0, Ground = 1, Road = 2, Zones = 3, Unit = 4, OverUnit = 5, Effects = 6, Interface = 7;
int ByName(std::string_view name);  // -1 when no layer has that name
}  // namespace SortingLayers

/// Something in the scene that is seen: a sprite, a text, a mesh, a line, particles, a canvas. Drawn back to front by
/// (sorting layer, order, depth), then in the order in which they appeared.
class Renderable : public Component {
public:
    int SortingLayer() const { return _sortingLayer; }
    int SortingOrder() const { return _sortingOrder; }
    float SortingDepth() const { return _sortingDepth; }
    /// Sets the place between back and front: larger numbers are drawn later, in front.
    void SetSorting(int layer, int order, float depth = 0);
    void SetSortingOrder(int order) { SetSorting(_sortingLayer, order, _sortingDepth); }
    void SetSortingDepth(float depth) { SetSorting(_sortingLayer, _sortingOrder, depth); }

    /// The area of the world that this component fills. What lies outside the camera's view is not drawn.
    virtual Rect Bounds() const = 0;
    /// Adds the component's shapes, in world units, to the list.
    virtual void Draw(DrawList& list) = 0;

    static void Describe(Fields<Renderable>& f);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class RenderOrder;
    friend class SortingGroup;
    friend class Renderer;
    void SetLayerName(const std::string& name);

    int _sortingLayer = 0, _sortingOrder = 0;
    float _sortingDepth = 0;
    SortingGroup* _group = nullptr;  // the group that draws this one, if any
    std::uint64_t _key = 0;          // what `RenderOrder` has sorted this one by
    std::uint32_t _serial = 0;       // sorts those with equal keys in the order in which they appeared
    int _joining = -1;               // index in `RenderOrder::_joining`, or -1 once sorted in
};

/// All renderables that are shown, back to front. The list is kept from frame to frame: the few that come, go or move
/// are taken out and merged in again. Members of sorting groups are in it too, but drawn by their group.
class RenderOrder {
public:
    struct Entry {
        std::uint64_t key;
        std::uint32_t serial;
        Renderable* renderable;  // null once it was taken out
        friend bool operator<(const Entry& a, const Entry& b) {
            return a.key != b.key ? a.key < b.key : a.serial < b.serial;
        }
    };

    void Add(Renderable& renderable);
    void Remove(Renderable& renderable);
    void Move(Renderable& renderable);
    const std::vector<Entry>& Sorted();

    void Add(SortingGroup& group);
    void Remove(SortingGroup& group);
    /// Finds the members of all sorting groups anew when the scene's tree of objects has changed.
    void RefreshGroups(unsigned treeVersion);

    /// Joins layer, order and depth into one number to sort by.
    static std::uint64_t KeyOf(const Renderable& renderable);

private:
    void TakeOut(Renderable& renderable);
    void Join(Renderable& renderable);

    std::vector<Entry> _sorted, _merged, _fresh;
    std::vector<Renderable*> _joining;
    std::vector<SortingGroup*> _groups;
    std::uint32_t _lastSerial = 0;
    unsigned _treeVersion = 0;
    bool _hasHoles = false, _areGroupsKnown = false;
};
