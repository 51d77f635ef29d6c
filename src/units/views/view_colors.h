#pragma once
#include <optional>

#include "engine/core/geometry.h"
#include "units/unit_view.h"

/// Sets of colours in which units show their state, one set for each kind of look.
enum class ViewPalette { Building, Bridge, Worker, Prefab };

/// The colour that shows a unit's state; no value when the unit's colour is to stay as it is.
std::optional<Color> ColorOf(ViewPalette palette, UnitViewColorChangeState state);
