#include "engine/core/geometry.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>

bool Color::Parse(std::string_view text, Color& out) {
    if (text.empty() || text.front() != '#') return false;
    text.remove_prefix(1);
    const bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8) return false;
    float parts[4] = {1, 1, 1, 1};
    const std::size_t digits = isShort ? 1 : 2;
    for (std::size_t i = 0; i < text.size() / digits; ++i) {
        int value = 0;
        for (char c : text.substr(i * digits, digits)) {
            const int digit = c >= '0' && c <= '9'                 ? c - '0'
                              : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10
                                                                   : -1;
            if (digit < 0) return false;
            value = value * 16 + digit;
        }
        parts[i] = float(isShort ? value * 17 : value) / 255.0f;
    }
    out = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}

std::string Color::ToText() const {
    const std::uint32_t p = Packed();
    return fmt::format("#{:02x}{:02x}{:02x}{:02x}", p & 255, p >> 8 & 255, p >> 16 & 255, p >> 24);
}

Placement Placement::Of(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
    const float a = degrees * std::numbers::pi_v<float> / 180, c = std::cos(a), s = std::sin(a);
    return {{c * scale.x, s * scale.x}, {-s * scale.y, c * scale.y}, position};
}

Vec2 Placement::Inverse(Vec2 p) const {
    const float det = X.x * Y.y - X.y * Y.x;
    if (det == 0) return {0, 0};
    const Vec2 d = p - Origin;
    return {(d.x * Y.y - d.y * Y.x) / det, (X.x * d.y - X.y * d.x) / det};
}

Rect Placement::BoundsOf(const Rect& r) const {
    const Vec2 a = Apply(r.Min), b = Apply({r.Max.x, r.Min.y}), c = Apply(r.Max), d = Apply({r.Min.x, r.Max.y});
    return {{std::min({a.x, b.x, c.x, d.x}), std::min({a.y, b.y, c.y, d.y})},
            {std::max({a.x, b.x, c.x, d.x}), std::max({a.y, b.y, c.y, d.y})}};
}
