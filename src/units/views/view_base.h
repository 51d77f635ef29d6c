#pragma once
#include <vector>

#include "engine/core/ref.h"
#include "units/unit_view.h"

class UnitBase;
struct IsometricOffsetsDataItem;

/// Something drawn together with a unit, at the unit's place in the drawing order: smoke, crops, parts of a harbour.
class IUpdateableSortingOrder {
public:
    virtual ~IUpdateableSortingOrder() = default;
    virtual void UpdateSortingOrder(int sortingOrder) = 0;
};

/// What all looks of units share: their place in the order of drawing, and the offsets that artists give their
/// pictures.
class ViewBase : public IView {
public:
    explicit ViewBase(UnitBase& unit) : _unit(unit) {}

    bool IsTagged() const override { return _isTagged; }
    void SetTagged(bool isTagged) override { _isTagged = isTagged; }

    Vec2 PointerPosition() const override;

    /// The unit's number in the order of drawing: what stands lower on the screen is drawn later. The position may lie
    /// between two cells while a unit is dragged.
    int GetSortingOrder(Vec2 positionInGrid) const;
    int SortingOrder() const override;
    void RefreshSortingOrder(Vec2 positionInGrid) override;
    /// Draws the unit above all others, or at its usual place again, from the next refresh on.
    void SetSortingOrder(bool isOnTop) override { _tempDepth = isOnTop ? OnTop : 0; }
    void AddSortingFollower(IUpdateableSortingOrder& follower) override;

    /// Finds the objects drawn together with the unit.
    void Initialize() override;
    void UpdateView() override {}
    void ChangeColor(UnitViewColorChangeState) override {}
    void RotateUnit() override {}
    void IncreaseUnitCarryArea() override {}
    void DecreaseUnitCarryArea() override {}

protected:
    /// The name of the picture for the unit's current level, or else for its kind; empty for none.
    const std::string& CurrentViewName() const;
    /// The offsets that artists gave the current picture; null when they gave none.
    const IsometricOffsetsDataItem* Offsets() const;

    UnitBase& _unit;

private:
    static constexpr int OnTop = 1000;

    std::vector<Ref<IUpdateableSortingOrder>> _updateableSortingOrders;
    int _tempDepth = 0, _lastOrder = 0;
    bool _isTagged = false;
};
