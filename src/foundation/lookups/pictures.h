#pragma once
#include <string>

#include "content/containers/atlas_packing_tag.h"

class Image;
class Sprite;

/// The short way to pictures by their names. The first one of a bundle opens it, which may take a moment.
namespace PointerHelper {

/// Null when there is none.
const Sprite* LoadSprite(const std::string& name, AtlasPackingTag tag);
/// Of any kind.
const Sprite* LoadSprite(const std::string& name);
/// Shows the picture in an image, which stays empty when there is no such picture.
void AssignmentSprite(Image& image, AtlasPackingTag tag, const std::string& name);

}  // namespace PointerHelper

/// The pictures of whatever has a sid.
namespace IconHelper {

/// Under which all its pictures are found.
std::string GetSpriteName(int sid);
/// The small one.
const Sprite* LoadIcon(int sid);
/// The large one.
const Sprite* LoadSprite(int sid);

}  // namespace IconHelper
