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

/// One cell of the city's grid.
struct GridNode {
    MoveRules Rules{};
    short PositionX = 0, PositionY = 0;
    unsigned char ZoneId = 0;    // the number of the territory to which the cell belongs
    bool IsInteracting = false;  // part of the land that can be played on
    Ref<::UnitBase> UnitBase;    // the unit that stands on the cell

    GridNode() = default;
    explicit GridNode(const NodeLinearMatrix& cell);

    Int2 PositionInt() const { return {PositionX, PositionY}; }
    bool GetRule(MoveRule rule) const { return Rules[std::size_t(rule)]; }
    /// Resets whether citizens, cars and workers may use the cell, as if nothing had ever stood on it.
    void RulesReset() { Rules = {false, false, IsInteracting, false}; }
};

/// The colour of a cell, as a number of the palette.
enum class CellColorType { None = 0, Red = 7, LightGreen = 9, Ten = 10 };

/// Keeps the cells of the current world's grid, and what stands on them. A unit covers the cells from its position up
/// to its position plus its size.
class GridManager final : public Representative<GridManager>, public IManager {
public:
    static constexpr int ScaleCoef = 2;  // buildings are placed on even cells
    static Int2 ClampPositionWithScaleCoff(Int2 cell) { return cell - cell % ScaleCoef; }

    static Int2 Size();
    /// The cell at this place; null outside the grid.
    static const GridNode* ReadonlyNode(Int2 cell);
    static const GridNode* ReadonlyNode(int x, int y) { return ReadonlyNode(Int2(x, y)); }
    /// The cell with even coordinates in the middle of the screen with `isCenter`, else under the player's finger.
    static Int2 GetPositionInGrid(bool isCenter);
    /// The path search that `Pathfinder` runs on this grid, kept so that each search reuses the memory of the last.
    static PathSearch& Search() { return Instance()->_search; }

    // ---- which unit stands where
    /// Gives a unit the cells that it covers, and tells it when some of them lie on closed land.
    static void AssignmentUnitSquare(UnitBase& unit);
    /// Frees the cells that a unit covers, but for those that another unit holds.
    static void FreeUpUnitSquare(UnitBase& unit);
    /// Sets whether citizens, cars and workers may use a cell, and which unit stands on it; a cell keeps its first
    /// unit. False when the cell lies on closed land, or cannot be built on and stays as it is.
    static bool NodeInitialize(Int2 cell, const MoveRules& rules, UnitBase* unit);

    // ---- areas; `size` counts cells
    using CellCallback = std::function<bool(Int2 cell)>;
    /// Calls `callback` for each cell of the area from `min` up to, but without, `max`, until it returns false.
    static void MappingByUnitSquare(Int2 min, Int2 max, const CellCallback& callback);
    static void MappingByUnitSquare(const UnitBase& unit, const CellCallback& callback);
    /// True when all cells of the area are free and on open land, so that a building fits.
    static bool IsThereAnyPlaceOnGrid(Int2 position, Int2 size);
    /// Finds the place nearest to `position` where a building fits, in the steps in which players move buildings;
    /// `position` itself in a full city. Places that `suits` refuses are only taken when there is no other.
    static Int2 FindFreePlace(Int2 position, Int2 size, const CellCallback& suits = {});
    /// True when the area lies on open land, whatever stands there. The last row and column of the world do not count
    /// as open.
    static bool IsAreaInOpenZone(Int2 position, Int2 size);
    static std::vector<UnitBase*> GetUnitsOccupiedArea(Int2 position, Int2 size);
    /// The cells of an area where nothing can be built; no list for an area that ends beyond the grid.
    static std::optional<std::vector<const GridNode*>> GetCloseNodesInArea(Int2 position, Int2 size);
    /// True when a building has only trees or rocks in its way that can be cleared, and at least one. With
    /// `addToUnitBuffer` they are kept for `ResourcedUnitsBuffer`, until the next such call.
    static bool CheckByOccupiedRuleOnly(Int2 min, Int2 max, bool addToUnitBuffer);
    static std::vector<UnitBase*> ResourcedUnitsBuffer();
    static void ClearResourcedUnitsBuffer();

    // ---- the coloured cells over the ground
    /// Shows or hides the colours that tell which cells are free.
    static void ChangeVisibilityOfGrid(bool isActive);
    static void SetColorNode(Int2 cell, CellColorType color);
    /// Paints the cells of a way, to show developers where a worker goes.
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

    WorldName _worldName = WorldName::Undefined;  // the world to which the cells belong
    Int2 _size{0, 0};
    std::vector<GridNode> _nodes;  // column by column
    PathSearch _search;
    std::vector<Ref<UnitBase>> _resourcedUnits;
    Ref<GridStatusPlaneDrawer> _withScale, _withoutScale;  // for players, and for developers
};
