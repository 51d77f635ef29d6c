#pragma once
#include <string>
#include <vector>

#include "engine/core/geometry.h"

class Object;
class UnitBase;

/// A player's fingers and eyes: taps and drags on what the screen shows, and time that goes by. Points are pixels from
/// the lower left corner.
namespace Hands {

/// True when the object is shown and a finger can reach it.
bool Sees(const std::string& path);
/// False when the object is not seen within so many seconds.
bool Tap(const std::string& path, double patience = 0);
void TapAt(Vec2 point);
/// Drags a finger over the screen. One that first rests for `rest` seconds does not move the map.
void Drag(Vec2 from, Vec2 to, double seconds = 0.3, double rest = 0);
/// Drags an object of the interface to a point.
bool DragTo(const std::string& path, Vec2 to);
Vec2 Middle();

/// Moves the map with a finger until the point of the world is well in view. False at the map's edge.
bool BringIntoView(Vec2 worldPoint);
/// Looks for a building, and taps it.
bool TapUnit(UnitBase& unit);
/// Carries the building that is being placed. False when nothing of it is seen.
bool DragUnit(UnitBase& unit, Vec2 way);

/// Types a text in place of the last `erased` letters of the field that was tapped.
void Type(const std::string& text, int erased);

/// Plays on without doing anything.
void Wait(double seconds);
/// Puts the phone away, and comes back later.
void Leave(double seconds);

/// The windows over the main screen, the topmost last.
std::vector<std::string> OpenWindows();

}  // namespace Hands
