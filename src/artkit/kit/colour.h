#pragma once

// Colours as the kit mixes them: warm light, bluish shade, outlines in the solid's own hue.

#include <string_view>

namespace artkit {

struct Colour {
    double R = 0, G = 0, B = 0, A = 1;

    /// Reads "#rrggbb" or "#rrggbbaa"; throws std::runtime_error for anything else.
    static Colour Parse(std::string_view text);
    Colour Faded(double alpha) const { return {R, G, B, A * alpha}; }
};

Colour Mix(Colour a, Colour b, double t);
Colour Light(Colour c, double t);  // towards sunlight
Colour Dark(Colour c, double t);   // towards shade
Colour Away(Colour c);             // the colour on a face turned away from the light: darker and warmer
inline Colour Edge(Colour c) {
    return Dark(c, 0.45);
}  // the outline of something that has this colour

inline constexpr Colour White{1, 1, 1, 1};
inline constexpr Colour Cream{1, 0.98, 0.94, 1};
inline constexpr Colour Glass{0.66, 0.89, 0.96, 1};
inline constexpr Colour Shade{0.11, 0.20, 0.33, 1};  // the colour of shadows

}  // namespace artkit
