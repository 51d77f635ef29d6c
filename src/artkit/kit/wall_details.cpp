/*
 * Turns the list of a wall's details into functions that paint them. ReadDetails looks up each
 * entry's name and calls the matching reader, which takes its members once and returns a painter
 * holding copies of them. The painter gets its canvas and wall later, so it can work on walls of
 * any width. Most readers keep a Spread, which holds the size and the places along the wall and
 * calls the drawing code for each place. That code works in wall coordinates, along, up and out,
 * and leaves the slant to the wall.
 */
#include "artkit/kit/wall_details.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "artkit/kit/chance.h"
#include "artkit/kit/symbols.h"

namespace artkit {

// The arguments are what the kind of detail uses when its members say nothing. Each entry of
// Places is a share of the wall's width and a height.
Spread::Spread(Members& members, double width, double height, double up) {
    const auto size = members.Numbers("size", {width, height});
    Width = size[0], Height = size[1];
    const Json& whole = members.Object();
    std::array<double, 2> at{0.5, up};
    // A single number sets the share and keeps the default height, while a pair sets both.
    // Anything else throws, null included.
    if (auto found = whole.find("at"); found != whole.end()) {
        if (found->is_number()) {
            at[0] = found->get<double>();
        } else if (found->is_array() && found->size() == 2 && (*found)[0].is_number() && (*found)[1].is_number()) {
            at = found->get<std::array<double, 2>>();
        } else {
            throw std::runtime_error(
                fmt::format("'at' of {} needs a share of the wall or [share, height]", members.Name()));
        }
    }
    const int count = members.Whole("count", 0);
    const auto between = members.Numbers("between", {0, 1});
    // Read after `at`, so `up` wins over the height given there.
    at[1] = members.Number("up", at[1]);
    // Without a count there is one place, taken from `at`. With a count just the height of `at`
    // still matters, and its share is ignored.
    if (count == 0) Places.push_back(at);
    for (int i = 0; i < count; ++i) {
        // Each place is the middle of one of `count` equal slices, which keeps half a gap free at
        // both ends: 3 between 0 and 1 gives 1/6, 1/2 and 5/6.
        Places.push_back({between[0] + (between[1] - between[0]) * (i + 0.5) / count, at[1]});
    }
}

namespace {

Detail Awning(Members& m) {
    const Spread spread(m, 2, 0.5, 1.5);
    const Colour stripe = m.Colour("colour", Colour::Parse("#ef5f52")), other = m.Colour("other", Cream);
    const double out = m.Number("out", 0.62);
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            // Setting the lowest bit makes the number odd, so both outer stripes get the same
            // colour. A width of 2 gives 5.9, rounded to 6, and so 7 stripes.
            const int stripes = std::max(3, int(std::lround(spread.Width / 0.34)) | 1);
            const double high = up + spread.Height, edgeDrop = 0.17;
            // Draws the awning's shade on the wall.
            canvas.Fill(Path({wall.At(a, up), wall.At(a + spread.Width, up), wall.At(a + spread.Width, up - 0.4),
                              wall.At(a + 0.15, up - 0.4)}),
                        Paint(Shade.Faded(0.3), Shade.Faded(0)));
            for (int i = 0; i < stripes; ++i) {
                const Colour cloth = wall.Lit(i % 2 ? other : stripe);
                const double l = a + spread.Width * i / stripes, r = a + spread.Width * (i + 1) / stripes;
                canvas.Fill(Path({wall.At(l, high), wall.At(r, high), wall.At(r, up, out), wall.At(l, up, out)}),
                            Paint(Light(cloth, 0.3), cloth));
                // Draws a scallop, which hangs from the awning's edge.
                Path scallop;
                scallop.Move(wall.At(l, up, out)).Line(wall.At(r, up, out)).Line(wall.At(r, up - edgeDrop * 0.5, out));
                // The control points lie lower than the cloth gets: the curve's lowest point is
                // about 0.18 under the edge, not the 0.21 of the control points.
                scallop
                    .Curve(wall.At(r, up - edgeDrop * 1.25, out), wall.At(l, up - edgeDrop * 1.25, out),
                           wall.At(l, up - edgeDrop * 0.5, out))
                    .Close();
                canvas.Draw(scallop, Dark(cloth, 0.08), {Edge(wall.Lit(stripe)).Faded(0.8), 1.6});
            }
            const double l = a, r = a + spread.Width;
            const double end = wall.IsLeft ? r : l;  // the end of the awning that the viewer sees
            canvas.Draw(Path({wall.At(end, high), wall.At(end, up, out), wall.At(end, up)}),
                        Dark(stripe, wall.IsLeft ? 0.3 : 0.08), {Edge(stripe), 1.6});
            // Comes after the stripes, so that one line runs round the whole cloth.
            canvas.Stroke(Path({wall.At(l, high), wall.At(r, high), wall.At(r, up, out), wall.At(l, up, out)}),
                          {Edge(wall.Lit(stripe)), 2.4});
            canvas.Stroke(Path({wall.At(l, up, out), wall.At(r, up, out)}, false),
                          {White.Faded(wall.IsLeft ? 0.7 : 0.4), 1.8});
        });
    };
}

