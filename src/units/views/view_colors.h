#pragma once
#include <optional>

#include "engine/core/geometry.h"
#include "units/unit_view.h"

/// How each kind of look shows the states of its unit.
enum class ViewPalette { Building, Bridge, Worker, Prefab };

/// The colour of a tint; no value when the colour is to stay as it is.
std::optional<Color> ColorOf(ViewPalette palette, UnitViewColorChangeState state);
