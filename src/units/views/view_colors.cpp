#include "units/views/view_colors.h"

#include <array>

namespace {

constexpr Color Html(std::uint32_t rgba) {
    const auto part = [&](int shift) { return float(rgba >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

constexpr Color White{1, 1, 1, 1}, Glass{1, 1, 1, 0.6f}, DimGlass{1, 1, 1, 135.0f / 255};
constexpr Color Grey{0.8f, 0.8f, 0.8f, 1}, CoolGrey = Html(0xa7a9acff);
constexpr Color Green = Html(0x66ff00c8), Rose = Html(0xffa7a7ff), Red = Html(0xea1818c8), RoseGlass = Html(0xffa7a787);

// The colours that tint units: a row for each palette, a column for each state of a unit.
constexpr std::array<std::array<std::optional<Color>, 6>, 4> Colors{{
    {White, Glass, Grey, Green, Rose, RoseGlass},
    {White, Glass, White, Green, Rose, RoseGlass},
    {White, DimGlass, CoolGrey, Green, Red, std::nullopt},
    {White, DimGlass, CoolGrey, Green, Red, RoseGlass},
}};

}  // namespace

std::optional<Color> ColorOf(ViewPalette palette, UnitViewColorChangeState state) {
    return Colors[std::size_t(palette)].at(std::size_t(state));
}