Detail Sign(Members& m) {
    const Spread spread(m, 1.6, 0.55, 2.1);
    const Colour board = m.Colour("colour", Colour::Parse("#3f7fae")), ink = m.Colour("ink", Cream);
    const std::string symbol = m.Text("symbol", "");
    const double scale = m.Number("scale", 1);
    // The result is not needed here. The call makes an unknown symbol throw while the sign is
    // being read, and not when it is painted.
    FindSymbol(symbol);
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            const double w = spread.Width, h = spread.Height, out = 0.1;
            const Colour face = wall.Lit(board);
            canvas.Draw(Path({wall.At(a, up + h), wall.At(a + w, up + h), wall.At(a + w, up + h, out),
                              wall.At(a, up + h, out)}),
                        Light(board, 0.5), {Edge(face), 2});
            canvas.Draw(wall.Panel(a, up, a + w, up + h, out), Paint(Light(face, 0.2), face), {Edge(face), 2.6});
            canvas.Stroke(wall.Panel(a + 0.07, up + 0.07, a + w - 0.07, up + h - 0.07, out),
                          {wall.Lit(ink).Faded(0.8), 1.8});
            const Point middle = wall.At(a + w / 2, up + h / 2, out);
            // The symbol on a sign is slanted like the wall.
            const Point along = wall.At(a + w / 2 + 1, up + h / 2, out) - middle;
            DrawSymbol(canvas, symbol, middle, h * 0.36 * CellUp * scale, along.Y / along.X, ink);
        });
    };
}

Detail Clock(Members& m) {
    const Spread spread(m, 0.9, 0.9, 1);
    const Colour rim = m.Colour("colour", Colour::Parse("#c98a3f"));
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            // The radius comes from the width alone, which keeps the dial round.
            const double r = spread.Width / 2;
            // Returns the point at `turn` radians clockwise from twelve, at a share `length` of
            // the radius. The rings, ticks and hands all use it, and a length of 0 is the middle.
            auto hand = [&](double turn, double length) {
                return wall.At(a + r + std::sin(turn) * r * length, up + r + std::cos(turn) * r * length);
            };
            auto ring = [&](double grow) {
                Points points;
                for (int i = 0; i < 32; ++i) points.push_back(hand(i * std::numbers::pi / 16, grow));
                return Path(points);
            };
            canvas.Draw(ring(1), wall.Lit(Light(rim, 0.5), rim), {Edge(rim), 2.4});
            canvas.Draw(ring(0.8), wall.Lit(White, Cream), {Edge(rim).Faded(0.7), 1.4});
            const Colour ink = Colour::Parse("#47365c");
            for (int i = 0; i < 12; ++i) {
                canvas.Stroke(Path({hand(i * std::numbers::pi / 6, 0.62), hand(i * std::numbers::pi / 6, 0.7)}, false),
                              {ink, i % 3 ? 1.2 : 2.2});
            }
            // The short, thick hand points 60 degrees left of twelve, to the mark of ten, and the
            // long one 30 degrees right, to that of one.
            canvas.Stroke(Path({hand(0, 0), hand(-1.05, 0.38)}, false), {ink, 3.2});
            canvas.Stroke(Path({hand(0, 0), hand(0.52, 0.56)}, false), {ink, 2.4});
        });
    };
}

/// A band along the whole wall: plinths, cornices, painted stripes.
Detail Band(Members& m) {
    const double up = m.Number("up", 0), height = m.Number("height", 0.25), out = m.Number("out", 0.08);
    const Colour colour = m.Colour("colour", Colour::Parse("#cdb99a"));
    return [=](Canvas& canvas, const Wall& wall) {
        // Lengthens the band by `out` at the end where the two visible walls meet: the right end
        // of a left wall, the left end of a right one. Bands with the same `out` then join round
        // the corner without a gap.
        const double l = wall.IsLeft ? 0 : -out, r = wall.IsLeft ? wall.Width + out : wall.Width;
        canvas.Draw(Path({wall.At(l, up + height), wall.At(r, up + height), wall.At(r, up + height, out),
                          wall.At(l, up + height, out)}),
                    Light(colour, 0.55), {Edge(colour), 1.4});
        canvas.Draw(wall.Panel(l, up, r, up + height, out), wall.Lit(Light(colour, 0.25), colour),
                    {Edge(wall.Lit(colour)), 2});
    };
}

