#pragma once
#include <array>
#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <string>
#include <string_view>

using Vec2 = glm::vec2;
using Int2 = glm::ivec2;

/// A colour with straight alpha, each part from 0 to 1.
struct Color {
    float R = 1, G = 1, B = 1, A = 1;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : R(r), G(g), B(b), A(a) {}
    /// Reads a colour written as "#rgb", "#rgba", "#rrggbb" or "#rrggbbaa"; false when the text is none of them.
    static bool Parse(std::string_view text, Color& out);
    std::string ToText() const;  // "#rrggbbaa"

    constexpr Color WithAlpha(float a) const { return {R, G, B, a}; }
    /// The colour as one number for vertices: eight bits for each part, with red in the lowest byte.
    constexpr std::uint32_t Packed() const {
        auto byte = [](float v) { return std::uint32_t(v <= 0 ? 0 : v >= 1 ? 255 : int(v * 255 + 0.5f)); };
        return byte(R) | byte(G) << 8 | byte(B) << 16 | byte(A) << 24;
    }
    friend constexpr Color operator*(Color a, Color b) { return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A}; }
    friend constexpr bool operator==(const Color&, const Color&) = default;
};
constexpr Color Mix(Color a, Color b, float t) {
    return {a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t};
}

/// An upright rectangle; y grows upwards, as everywhere in worlds and on canvases.
struct Rect {
    Vec2 Min{0, 0}, Max{0, 0};

    Vec2 Size() const { return Max - Min; }
    Vec2 Center() const { return (Min + Max) * 0.5f; }
    bool Contains(Vec2 p) const { return p.x >= Min.x && p.x <= Max.x && p.y >= Min.y && p.y <= Max.y; }
    bool Overlaps(const Rect& o) const {
        return Min.x < o.Max.x && o.Min.x < Max.x && Min.y < o.Max.y && o.Min.y < Max.y;
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

/// Where something stands relative to its parent, or in the world, with its rotation and scale. It is kept as the
/// images of the vectors (1, 0) and (0, 1), and the origin.
struct Placement {
    Vec2 X{1, 0}, Y{0, 1}, Origin{0, 0};

    static Placement Of(Vec2 position, float degrees, Vec2 scale);
    Vec2 Apply(Vec2 p) const { return X * p.x + Y * p.y + Origin; }
    Vec2 ApplyDirection(Vec2 d) const { return X * d.x + Y * d.y; }
    /// Turns a point of the parent's space into one of the object's own, the reverse of `Apply`; (0, 0) when the scale
    /// is 0.
    Vec2 Inverse(Vec2 p) const;
    /// Where a child placed at `inner` within this object lies in the space of this object's parent.
    Placement operator*(const Placement& inner) const {
        return {ApplyDirection(inner.X), ApplyDirection(inner.Y), Apply(inner.Origin)};
    }
    Rect BoundsOf(const Rect& r) const;
    friend bool operator==(const Placement&, const Placement&) = default;
};
