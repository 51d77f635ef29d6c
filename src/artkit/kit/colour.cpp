/*
 * Turns hex colour texts into channels from 0 to 1, and derives lighter and darker tones by mixing
 * linearly towards fixed colours.
 */
#include "artkit/kit/colour.h"

#include <charconv>
#include <stdexcept>
#include <string>

namespace artkit {

Colour Colour::Parse(std::string_view text) {
    double parts[4] = {0, 0, 0, 1};
    bool good = (text.size() == 7 || text.size() == 9) && text[0] == '#';
    // Two digits fill one part: "#ff8000" gives 1, 0.502 and 0, and alpha keeps its preset 1.
    for (std::size_t i = 1, part = 0; good && i < text.size(); i += 2, ++part) {
        unsigned value = 0;
        auto [end, error] = std::from_chars(text.data() + i, text.data() + i + 2, value, 16);
        // For "1g" from_chars succeeds but stops after one digit, so the end must be checked too.
        good = error == std::errc() && end == text.data() + i + 2;
        parts[part] = value / 255.0;
    }
    if (!good) throw std::runtime_error("'" + std::string(text) + "' is no colour (#rrggbb or #rrggbbaa)");
    return {parts[0], parts[1], parts[2], parts[3]};
}

Colour Mix(Colour a, Colour b, double t) {
    return {a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t};
}
Colour Light(Colour c, double t) {
    return Mix(c, {1, 0.965, 0.847, c.A}, t);
}
Colour Away(Colour c) {
    return {c.R * 0.89, c.G * 0.81, c.B * 0.835, c.A};
}
Colour Dark(Colour c, double t) {
    return Mix(c, {0.169, 0.165, 0.369, c.A}, t);
}

}  // namespace artkit
