#pragma once

// Small flat signs on boards and flags: bread, a cross, a fish. They say what a house is for without any letters.

#include <string>

#include "artkit/kit/canvas.h"

namespace artkit {

using Symbol = void (*)(Canvas& canvas, Colour ink);

/// Throws std::runtime_error for an unknown name; the empty name is an empty board.
Symbol FindSymbol(const std::string& name);

/// Draws it with half its height as given, slanted by `slope` (down for each step right).
void DrawSymbol(Canvas& canvas, const std::string& name, Point middle, double radius, double slope, Colour ink);

}  // namespace artkit
