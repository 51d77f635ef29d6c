#pragma once
#include <optional>

#include "engine/core/geometry.h"
#include "units/unit_view.h"

/// Sets of colours in which units show their state, one set for each kind of look.
enum class ViewPalette { Building, Bridge, Worker, Prefab };

/// The colour of a tint; no value when the colour is to stay as it is.
std::optional<Color> ColorOf(ViewPalette palette, UnitViewColorChangeState state);
