#pragma once

/// How letters are stored on their pages, as distance fields: alpha is `Border` at the letter's border and `PerTexel`
/// less with each texel away from it. From such a field a letter is drawn in any size and with an outline of up to
/// `Reach` texels.
///
/// The common shader turns that alpha into an opacity, with `pixel` as the size of a screen's pixel in texels of the
/// page:
///
///     alpha = textureLod(pages, vec3(uv, page), 0.0).a;      // smaller levels would round the letter off
///     opacity = clamp((alpha - Border + Width) / (PerTexel * pixel) + 0.5, 0.0, 1.0);
///
/// Outlines are letters of their own that are drawn before all fills, so one colour for each vertex is enough.
namespace LetterField {
constexpr float Border = 200 / 255.0f, PerTexel = 10 / 255.0f, Reach = 19.5f;
constexpr float Em = 64;  // texels for the font's size
}  // namespace LetterField
