#pragma once
#include <algorithm>

#include "engine/ui/layout.h"

/// Makes the content of a sideways list as wide as its cards, but never narrower than its view: a few cards then stand
/// where the list aligns them, not at the left edge.
class CardRowFitter : public Arranger {
public:
    void Fit() override { Area().SetWidth(std::max(Measure(Area(), 0).x, Area().ParentRect()->Size().x)); }
};
