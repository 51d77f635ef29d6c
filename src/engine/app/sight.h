#pragma once
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

class Object;

/// Tells scripts what a player sees of the scene and can touch. Inactive objects do not count.
namespace Sight {

/// Finds an object by its name or path, such as "ShopWindow/close"; any number of objects may lie between the parts of
/// a path. "card[2]" is the third object of that name. Null when no such object is shown.
Object* Find(std::string_view path);
/// The texts on an object and all objects below it, with blanks between them.
std::string TextOf(const Object& object);
/// Prints the names and texts of an object and all objects below it, indented.
void PrintTree(std::ostream& out, const Object& object, int depth = 0);

/// The middle of an object, in pixels from the lower left corner of the screen.
Vec2 PlaceOf(Object& object);
/// Tells why a finger on an object's middle does not reach the object, such as "is covered by Dialog/shade". Empty when
/// it does.
std::string ObstacleOf(Object& object);

/// All objects of the interface that a finger can tap now.
std::vector<Object*> Reachable();

/// A complaint for each text that sticks out of its label or is cut. Texts that players write, in labels with "isRich"
/// off, may be cut by "maxLines".
std::vector<std::string> OverflowingTexts();

}  // namespace Sight