Detail Columns(Members& m) {
    const Spread spread(m, 0.3, 1.8, 0);
    const Colour colour = m.Colour("colour", Cream);
    const double out = m.Number("out", 0.3);
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            const Colour stone = wall.Lit(colour), edge = Edge(stone).Faded(0.85);
            // Draws one upright piece from `z0` to `z1`, wider than the column by `grow` on both
            // sides. The shaft goes first, so that the foot and the head, each 0.16 high, cover
            // its ends.
            auto block = [&](double grow, double z0, double z1) {
                canvas.Draw(wall.Panel(a - grow, z0, a + spread.Width + grow, z1, out),
                            Paint(Light(stone, 0.5), Dark(stone, 0.22), Paint::Run::Right), {edge, 1.8});
            };
            block(0, up, up + spread.Height);
            block(0.07, up, up + 0.16);
            block(0.07, up + spread.Height - 0.16, up + spread.Height);
        });
    };
}

Detail Lantern(Members& m) {
    const Spread spread(m, 0.2, 0.3, 1.35);
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            // The lamp has a fixed size on paper, and 0.1 is half of the default width. Another
            // `size` does not make it larger.
            const Point p = wall.At(a + 0.1, up, 0.2);
            const Colour iron = Colour::Parse("#4d4668");
            canvas.Stroke(Path({wall.At(a + 0.1, up + 0.34), p + Point{0, -11}}, false), {iron, 2.6});
            canvas.Draw(Path::Box(p.X - 4, p.Y - 9, 8, 11, 2),
                        Paint(Colour::Parse("#fff6c4"), Colour::Parse("#ffcf5a")), {iron, 2});
        });
    };
}

Detail Ivy(Members& m) {
    const Spread spread(m, 0.8, 1.6, 0);
    const Colour leaf = m.Colour("colour", Colour::Parse("#5fae48"));
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            // The seed depends on the place alone, so the ivy looks the same each time it is
            // painted there, while plants at other places usually differ. Adding or moving a draw
            // from `chance` changes the leaves that follow.
            Chance chance(std::uint64_t(a * 991 + 3));
            std::vector<std::pair<Point, double>> leaves;
            for (int i = 0; i < int(spread.Width * spread.Height * 26); ++i) {
                // `u` is the height and `s` the offset from the middle. The plant narrows upwards:
                // leaves spread over the full width at the foot and over a quarter of it at the
                // top.
                const double u = chance.Share(), s = chance.Between(-0.5, 0.5) * (1 - u * 0.75);
                leaves.emplace_back(wall.At(a + spread.Width * (0.5 + s), up + spread.Height * u, 0.05),
                                    chance.Between(3.4, 5.4));
            }
            // All the dark discs come before the first leaf. The edge then shows round the plant
            // as a whole and in its gaps, and not across leaves that overlap.
            for (auto [p, r] : leaves) canvas.Fill(Path::Circle(p, r + 1.6), Edge(wall.Lit(leaf)));
            for (auto [p, r] : leaves)
                canvas.Fill(Path::Circle(p, r), wall.Lit(Mix(Light(leaf, 0.25), Dark(leaf, 0.12), chance.Share())));
        });
    };
}

