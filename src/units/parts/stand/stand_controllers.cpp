/*
 * Marks the ground under a unit, either with a grid of tinted cells and arrows or with one circle.
 * In both forms the state None removes the marking and other states show or repaint it. The grid
 * is kept as long as the unit's size stays the same, so moving a unit only repaints it, and in the
 * Mixed state each cell takes its colour from the occupied nodes below it. The circle fades in and
 * out through motions.
 */
#include "units/parts/stand/stand_controllers.h"

#include <algorithm>

#include "engine/motion/motion.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/template.h"
#include "foundation/lookups/constant_lists.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/world/vector_extension.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

namespace StandColors {
constexpr Color Green{0, 1, 0, 1}, Red{1, 0, 0, 1}, Yellow{1, 0.9215686f, 0.0156863f, 1};
constexpr Color Blocked{1, 0.1725f, 0, 0.65f};
constexpr Color CircleRed{243.0f / 255, 60.0f / 255, 35.0f / 255, 1};
}  // namespace StandColors

// A unit of 6 by 4 grid cells therefore stands on 3 by 2 stand cells.
constexpr int CellsInStandCell = 2;  // cells of the grid along each side
// Added to the unit's own order; being negative, it puts the cells and arrows behind the unit.
constexpr int UnderItsUnit = -5;     // in the order of drawing

}  // namespace

void CellElement::Describe(Fields<CellElement>& f) {
    f.Base<Component>();
    f("picture", &CellElement::_picture);
    f("rombSoft", &CellElement::_rombSoft);
    f("mattRomb", &CellElement::_mattRomb);
}

void CellElement::Paint(Color color, bool isFree) {
    _picture->Tint = color;
    _picture->SetSprite(std::string_view(isFree ? _rombSoft : _mattRomb));
}

// ---- cells and arrows

void CellGridController::SetStandState(StandState state, const StandStateParameters& params) {
    if (state == StandState::None) return Clear();
    // Mixed paints cell by cell, so it needs the grid even when the parameters do not ask for one.
    const bool isNeedGrid = params.IsNeedGrid || state == StandState::Mixed;
    if (isNeedGrid && _size != Int2(params.Length, params.Width)) CreateGrid(params);
    if (params.IsNeedArrows) ShowArrows(params);
    // Runs after cells and arrows may have been made, so that the new ones get the stored order
    // too.
    UpdateSortingOrder(_sortingOrder);

    if (state == StandState::Mixed) return PaintByOccupiedNodes(params);
    const bool isFree = state == StandState::Green;
    for (const auto& cell : _cellGrid) cell->Paint(isFree ? StandColors::Green : StandColors::Blocked, isFree);
}

void CellGridController::UpdateSortingOrder(int sortingOrder) {
    _sortingOrder = sortingOrder;
    for (const auto& cell : _cellGrid) cell->Picture().SetSortingOrder(sortingOrder + UnderItsUnit);
    for (const auto& arrow : _arrows)
        if (arrow) arrow->SetSortingOrder(sortingOrder + UnderItsUnit);
}

void CellGridController::Clear() {
    // The arrows go along with the cells here, so the pointers to both must be forgotten. The zero
    // size makes the next request build a new grid.
    for (const auto& child : GetObject().Children()) child->Destroy();
    _cellGrid.clear();
    _arrows = {};
    _size = {0, 0};
}

void CellGridController::CreateGrid(const StandStateParameters& params) {
    // Destroys the cells alone, so the arrows outlast a change of size and are only moved.
    for (const auto& cell : _cellGrid) cell->GetObject().Destroy();
    _cellGrid.clear();
    // Stored before the cells are made, so a missing template is not tried again at each call with
    // the same size.
    _size = {params.Length, params.Width};
    for (int y = 0; y < params.Width / CellsInStandCell; ++y)
        for (int x = 0; x < params.Length / CellsInStandCell; ++x) {
            auto* cell =
                Templates::Get().Create<CellElement>(SceneNavigator::Instance().GetUnitGridCellPrefab, &GetObject());
            if (!cell) return;
            Object& object = cell->GetObject();
            // Counted in stand cells, the unit in which PaintByOccupiedNodes looks a cell up; the
            // position below converts it back to grid cells.
            cell->Local = {x, y};
            object.SetScale(object.Scale() * 1.8f * float(params.AdditionalScaling));
            object.SetPosition(VectorExtension::toWorldDimension(cell->Local * CellsInStandCell));
            _cellGrid.emplace_back(cell);
        }
}

