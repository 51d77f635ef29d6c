/*
 * Stores the cells of one world in a flat array and answers which of them are free, open or held
 * by a unit. LoadGrid fills the array, over several frames if need be; afterwards units claim and
 * release cells through AssignmentUnitSquare and FreeUpUnitSquare, which both write through
 * NodeInitialize, so that a cell's rules and its colour change together. The area queries walk
 * through MappingByUnitSquare and look cells up with Node, whose null result stands for a place
 * outside the grid.
 */
#include "world/grid_manager.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>

#include "engine/core/frame_slice.h"
#include "engine/core/log.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/loading_manager.h"
#include "gamedata/world/vector_extension.h"
#include "gamedata/world/world_structure_model.h"
#include "interaction/interaction_system.h"
#include "units/units_manager.h"
#include "world/grid/grid_status_plane_drawer.h"
#include "world/map_system.h"
#include "world/world_manager.h"

GridNode::GridNode(const NodeLinearMatrix& cell)
    : PositionX(cell.X), PositionY(cell.Y), ZoneId(cell.TerritoryId), IsInteracting(cell.Interactable) {
    // Reads IsInteracting, so it must run after the members are set.
    RulesReset();
}

// ---- cells

GridNode* GridManager::Node(Int2 cell) {
    GridManager* grid = Instance();
    if (!grid || cell.x < 0 || cell.y < 0 || cell.x >= grid->_size.x || cell.y >= grid->_size.y) return nullptr;
    // Columns lie one after another: with 100 cells in a column, (2,5) is at 205. The pointer
    // holds until LoadGrid assigns the cells anew.
    return &grid->_nodes[std::size_t(cell.x) * std::size_t(grid->_size.y) + std::size_t(cell.y)];
}
const GridNode* GridManager::ReadonlyNode(Int2 cell) {
    return Node(cell);
}
Int2 GridManager::Size() {
    return Instance() ? Instance()->_size : Int2(0);
}

bool GridManager::IsOpen(const GridNode* node) {
    return node && node->IsInteracting && UnitsManager::GetZone.IsOpen(node->ZoneId);
}

Int2 GridManager::GetPositionInGrid(bool isCenter) {
    const Camera* camera = InteractionSystem::CameraControl().GetCamera();
    if (!camera) return Int2(0);
    const Vec2 point =
        isCenter ? camera->ViewportToWorld(Vec2(0.5f)) : camera->ScreenToWorld(InteractionSystem::Input().Position());
    const Vec2 cell = VectorExtension::toGridDimension(point);
    const auto within = [](float place, int size) { return int(std::clamp(place, 0.0f, float(size))); };
    // Rounds down to even cells: a point at (7.8, 3.2) becomes (7,3) and then (6,2).
    return ClampPositionWithScaleCoff({within(cell.x, Size().x), within(cell.y, Size().y)});
}

// ---- which unit stands where

bool GridManager::NodeInitialize(Int2 cell, const MoveRules& rules, UnitBase* unit) {
    GridNode* node = Node(cell);
    if (!node || !node->IsInteracting) return false;
    // A null unit does not clear the reference here, which is why FreeUpUnitSquare does so itself.
    // The rules are replaced even when another unit keeps the cell.
    if (!node->UnitBase) node->UnitBase = unit;
    node->Rules = rules;
    SetColorNode(cell, node->GetRule(MoveRule::IsOccupiedByUnit) ? CellColorType::LightGreen : CellColorType::None);
    return UnitsManager::GetZone.IsOpen(node->ZoneId);
}

void GridManager::AssignmentUnitSquare(UnitBase& unit) {
    if (!unit.ReplaceComponent) return;
    bool isAllOpen = true;
    MappingByUnitSquare(unit, [&](Int2 cell) {
        // Goes on after a closed cell, so that the rest are claimed too. One closed cell is enough
        // to mark the whole unit.
        isAllOpen &= NodeInitialize(cell, unit.ReplaceComponent->GetRules(), &unit);
        return true;
    });
    unit.ReplaceComponent->SetOnUndiscoveredTerritory(!isAllOpen);
}

void GridManager::FreeUpUnitSquare(UnitBase& unit) {
    // Frees nothing on a journey to another world, since the grid already has the cells of the next world.
    if (!Instance() || Instance()->_worldName != WorldManager::CurrentWorldName()) return;
    MappingByUnitSquare(unit, [&](Int2 cell) {
        GridNode* node = Node(cell);
        // Another unit's cells are passed over, while cells without a unit are reset as well.
        if (!node || (node->UnitBase && node->UnitBase.Get() != &unit)) return true;
        NodeInitialize(cell, FreeUpRules, nullptr);
        node->UnitBase = nullptr;
        return true;
    });
}

