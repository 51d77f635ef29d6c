#pragma once
#include <stdexcept>

#include "engine/core/fields.h"

/// A cell of a world as drawn in the map editor: its territory, and whether it can be used.
struct NodeLinearMatrix {
    std::int16_t X = 0, Y = 0;
    std::uint8_t TerritoryId = 0;  // 0: none
    bool Interactable = false;
    friend bool operator==(const NodeLinearMatrix&, const NodeLinearMatrix&) = default;
};

/// All cells of a world, row by row. Each is kept and written as one number, since a world has many thousands.
class LinearMatrix {
public:
    LinearMatrix() = default;
    explicit LinearMatrix(Int2 size)
        : AbscissaLenght(size.x), _list(size.x > 0 && size.y > 0 ? std::size_t(size.x) * std::size_t(size.y) : 0) {}

    /// Returns a cell by its place. Throws `std::out_of_range` outside of the world.
    NodeLinearMatrix operator[](Int2 cell) const {
        const int packed = _list.at(Place(cell));
        return {std::int16_t(cell.x), std::int16_t(cell.y), std::uint8_t(packed / 2), packed % 2 != 0};
    }
    void Set(const NodeLinearMatrix& node) {
        _list.at(Place({node.X, node.Y})) = std::uint16_t(node.TerritoryId * 2 + node.Interactable);
    }
    bool IsEmpty() const { return _list.empty(); }

    static void Describe(auto& f) {
        f("AbscissaLenght", &LinearMatrix::AbscissaLenght);
        f("_list", &LinearMatrix::_list);
    }
    int AbscissaLenght = 0;  // cells in a row

private:
    std::size_t Place(Int2 cell) const {
        if (cell.x < 0 || cell.x >= AbscissaLenght || cell.y < 0)
            throw std::out_of_range("a cell outside of the world");
        return std::size_t(cell.x) + std::size_t(cell.y) * std::size_t(AbscissaLenght);
    }
    std::vector<std::uint16_t> _list;
};
