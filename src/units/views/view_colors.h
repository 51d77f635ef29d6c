#pragma once
#include <optional>

#include "engine/core/geometry.h"
#include "units/unit_view.h"

/// How each kind of look shows the states of its unit.
enum class ViewPalette { Building, Bridge, Worker, Prefab };

/// Nothing: the colour stays as it is.
std::optional<Color> ColorOf(ViewPalette palette, UnitViewColorChangeState state);
