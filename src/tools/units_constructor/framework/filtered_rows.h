#pragma once
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/text/pattern.h"
#include "tools/units_constructor/framework/list_work.h"

namespace UnitsConstructor {

/// The rows of a long list in the units constructor. They are made little by little, and only the wanted ones are
/// shown.
template <class Row>
class FilteredRows : public RoutineHost {
public:
    /// Makes the rows; where `make` returns null, none is added. Returns a handle with which to wait for all rows.
    RoutineHandle Fill(std::size_t count, std::function<Row*(std::size_t)> make) {
        const std::function<void(std::size_t)> add = [this, make = std::move(make)](std::size_t i) {
            Row* row = make(i);
            if (!row) return;
            if (_isWanted) row->GetObject().SetActive(_isWanted(*row));
            _rows.emplace_back(row);
        };
        return Start(ListWork::ForEach(count, add));
    }

    /// Shows only the wanted rows. An earlier filter that is still being applied is dropped.
    RoutineHandle Filter(std::function<bool(const Row&)> isWanted) {
        _isWanted = std::move(isWanted);
        _filtering.Stop();
        const std::function<void(std::size_t)> show = [this](std::size_t i) {
            _rows[i]->GetObject().SetActive(_isWanted(*_rows[i]));
        };
        return _filtering = Start(ListWork::ForEach(_rows.size(), show));
    }

    /// Shows only the rows whose `SearchedText` contains the typed text; all for an empty text.
    RoutineHandle Search(std::string_view typed) {
        const auto pattern = std::make_shared<const Pattern>(Pattern::Typed(typed));
        return Filter([pattern](const Row& row) { return bool(pattern->Search(row.SearchedText())); });
    }

private:
    std::vector<Ref<Row>> _rows;
    std::function<bool(const Row&)> _isWanted;  // empty when all rows are wanted
    RoutineHandle _filtering;
};

}  // namespace UnitsConstructor
