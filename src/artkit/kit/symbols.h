#pragma once

// Small flat signs on boards and flags: bread, a cross, a fish. They say what a house is for without any letters.

#include <string>

#include "artkit/kit/canvas.h"

namespace artkit {

using Symbol = void (*)(Canvas& canvas, Colour ink);

/// Finds a symbol by name; an empty name leaves the sign or flag empty. Throws std::runtime_error for an unknown one.
Symbol FindSymbol(const std::string& name);

/// Draws a symbol round `middle`. `radius` is half its height, and `slope` how far it sinks for each step to the right.
void DrawSymbol(Canvas& canvas, const std::string& name, Point middle, double radius, double slope, Colour ink);

}  // namespace artkit
