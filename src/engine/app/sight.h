#pragma once
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

class Object;

/// What a player sees of the scene and can touch, as drives need to know it. Inactive objects do not count.
namespace Sight {

/// By name or path, with any number of objects between its parts: "ShopWindow/close". "card[2]" is the third of that
/// name. Null when none is shown.
Object* Find(std::string_view path);
/// The texts on an object and below, with blanks between them.
std::string TextOf(const Object& object);
/// The names of the objects below, indented, with their texts.
void PrintTree(std::ostream& out, const Object& object, int depth = 0);

/// An object's middle, in pixels from the lower left corner.
Vec2 PlaceOf(Object& object);
/// Why a finger on its middle does not reach it, such as "is covered by Dialog/shade". Empty when it does.
std::string ObstacleOf(Object& object);

/// Everything of the interface that a finger can tap now.
std::vector<Object*> Reachable();

/// A sentence for each text that sticks out of its label or is cut. What players write, with "isRich" off, may be cut
/// by "maxLines".
std::vector<std::string> OverflowingTexts();

}  // namespace Sight