Detail Balcony(Members& m) {
    const Spread spread(m, 1.4, 0.42, 2);
    const Colour colour = m.Colour("colour", Cream), flowers = m.Colour("flowers", colour);
    // Needed beside the colour, which falls back on that of the balcony and so cannot tell whether
    // flowers were asked for.
    const bool hasFlowers = m.Has("flowers");
    const double out = m.Number("out", 0.5);
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            const double l = a, r = a + spread.Width, high = up + spread.Height, side = wall.IsLeft ? r : l;
            const Colour floor = Dark(colour, 0.14), edge = Edge(wall.Lit(colour)).Faded(0.85);
            // Draws the shade below the balcony, its floor, and its front.
            canvas.Fill(
                Path({wall.At(l, up - 0.1), wall.At(r, up - 0.1), wall.At(r, up - 0.5), wall.At(l + 0.2, up - 0.5)}),
                Paint(Shade.Faded(0.32), Shade.Faded(0)));
            canvas.Draw(Path({wall.At(l, up), wall.At(r, up), wall.At(r, up, out), wall.At(l, up, out)}),
                        Light(floor, 0.4), {edge, 1.8});
            canvas.Draw(wall.Panel(l, up - 0.12, r, up, out), wall.Lit(floor), {edge, 1.8});
            canvas.Draw(Path({wall.At(side, up - 0.12), wall.At(side, up - 0.12, out), wall.At(side, up, out),
                              wall.At(side, up)}),
                        wall.IsLeft ? Away(floor) : floor, {edge, 1.8});
            auto rail = [&](Point from, Point to, double width) {
                canvas.Stroke(Path({from, to}, false), {edge, width + 2});
                canvas.Stroke(Path({from, to}, false), {wall.Lit(colour), width});
            };
            // A width of 1.4 gives 7 gaps and so 8 posts. The limit is a little over 1 because the
            // added steps may end just above it, which would lose the last post.
            for (double t = 0; t <= 1.001; t += 1 / std::max(2.0, std::round(spread.Width / 0.2)))
                rail(wall.At(l + spread.Width * t, up, out), wall.At(l + spread.Width * t, high, out), 1.6);
            rail(wall.At(side, high), wall.At(side, high, out), 2.6);
            rail(wall.At(l, high, out), wall.At(r, high, out), 3);
            if (!hasFlowers) return;
            // Starts 0.08 in and goes on in steps of 0.13, which makes 11 flowers on a width of
            // 1.4.
            for (double s = 0.08; s < spread.Width; s += 0.13) {
                canvas.Fill(Path::Circle(wall.At(l + s, high - 0.06, out), 4), wall.Lit(Colour::Parse("#5aa845")));
                canvas.Draw(Path::Circle(wall.At(l + s, high + 0.01, out), 2.9), wall.Lit(flowers),
                            {Edge(flowers).Faded(0.5), 1});
            }
        });
    };
}

/// A string of little flags.
Detail Garland(Members& m) {
    const Spread spread(m, 2, 0.3, 1.9);
    static constexpr const char* Cloths[] = {"#ef5f52", "#ffd54f", "#54b8e8", "#7cc850", "#ff9fb2"};
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            const int count = std::max(3, int(spread.Width / 0.24));
            auto at = [&](double t, double down) {
                // The string hangs as a parabola: the square term is 1 at both ends and 0 in the
                // middle, so it sags by the spread's height down to `up`. `down` is measured from
                // the string.
                return wall.At(a + spread.Width * t, up + spread.Height * (4 * (t - 0.5) * (t - 0.5)) - down, 0.14);
            };
            for (int i = 0; i < count; ++i) {
                // Each flag fills 0.76 of its share of the string, which leaves gaps between
                // neighbours. Its tip hangs 0.26 below the string.
                const double t0 = (i + 0.12) / count, t1 = (i + 0.88) / count;
                const Colour cloth = wall.Lit(Colour::Parse(Cloths[i % 5]));
                canvas.Draw(Path({at(t0, 0), at(t1, 0), at((t0 + t1) / 2, 0.26)}), cloth, {Edge(cloth), 1.2});
            }
            Points line;
            for (int i = 0; i <= 12; ++i) line.push_back(at(i / 12.0, 0));
            // Drawn last, so that the string covers the upper edges of the flags.
            canvas.Stroke(Path(line, false), {Colour::Parse("#6b4a44"), 1.6});
        });
    };
}

}  // namespace

// Keeps the order of the list. Null counts as no details, while anything else that is not a list
// throws.
std::vector<Detail> ReadDetails(const Json& list) {
    static const std::map<std::string, Detail (*)(Members&), std::less<>> Kinds = {
        {"window", Window}, {"door", Door},       {"awning", Awning},   {"sign", Sign},
        {"clock", Clock},   {"band", Band},       {"columns", Columns}, {"lantern", Lantern},
        {"ivy", Ivy},       {"balcony", Balcony}, {"garland", Garland}};
    std::vector<Detail> details;
    if (list.is_null()) return details;
    if (!list.is_array()) throw std::runtime_error("a wall's details are a list in brackets");
    for (const Json& entry : list) {
        Members members(entry, "a wall detail");
        auto kind = Kinds.find(members.Name());
        if (kind == Kinds.end()) throw std::runtime_error(fmt::format("no wall has a '{}'", members.Name()));
        // `members` lives for just this turn of the loop, so a reader must copy what its painter
        // needs and not keep a reference. Done follows because the reader has taken its members by
        // then.
        details.push_back(kind->second(members));
        members.Done();
    }
    return details;
}

}  // namespace artkit
