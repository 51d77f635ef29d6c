#pragma once
#include "engine/core/geometry.h"
#include "engine/ui/graphic.h"

/// Converts places in the city into places on the interface over it, and fades colours.
namespace UiHelper {

inline Color SetAlpha(Color color, float alpha) {
    return color.WithAlpha(alpha);
}
inline void SetAlpha(Image& image, float alpha) {
    image.SetAlpha(alpha);
}

/// Where an element of the interface has to stand to be in the middle of the screen, or over a point of the city.
Vec2 GetCenterOfScreenUiInWorldCoordinates();
Vec2 WorldPositionToUiPosition(Vec2 worldPosition);

}  // namespace UiHelper
