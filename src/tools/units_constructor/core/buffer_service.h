#pragma once
#include <vector>

#include "gamedata/presentation/composition_data_model.h"

namespace UnitsConstructor {

/// The clipboard for elements of compositions (the pictures around a building), to be pasted as often as wanted.
class BufferService {
public:
    void SaveComposition(const CompositionData& compositionData) {
        _compositionElements = compositionData.Elements;
        for (ElementData& element : _compositionElements) element.Index = 0;  // each pasted copy gets its own index
    }
    const std::vector<ElementData>& GetComposition() const { return _compositionElements; }

private:
    std::vector<ElementData> _compositionElements;
};

}  // namespace UnitsConstructor
