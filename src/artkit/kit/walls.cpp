/*
 * Paints a bare wall in layers that must keep their order: the ground colour, a texture, the
 * darker foot and last the outline. Points are given in the wall's own cells and go through At, so
 * the same code serves the left and the right wall. Panel turns a rectangle of such cells into the
 * path that the layers fill.
 */
#include "artkit/kit/walls.h"

#include <fmt/format.h>

#include <algorithm>

#include "artkit/kit/chance.h"

namespace artkit {

Path Wall::Panel(double a0, double u0, double a1, double u1, double out) const {
    return Path({At(a0, u1, out), At(a1, u1, out), At(a1, u0, out), At(a0, u0, out)});
}

void DrawWall(Canvas& canvas, const Wall& wall, Colour colour, const std::string& texture) {
    const double w = wall.Width, h = wall.Height;
    const Colour edge = Edge(colour);
    canvas.Fill(wall.Panel(0, 0, w, h), wall.IsLeft ? Paint(Light(colour, 0.26), colour)
                                                    : Paint(Away(Light(colour, 0.1)), Dark(Away(colour), 0.07)));
    {
        // Lives to the end of this block and keeps the texture within the wall, so the loops below
        // may overshoot its ends. The outline comes after the block, so that it keeps its full
        // width.
        auto inside = canvas.Inside(wall.Panel(0, 0, w, h));
        const Colour seam = wall.Lit(Dark(colour, 0.2)).Faded(0.5), shine = wall.Lit(Light(colour, 0.6)).Faded(0.5);
        // The seed depends on size and side, not on the place: a left wall 4 wide and 2 high gives
        // 400 + 20 + 1 = 421 wherever it stands.
        Chance chance(std::uint64_t(w * 100 + h * 10 + wall.IsLeft));
        if (texture == "planks") {
            for (double u = 0.3; u < h; u += 0.3) {
                canvas.Stroke(Path({wall.At(0, u), wall.At(w, u)}, false), {seam, 2});
                canvas.Stroke(Path({wall.At(0, u - 0.05), wall.At(w, u - 0.05)}, false), {shine, 1.4});
            }
        } else if (texture == "boards") {
            for (double a = 0.32; a < w; a += 0.32)
                canvas.Stroke(Path({wall.At(a, 0), wall.At(a, h)}, false), {seam, 2});
        } else if (texture == "bricks" || texture == "stones") {
            // Draws only a few bricks here and there, which say "brick" better than a wall full of them.
            const double length = texture == "bricks" ? 0.34 : 0.5, height = texture == "bricks" ? 0.16 : 0.3;
            for (int row = 0; row * height < h; ++row) {
                // Odd rows start half a length to the left, at -0.17 for bricks, so that the
                // joints alternate.
                for (double a = row % 2 ? -length / 2 : 0; a < w; a += length) {
                    // A skipped brick takes one number and a drawn one two, so another draw here
                    // changes all bricks after it.
                    if (chance.Share() > 0.3) continue;
                    const Colour brick = chance.Share() < 0.6 ? Dark(colour, 0.14) : Light(colour, 0.3);
                    canvas.Fill(wall.Panel(a + 0.02, row * height + 0.02, a + length - 0.02, (row + 1) * height - 0.02),
                                wall.Lit(brick).Faded(0.75));
                }
            }
        } else if (texture == "timber") {
            const Colour wood = wall.Lit(Colour::Parse("#9a6443")), dark = Edge(wood).Faded(0.6);
            auto beam = [&](Point a, Point b) {
                canvas.Stroke(Path({a, b}, false), {dark, 6.5});
                canvas.Stroke(Path({a, b}, false), {wood, 4.2});
            };
            // Low walls get lower rails: 0.27 at height 1, and 0.47 from about 1.74 on.
            const double rail = std::min(h * 0.27, 0.47), brace = std::min(0.5, w * 0.2);
            for (double up : {0.04, rail, h}) beam(wall.At(0, up), wall.At(w, up));
            for (double a : {0.25, 0.5, 0.75}) beam(wall.At(w * a, 0), wall.At(w * a, rail));
            beam(wall.At(0, h - brace), wall.At(brace, h));
            beam(wall.At(w, h - brace), wall.At(w - brace, h));
            // The corner posts come last and cover the ends of rails and braces.
            for (double a : {0.03, w - 0.03}) beam(wall.At(a, 0), wall.At(a, h));
        } else if (!texture.empty()) {
            throw std::runtime_error(fmt::format("there is no wall texture '{}'", texture));
        }
        // Darkens the wall's foot: light does not reach the corner between wall and ground.
        const double low = std::min(0.6, h * 0.4);
        canvas.Fill(wall.Panel(0, 0, w, low), Paint(Dark(colour, 0.6).Faded(0), Dark(colour, 0.6).Faded(0.28)));
    }
    canvas.Stroke(wall.Panel(0, 0, w, h), {edge, 3.2});
}

}  // namespace artkit
