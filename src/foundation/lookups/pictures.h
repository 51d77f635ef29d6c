#pragma once
#include <string>

#include "content/containers/atlas_packing_tag.h"

class Image;
class Sprite;

/// Looks up pictures by their names. The first picture of a bundle opens the bundle, which may take a moment.
namespace PointerHelper {

/// Finds a picture by its name among those of one kind, such as icons; null when there is none.
const Sprite* LoadSprite(const std::string& name, AtlasPackingTag tag);
/// Finds a picture of any kind by its name; null when there is none.
const Sprite* LoadSprite(const std::string& name);
/// Shows a picture in an image, which stays empty when there is none.
void AssignmentSprite(Image& image, AtlasPackingTag tag, const std::string& name);

}  // namespace PointerHelper

/// Looks up the pictures of everything that has a sid, such as materials and buildings.
namespace IconHelper {

/// The name that all pictures of a thing share, by its sid (its number in the design data).
std::string GetSpriteName(int sid);
/// The small picture of the thing with this sid.
const Sprite* LoadIcon(int sid);
/// The large picture of the thing with this sid, or else the small one.
const Sprite* LoadSprite(int sid);

}  // namespace IconHelper
