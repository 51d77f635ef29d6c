#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "units/parts/stand/unit_stand.h"
#include "units/views/view_base.h"

class SpriteRenderer;

/// One coloured cell of the ground under a unit that is being placed. It covers 2 x 2 cells of the grid.
class CellElement : public Component {
public:
    Int2 Local{0, 0};  // the place among the cells under the unit

    void Paint(Color color, bool isFree);
    SpriteRenderer& Picture() const { return *_picture; }

    static void Describe(Fields<CellElement>& f);

private:
    Ref<SpriteRenderer> _picture;
    std::string _rombSoft, _mattRomb;  // the sprites of a free and of a blocked cell
};

/// The ground under a unit that is being placed: four arrows, and cells whose colours show what is in the way.
class CellGridController : public Component, public IStandController, public IUpdateableSortingOrder {
public:
    void SetStandState(StandState state, const StandStateParameters& params) override;
    void UpdateSortingOrder(int sortingOrder) override;

    const std::vector<Ref<CellElement>>& Cells() const { return _cellGrid; }
    /// The arrows round the placed unit: up, down, right and left; null while there are none.
    const std::array<Ref<SpriteRenderer>, 4>& Arrows() const { return _arrows; }

private:
    void Clear();
    void CreateGrid(const StandStateParameters& params);
    void ShowArrows(const StandStateParameters& params);
    void PaintByOccupiedNodes(const StandStateParameters& params);

    std::vector<Ref<CellElement>> _cellGrid;
    std::array<Ref<SpriteRenderer>, 4> _arrows;
    Int2 _size{0, 0};  // of the footprint for which the cells were made
    int _sortingOrder = 0;
};

/// The ground under a tree or a rock: a circle, green when it can be cleared away and else red.
class CircleStandController : public Component, public IStandController, public IUpdateableSortingOrder {
public:
    void SetStandState(StandState state, const StandStateParameters& params) override;
    /// Does nothing: the coloured circle lies under all units, whatever the drawing order of its tree or rock.
    void UpdateSortingOrder(int) override {}

    /// The picture of the coloured circle; null while there is none.
    const SpriteRenderer* Circle() const { return _circle.Get(); }

private:
    void ShowCircle(bool isGreen, const StandStateParameters& params);
    void Hide();

    Ref<SpriteRenderer> _circle;
};