// ---- areas

void GridManager::MappingByUnitSquare(Int2 min, Int2 max, const CellCallback& callback) {
    // An area from (2,4) to (4,6) gives (2,4), (2,5), (3,4) and (3,5). With max at or below min on
    // either axis, nothing is called.
    for (int x = min.x; x < max.x; ++x)
        for (int y = min.y; y < max.y; ++y)
            if (!callback({x, y})) return;
}
void GridManager::MappingByUnitSquare(const UnitBase& unit, const CellCallback& callback) {
    const Int2 min = unit.UnitData.Position();
    if (unit.ReplaceComponent) MappingByUnitSquare(min, min + unit.ReplaceComponent->UnitSize(), callback);
}

bool GridManager::IsThereAnyPlaceOnGrid(Int2 position, Int2 size) {
    bool isFree = true;
    // The assignment is also the callback's result, so the walk ends at the first cell that is not
    // free. Cells outside the grid have no node and count as not free.
    MappingByUnitSquare(position, position + size, [&](Int2 cell) { return isFree = IsFree(Node(cell)); });
    return isFree;
}

Int2 GridManager::FindFreePlace(Int2 position, Int2 size, const CellCallback& suits) {
    const auto isGood = [&](Int2 cell) { return IsThereAnyPlaceOnGrid(cell, size) && (!suits || suits(cell)); };
    if (isGood(position)) return position;
    Int2 nearest = position;
    float distance = std::numeric_limits<float>::max();
    // The bound includes the last place that fits: with 10 cells and a size of 2, x goes up to 8.
    for (Int2 cell(0); cell.x + size.x <= Size().x; cell.x += ScaleCoef)
        for (cell.y = 0; cell.y + size.y <= Size().y; cell.y += ScaleCoef) {
            // Distance is measured in world units and not in cells. The cheap comparison comes
            // before isGood, which may walk the whole area. On a tie the place found first stays.
            const float way = glm::length(VectorExtension::toWorldDimension(cell - position));
            if (way >= distance || !isGood(cell)) continue;
            nearest = cell;
            distance = way;
        }
    const bool isFound = distance < std::numeric_limits<float>::max();
    // The second search has no suits, so it cannot call itself again.
    return isFound || !suits ? nearest : FindFreePlace(position, size);
}

bool GridManager::IsAreaInOpenZone(Int2 position, Int2 size) {
    const Int2 end = position + size;
    bool isOpen = end.x < Size().x && end.y < Size().y;
    if (isOpen) MappingByUnitSquare(position, end, [&](Int2 cell) { return isOpen = IsOpen(Node(cell)); });
    return isOpen;
}

std::vector<UnitBase*> GridManager::GetUnitsOccupiedArea(Int2 position, Int2 size) {
    std::vector<UnitBase*> units;
    MappingByUnitSquare(position, position + size, [&](Int2 cell) {
        const GridNode* node = Node(cell);
        UnitBase* unit = node && node->GetRule(MoveRule::IsOccupiedByUnit) ? node->UnitBase.Get() : nullptr;
        if (unit && std::ranges::find(units, unit) == units.end()) units.push_back(unit);
        return true;
    });
    return units;
}

std::optional<std::vector<const GridNode*>> GridManager::GetCloseNodesInArea(Int2 position, Int2 size) {
    std::vector<const GridNode*> closed;
    const Int2 end = position + size;
    if (end.x > Size().x || end.y > Size().y || end.x <= 0 || end.y <= 0) {
        Log::Error("Is position outside grid");
        return std::nullopt;
    }
    MappingByUnitSquare(position, end, [&](Int2 cell) {
        const GridNode* node = Node(cell);
        if (node && !IsFree(node)) closed.push_back(node);
        return true;
    });
    return closed;
}

bool GridManager::CheckByOccupiedRuleOnly(Int2 min, Int2 max, bool addToUnitBuffer) {
    std::vector<UnitBase*> resources;
    bool isBlocked = false;
    MappingByUnitSquare(min, max, [&](Int2 cell) {
        const GridNode* node = Node(cell);
        // Closed land ends the walk, and a free open cell lets it go on. An occupied cell passes
        // only if its unit still exists and is a ResourcedUnit.
        isBlocked = !IsOpen(node);
        if (isBlocked || !node->GetRule(MoveRule::IsOccupiedByUnit)) return !isBlocked;
        UnitBase* unit = node->UnitBase.Get();
        isBlocked = !unit || unit->Class() != UnitClass::ResourcedUnit;
        if (!isBlocked && std::ranges::find(resources, unit) == resources.end()) resources.push_back(unit);
        return !isBlocked;
    });
    // One blocked cell discards what was gathered before it. With addToUnitBuffer the buffer then
    // ends up empty and keeps no units from an earlier call.
    if (isBlocked) resources.clear();
    if (addToUnitBuffer && Instance()) Instance()->_resourcedUnits.assign(resources.begin(), resources.end());
    return !resources.empty();
}

