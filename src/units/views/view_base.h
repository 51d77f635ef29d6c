#pragma once
#include <vector>

#include "engine/core/ref.h"
#include "units/unit_view.h"

class UnitBase;
struct IsometricOffsetsDataItem;

/// What is drawn together with a unit and keeps its place among all others: smoke, crops, the parts of a harbour.
class IUpdateableSortingOrder {
public:
    virtual ~IUpdateableSortingOrder() = default;
    virtual void UpdateSortingOrder(int sortingOrder) = 0;
};

/// What all looks of units share: their place in the order of drawing, and what artists say about their pictures.
class ViewBase : public IView {
public:
    explicit ViewBase(UnitBase& unit) : _unit(unit) {}

    bool IsTagged() const override { return _isTagged; }
    void SetTagged(bool isTagged) override { _isTagged = isTagged; }

    Vec2 PointerPosition() const override;

    /// What stands lower on the screen is drawn later. The place may lie between two cells while a unit is dragged.
    int GetSortingOrder(Vec2 positionInGrid) const;
    int SortingOrder() const override;
    void RefreshSortingOrder(Vec2 positionInGrid) override;
    /// Shows only at the next refresh.
    void SetSortingOrder(bool isOnTop) override { _tempDepth = isOnTop ? OnTop : 0; }
    void AddSortingFollower(IUpdateableSortingOrder& follower) override;

    /// Finds what is drawn with the unit.
    void Initialize() override;
    void UpdateView() override {}
    void ChangeColor(UnitViewColorChangeState) override {}
    void RotateUnit() override {}
    void IncreaseUnitCarryArea() override {}
    void DecreaseUnitCarryArea() override {}

protected:
    /// The picture of the current level, or of the kind. Empty when there is none.
    const std::string& CurrentViewName() const;
    /// Null when artists say nothing about the picture.
    const IsometricOffsetsDataItem* Offsets() const;

    UnitBase& _unit;

private:
    static constexpr int OnTop = 1000;

    std::vector<Ref<IUpdateableSortingOrder>> _updateableSortingOrders;
    int _tempDepth = 0, _lastOrder = 0;
    bool _isTagged = false;
};
