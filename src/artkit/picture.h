#pragma once

// A drawn picture in memory, and what the atlas needs to do with it before it is packed.

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

namespace artkit {

struct Pixel {
    std::uint8_t R = 0, G = 0, B = 0, A = 0;  // straight alpha: colours are not multiplied by it
    bool operator==(const Pixel&) const = default;
};

struct Picture {
    int Width = 0, Height = 0;
    std::vector<Pixel> Pixels;

    /// The point of the picture at the sprite's position, in pixels from the upper left corner. It may lie outside.
    double PivotX = 0, PivotY = 0;
    std::optional<std::array<int, 2>> Footprint;  // the cells that the thing covers along x and y

    Picture() = default;
    Picture(int width, int height) : Width(width), Height(height), Pixels(std::size_t(width) * std::size_t(height)) {}
    Pixel& At(int x, int y) { return Pixels[std::size_t(y) * std::size_t(Width) + std::size_t(x)]; }
    const Pixel& At(int x, int y) const { return Pixels[std::size_t(y) * std::size_t(Width) + std::size_t(x)]; }
};

/// Cuts empty rows and columns off a picture; a wholly empty one keeps a single pixel.
Picture Trimmed(const Picture& picture);

/// Returns a polygon of at most 24 points round what can be tapped of a picture, without soft shadows and glows.
std::vector<std::array<int, 2>> TapOutline(const Picture& picture);

/// Copies a picture into a page. Transparent pixels round the drawing take the colour of the nearest drawn one, up to
/// `bleed` pixels out, so that neither filtering nor smaller copies of the page draw dark rims. Round a tile, its edge
/// pixels are repeated with their alpha.
void PlaceOnPage(const Picture& picture, Picture& page, int x, int y, int bleed, bool tile);

}  // namespace artkit