std::vector<UnitBase*> GridManager::ResourcedUnitsBuffer() {
    std::vector<UnitBase*> units;
    if (Instance())
        for (const auto& unit : Instance()->_resourcedUnits)
            if (unit) units.push_back(unit.Get());
    return units;
}
void GridManager::ClearResourcedUnitsBuffer() {
    if (Instance()) Instance()->_resourcedUnits.clear();
}

// ---- the coloured cells

void GridManager::ChangeVisibilityOfGrid(bool isActive) {
    if (!Instance() || !Instance()->_withScale) return;
    Instance()->_withScale->GetObject().SetActive(isActive);
    // The developers' grid is hidden here whichever way the players' grid is switched.
    Instance()->_withoutScale->GetObject().SetActive(false);
}

void GridManager::SetColorNode(Int2 cell, CellColorType color) {
    // The drawer colours whole blocks of ScaleCoef cells, so (5,3) colours block (2,1), and the
    // last cell written in a block decides its colour.
    if (Instance() && Instance()->_withScale) Instance()->_withScale->SetColorNode(cell, int(color));
}

void GridManager::PaintWay(const std::vector<Int2>& path, CellColorType color) {
    if (Instance() && Instance()->_withoutScale)
        for (const Int2 cell : path) Instance()->_withoutScale->SetColorNode(cell, int(color));
}

void GridManager::CreateGridStatusPlaneDrawerMesh() {
    const auto make = [](const char* name) { return &MapSystem::Grid().AddChild(name).Add<GridStatusPlaneDrawer>(); };
    // The drawers are kept for later worlds and only get a new size, which clears their colours.
    // _size must be set by now.
    if (!_withScale) _withScale = make("Grid (WithScale)");
    if (!_withoutScale) _withoutScale = make("Grid (WithoutScale)");
    _withScale->ReCreationGrid(ScaleCoef, _size);
    _withoutScale->ReCreationGrid(1, _size);
}

// ---- loading a world's cells

Routine GridManager::Load(GameState) {
    // Comes first, since loading writes cells with static methods that go through Instance().
    Initialize(this);
    co_await LoadGrid();
    ChangeVisibilityOfGrid(false);
}

const WorldStructureDataItem& GridManager::Structure(WorldName world) {
    const WorldStructureDataItem* structure = WorldManager::GetStructureItem(world);
    if (!structure) throw std::runtime_error(fmt::format("World structure for {} do not exist", NameOf(world)));
    return *structure;
}

Routine GridManager::LoadGrid() {
    const WorldName world = WorldManager::CurrentWorldName();
    // The same world keeps its cells and the units on them.
    if (_worldName == world) co_return;
    _worldName = WorldName::Undefined;  // until all cells are there
    CloudServicesManager::CrashReport.Log(fmt::format("GridManager.LoadGrid {}", int(world)));
    _size = Structure(world).Size;
    _nodes.assign(std::size_t(_size.x) * std::size_t(_size.y), {});
    LoadingManager::IncrementProgress({LoadingStageType::LoadGrid, _size.x});
    CreateGridStatusPlaneDrawerMesh();
    FrameSlice slice;
    for (int x = 0; x < _size.x; ++x) {
        // The structure is looked up again for each column, so that no reference to it is held
        // across co_await.
        LoadColumn(x, Structure(world));
        LoadingManager::IncrementSubProgress(LoadingStageType::LoadGrid, 1);
        if (slice.IsOver()) co_await NextFrame();
    }
    _search = PathSearch(_size);
    // Set last: if loading throws, the name stays Undefined and the next call loads the cells
    // again.
    _worldName = world;
}

void GridManager::LoadColumn(int x, const WorldStructureDataItem& structure) {
    for (int y = 0; y < _size.y; ++y) {
        const Int2 cell{x, y};
        const GridNode& node = *Node(cell) = GridNode(structure[cell]);
        // Cells outside the playable land get no colour of their own, but may lie in a block that
        // a neighbour colours.
        if (node.IsInteracting) SetColorNode(cell, CellColorType::None);
        const bool isForWorkers = node.GetRule(MoveRule::IsForWorkers);
        _withoutScale->SetColorNode(cell, int(isForWorkers ? CellColorType::Ten : CellColorType::Red));
    }
}