void CellGridController::ShowArrows(const StandStateParameters& params) {
    using namespace VectorExtension;
    // Halving and doubling rounds odd sizes down to even ones, 5 to 4. A size of 4 by 6 puts the
    // arrows at (2, 1), (2, 6), (4, 3) and (1, 3).
    const Int2 size = Int2(params.Length, params.Width) / 2 * 2, half = size / 2;
    const Int2 points[] = {{half.x, 1}, {half.x, size.y}, {size.x, half.y}, {1, half.y}};
    const Vec2 outwards[] = {{0.75f, 0.75f}, {-0.5f, -0.5f}, {0.5f, -0.5f}, {-0.75f, 0.75f}};
    const auto& originals = SceneNavigator::Instance().GetArrowsGridCellListPrefab;
    // The same index picks the point, the outward shift, the template and the status of an arrow,
    // so these lists must keep one order.
    for (std::size_t i = 0; i < std::min(_arrows.size(), originals.size()); ++i) {
        if (!_arrows[i]) _arrows[i] = Templates::Get().Create<SpriteRenderer>(originals[i], &GetObject());
        if (!_arrows[i]) continue;
        using enum RoadPotentialPlaceStatus;
        // An arrow without a status counts as free and is shown green.
        const RoadPotentialPlaceStatus status = i < params.ArrowsData.size() ? params.ArrowsData[i] : FreePlaced;
        // The parent of the picture's object is moved and switched, so a template needs its
        // picture below its root; at the root itself, the whole stand would be moved.
        Object& arrow = *_arrows[i]->GetObject().Parent();
        arrow.SetPosition(toWorldDimension(points[i]) + outwards[i] * Vec2(CellWidth, CellHeight));
        arrow.SetActive(status != NotPlaced);
        _arrows[i]->Tint = status == FreePlaced ? ColorConstants::GridArrowGreen : ColorConstants::GridArrowYellow;
    }
}

/// Paints the ground under a unit that is being placed: free cells green, clearable cells yellow, blocked cells red.
void CellGridController::PaintByOccupiedNodes(const StandStateParameters& params) {
    // Without the unit the cells keep the paint they had.
    if (!params.PlacedUnit) return Log::Error("For Mixed state need placed unit");
    for (const auto& cell : _cellGrid) {
        // Turns a node's position into a stand cell: with the unit at (10, 20), a node at (13, 21)
        // lies at (3, 1) and falls into cell (1, 0). Up to four nodes share a cell, and the first
        // one in the list decides its colour.
        const auto found = std::ranges::find(params.OccupiedNodes, cell->Local, [&](const GridNode* node) {
            return (node->PositionInt() - params.RelevantGridPos) / CellsInStandCell;
        });
        if (found == params.OccupiedNodes.end()) {
            cell->Paint(StandColors::Green, true);
            continue;
        }
        const GridNode& node = **found;
        // Only a resource in an open zone can be cleared; an occupied node without a unit counts
        // as blocked.
        const bool canBeCleared = UnitsManager::GetZone.IsOpen(node.ZoneId) && node.UnitBase &&
                                  node.UnitBase->Class() == UnitClass::ResourcedUnit;
        cell->Paint(canBeCleared ? StandColors::Yellow : StandColors::Red, false);
    }
}

// ---- the circle

void CircleStandController::SetStandState(StandState state, const StandStateParameters& params) {
    state == StandState::None ? Hide() : ShowCircle(state == StandState::Green, params);
}

void CircleStandController::ShowCircle(bool isGreen, const StandStateParameters& params) {
    using namespace VectorExtension;
    const Color color = isGreen ? StandColors::Green : StandColors::CircleRed;
    if (_circle) {  // shown already: the player has bought what was missing
        // Keeps the present opacity, so that a fade under way goes on undisturbed by the new
        // colour.
        _circle->Tint = color.WithAlpha(_circle->Tint.A);
        return;
    }
    Object& object = GetObject().AddChild("Circle");
    _circle = &object.Add<SpriteRenderer>();
    _circle->SetSorting(SortingLayers::Unit, 1);
    object.SetPosition(toWorldDimension(Vec2(params.Length, params.Width) / 2.0f));

    // Chooses the picture of the circle under a tree or rock: there is one for each length in `Lengths`, and the last
    // also serves the length `Largest`.
    constexpr int Lengths[] = {2, 4, 8, 12}, Largest = 16;
    // The length 16 borrows the picture for 12, and the scale of 4/3 below makes up the
    // difference: 12 * 4 / 3 = 16.
    const int length = params.Length == Largest ? Lengths[3] : params.Length;
    const auto& sprites = SceneNavigator::Instance().GetResourceCircleList;
    const auto index = std::size_t(std::ranges::find(Lengths, length) - std::begin(Lengths));
    // A length outside the table, such as 6, gives index 4; in a list of four pictures that is
    // past the end, and the circle stays without a picture.
    if (index < sprites.size()) _circle->SetSprite(std::string_view(sprites[index]));
    object.SetScale(Vec2(CellWidth, CellHeight) * (params.Length == Largest ? 4.0f / 3 : 1));

    _circle->Tint = color.WithAlpha(0);
    Motion::Play(FadeTo(_circle, 1, 0.5f));
}

void CircleStandController::Hide() {
    // Lets go of the circle at once, so that a ShowCircle during the fade makes a new one instead
    // of tinting the one that is vanishing.
    const Ref<SpriteRenderer> circle = std::exchange(_circle, nullptr);
    if (!circle) return;
    // Ends a fade-in that may still be running, which would otherwise pull the opacity the other
    // way.
    Motion::Kill(circle->GetObject());
    // The callback holds its own reference, as `_circle` is already null, and tests it because the
    // object may be gone before the fade ends.
    Motion::Play(FadeTo(circle, 0, 0.4f)).OnComplete([circle] {
        if (circle) circle->GetObject().Destroy();
    });
}
