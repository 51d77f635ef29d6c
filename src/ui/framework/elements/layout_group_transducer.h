#pragma once
#include "engine/ui/layout.h"

/// Reads the spacing and padding of rows, columns and grids alike, for scroll lists that place their items themselves.
class LayoutGroupTransducer {
public:
    explicit LayoutGroupTransducer(const LayoutGroup& group) : _layoutGroup(group) {}

    Int2 Spacing() const {
        if (const auto* row = As<HorizontalGroup>()) return {int(row->Spacing()), 0};
        if (const auto* column = As<VerticalGroup>()) return {0, int(column->Spacing())};
        return IsGridLayoutGroup() ? Int2(As<GridGroup>()->Spacing()) : Int2(0);
    }
    const glm::vec4& Padding() const { return _layoutGroup.Padding(); }  // left, top, right, bottom
    bool IsGridLayoutGroup() const { return As<GridGroup>(); }
    /// The number of rows that a grid is fixed to; 1 for any other layout.
    int FixedRowCount() const {
        const auto* grid = As<GridGroup>();
        return grid && grid->Rows() > 0 ? grid->Rows() : 1;
    }

private:
    template <class T>
    const T* As() const {
        return dynamic_cast<const T*>(&_layoutGroup);
    }
    const LayoutGroup& _layoutGroup;
};
