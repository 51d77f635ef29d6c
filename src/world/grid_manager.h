#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "gamedata/world_name.h"
#include "units/unit_replace.h"
#include "world/paths/path_search.h"

class GridStatusPlaneDrawer;
struct NodeLinearMatrix;
struct WorldStructureDataItem;

/// One cell of the city.
struct GridNode {
    MoveRules Rules{};
    short PositionX = 0, PositionY = 0;
    unsigned char ZoneId = 0;    // the order of the territory that it belongs to
    bool IsInteracting = false;  // part of the land that can be played on
    Ref<::UnitBase> UnitBase;    // what stands there

    GridNode() = default;
    explicit GridNode(const NodeLinearMatrix& cell);

    Int2 PositionInt() const { return {PositionX, PositionY}; }
    bool GetRule(MoveRule rule) const { return Rules[std::size_t(rule)]; }
    /// As if nothing had ever stood there.
    void RulesReset() { Rules = {false, false, IsInteracting, false}; }
};

/// What a cell is painted with, as a number of the palette.
enum class CellColorType { None = 0, Red = 7, LightGreen = 9, Ten = 10 };

/// Keeps the cells of the current world, and what stands on them. A unit covers the cells from its position up to its
/// position plus its size.
class GridManager final : public Representative<GridManager>, public IManager {
public:
    static constexpr int ScaleCoef = 2;  // buildings are placed on even cells
    static Int2 ClampPositionWithScaleCoff(Int2 cell) { return cell - cell % ScaleCoef; }

    static Int2 Size();
    /// The cell at that place; null outside the grid.
    static const GridNode* ReadonlyNode(Int2 cell);
    static const GridNode* ReadonlyNode(int x, int y) { return ReadonlyNode(Int2(x, y)); }
    /// The even cell in the middle of the screen, or under the player's finger.
    static Int2 GetPositionInGrid(bool isCenter);
    /// The memory in which `Pathfinder` searches these cells.
    static PathSearch& Search() { return Instance()->_search; }

    // ---- what stands there
    /// A part of the unit may lie outside of the land that is open: then it is told so.
    static void AssignmentUnitSquare(UnitBase& unit);
    /// Leaves alone the cells that another unit holds.
    static void FreeUpUnitSquare(UnitBase& unit);
    /// False when the cell lies on closed land, or cannot be built on and stays as it is. A cell keeps its first unit.
    static bool NodeInitialize(Int2 cell, const MoveRules& rules, UnitBase* unit);

    // ---- areas; `size` counts cells
    using CellCallback = std::function<bool(Int2 cell)>;
    /// Goes on while the callback answers true. `max` lies outside.
    static void MappingByUnitSquare(Int2 min, Int2 max, const CellCallback& callback);
    static void MappingByUnitSquare(const UnitBase& unit, const CellCallback& callback);
    /// All free and open: a building fits.
    static bool IsThereAnyPlaceOnGrid(Int2 position, Int2 size);
    /// The nearest place to that one where a building fits, in the steps in which players move them; `position` itself
    /// in a full city. Places that `suits` refuses are only taken when there is no other.
    static Int2 FindFreePlace(Int2 position, Int2 size, const CellCallback& suits = {});
    /// Whatever stands there. The last row and column of the world do not count as open.
    static bool IsAreaInOpenZone(Int2 position, Int2 size);
    static std::vector<UnitBase*> GetUnitsOccupiedArea(Int2 position, Int2 size);
    /// Cells where nothing can be built. No list at all for an area that ends beyond the grid.
    static std::optional<std::vector<const GridNode*>> GetCloseNodesInArea(Int2 position, Int2 size);
    /// Nothing is in the way but resources that can be cleared, and at least one. With `addToUnitBuffer` they are kept
    /// until the next such call.
    static bool CheckByOccupiedRuleOnly(Int2 min, Int2 max, bool addToUnitBuffer);
    static std::vector<UnitBase*> ResourcedUnitsBuffer();
    static void ClearResourcedUnitsBuffer();

    // ---- the coloured cells over the ground
    /// Shows which cells are free.
    static void ChangeVisibilityOfGrid(bool isActive);
    static void SetColorNode(Int2 cell, CellColorType color);
    /// Shows developers where a worker goes.
    static void PaintWay(const std::vector<Int2>& path, CellColorType color);

    Routine Load(GameState) override;
    void Unload(GameState) override { _resourcedUnits.clear(); }

private:
    static bool IsOpen(const GridNode* node);
    static bool IsFree(const GridNode* node) { return IsOpen(node) && !node->GetRule(MoveRule::IsOccupiedByUnit); }
    static GridNode* Node(Int2 cell);
    static const WorldStructureDataItem& Structure(WorldName world);
    Routine LoadGrid();
    void LoadColumn(int x, const WorldStructureDataItem& structure);
    void CreateGridStatusPlaneDrawerMesh();

    WorldName _worldName = WorldName::Undefined;  // whose cells these are
    Int2 _size{0, 0};
    std::vector<GridNode> _nodes;  // column by column
    PathSearch _search;
    std::vector<Ref<UnitBase>> _resourcedUnits;
    Ref<GridStatusPlaneDrawer> _withScale, _withoutScale;  // for players, and for developers
};
