/*
 * Draws people and animals from simple curves. Person and Animal first read their options from the
 * description, then return a bounding box with a closure that does the painting. Both take their
 * directions from Look and the movement of their legs from Stride, so that one phase drives the
 * whole body. Inside the closures the order of the calls decides what covers what: distant limbs
 * come first, near ones later. FigureShapes hands out both functions by name.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "artkit/kit/shapes.h"

// Draws people and animals as they walk. On roads they are seen from the front, walking to the lower left, and from
// behind, walking to the upper right; the game mirrors both for the other two directions. Figures that walk anywhere
// are drawn "towards" five directions: down, lower left, left, upper left and up; the game mirrors three of them.

namespace artkit {

namespace {

/// Draws a limb or a line with an outline round it.
void Limb(Canvas& canvas, const Path& path, Colour colour, double width) {
    // The wider line goes first, and the coloured one on top leaves 1.5 of it visible on either
    // side.
    canvas.Stroke(path, {Edge(colour), width + 3});
    canvas.Stroke(path, {colour, width});
}

// What Person has read about a person's appearance, handed to the helpers as one value. Hat is
// also the helmet's colour, and a helmet wins if both flags are set.
struct Looks {
    Colour Skin, Hair, Shirt, Trousers, Shoes, Hat, Apron;
    std::string HairStyle;  // short, long, bun, tail, curls, bald
    bool HasSkirt, HasHat, HasHelmet, HasApron, HasBeard, HasGlasses;
};

/// The direction in which a figure looks, on paper.
struct Look {
    // On paper y grows downwards, so an Ahead with negative y points away from the viewer. Both
    // vectors are multiplied by distances along and across the body, which makes their lengths
    // count as well as their directions.
    Point Ahead, Near;  // Near: to the side of the body that is closer to the viewer
    bool IsBehind = false, IsMirrored = false;
    // It is added to the x of eyes, cheeks, mouth and glasses. The eyes usually sit at -6.4 and
    // 2.2; with 2.1 for "down" they move to -4.3 and 4.3, the middle of the head.
    double Face = 0;  // how far the face is turned aside; 0 is the usual half turn

    static Look Read(Members& m) {
        const std::string towards = m.Text("towards", "");
        // Read before the first return, so that "behind" counts as a known member even when
        // "towards" decides the direction and the flag has no effect.
        const bool isBehind = m.Flag("behind", false);
        if (towards == "") return {isBehind ? Point{0.9, -0.45} : Point{-0.9, 0.45}, {0.9, 0.45}, isBehind};
        if (towards == "down left") return {{-0.9, 0.45}, {0.9, 0.45}};
        if (towards == "down") return {{0, 0.6}, {1.1, 0.1}, false, false, 2.1};
        if (towards == "left") return {{-1.1, 0}, {0.2, 0.55}, false, false, -3.6};
        // Described as if looking to the upper right; IsMirrored makes the closures flip x, which
        // turns the figure to the upper left.
        if (towards == "up left") return {{0.9, -0.45}, {0.9, 0.45}, true, true};
        // From behind there is no face to shift. The 1 merely has to be above 0, which tells
        // DrawHead to cover the cheek with hair.
        if (towards == "up") return {{0, -0.6}, {1.1, 0.1}, true, false, 1};
        throw std::runtime_error(
            fmt::format("nobody looks towards '{}', only down, down left, left, up left and up", towards));
    }
};

struct Stride {
    double Swing, Lift;  // how far a walking figure's foot is ahead, and how high it is
    // At phase 0 the foot passes under the body at full height (0, 1). At a quarter turn it is set
    // down in front (1, 0), then moves back along the ground to -1 during the next half turn, as
    // the negative cosine is cut off at 0.
    Stride(double phase) : Swing(std::sin(phase)), Lift(std::max(0.0, std::cos(phase))) {}
};

/// Draws the hair that falls behind the shoulders of a person who looks at the viewer.
void DrawHairBehind(Canvas& canvas, const Looks& looks, Point c) {
    const Paint paint(Light(looks.Hair, 0.15), Dark(looks.Hair, 0.15));
    if (looks.HairStyle == "long")
        canvas.Draw(Path::Box(c.X - 12, c.Y - 8, 27, 29, 11), paint, {Edge(looks.Hair), 2.4});
    if (looks.HairStyle == "tail")
        canvas.Draw(Path::Ellipse(c + Point{13, 5}, 5, 10.5, -0.35), paint, {Edge(looks.Hair), 2.4});
}

// Paints from back to front: bun, bare head, then either the hair of the back or the face with its
// fringe, and headwear last so that it lies over the hair. `c` is the centre of the head, and the
// other positions are relative to it.
void DrawHead(Canvas& canvas, const Looks& looks, Point c, const Look& look) {
    const bool isFromBehind = look.IsBehind;
    constexpr double R = 12.2;
    const Colour skin = looks.Skin, hair = looks.Hair, hairEdge = Edge(hair), line = Edge(skin);
    const Paint hairPaint(Light(hair, 0.3), Dark(hair, 0.1));
    const double turn = isFromBehind ? 1 : -1;  // the side to which the face looks
    // The bun sits away from the face: 5 to the right when the face looks left, 2 to the left when
    // the figure is seen from behind.
    if (looks.HairStyle == "bun") {
        canvas.Draw(Path::Circle(c + Point{isFromBehind ? -2.0 : 5.0, -14}, 6), hairPaint, {hairEdge, 2.4});
    }
    canvas.Draw(Path::Circle(c, R), Paint(Light(skin, 0.25), skin), {line, 2.6});
    if (isFromBehind) {
        // From behind one sees mostly hair, with an ear and a bit of cheek on the side of the face.
        if (looks.HairStyle != "bald") {
            Path back;
            // With 0 the hair ends at y -3 on the right and leaves skin showing below. With 5 that
            // end drops to 2 and the lower corner moves out from 9 to 11, which covers it.
            const double cheek = look.Face > 0 ? 5 : 0;  // no cheek is seen from straight behind
            back.Move(c + Point{-12.4, 3})
                .Curve(c + Point{-14, -18}, c + Point{13, -19}, c + Point{12, -3 + cheek})
                .Bend(c + Point{9 + cheek * 0.4, 9 + cheek * 0.4}, c + Point{-2 + cheek * 0.4, 11})
                .Bend(c + Point{-10, 11}, c + Point{-12.4, 3})
                .Close();
            canvas.Draw(back, hairPaint, {hairEdge, 2.4});
            Path gleam;
            canvas.Stroke(gleam.Move(c + Point{-7, -6}).Bend(c + Point{-3, -11}, c + Point{4, -10}),
                          {Light(hair, 0.6).Faded(0.6), 2.4});
        }
        if (looks.HairStyle == "tail")
            canvas.Draw(Path::Ellipse(c + Point{-4, 7}, 5, 11, 0.15), hairPaint, {hairEdge, 2.4});
        if (looks.HairStyle == "long")
            canvas.Draw(Path::Box(c.X - 12.5, c.Y - 4, 23, 22, 10), hairPaint, {hairEdge, 2.4});
    } else {
        const Colour ink = Colour::Parse("#4a3046");
        {
            // Clips eyes and cheeks to a circle just inside the outline, because a turned face
            // pushes them over it: looking left, a cheek is centred at -9 - 3.6 = -12.6, beyond
            // the head's radius of 12.2. The beard reaches 14 below the centre and is drawn after
            // this block.
            auto inside = canvas.Inside(Path::Circle(c, R - 1));
            for (double x : {-6.4 + look.Face, 2.2 + look.Face}) {
                canvas.Fill(Path::Ellipse(c + Point{x, 1}, 1.7, 2.5), ink);
                canvas.Fill(Path::Circle(c + Point{x - 0.5, 0}, 0.7), White);
            }
            for (double x : {-9.0 + look.Face, 5.6 + look.Face})
                canvas.Fill(Path::Ellipse(c + Point{x, 5}, 2.4, 1.5), Colour::Parse("#ff8f7e").Faded(0.55));
        }
        // The beard comes before the mouth, which would otherwise vanish beneath it; the mouth
        // then turns cream to stand out from the hair.
        if (looks.HasBeard) {
            Path beard;
            beard.Move(c + Point{-11.6, 1.5})
                .Bend(c + Point{-11, 13}, c + Point{-2, 14})
                .Bend(c + Point{8.5, 13}, c + Point{10.5, 1})
                .Bend(c + Point{5, 6}, c + Point{-2, 5})
                .Bend(c + Point{-8, 6}, c + Point{-11.6, 1.5})
                .Close();
            canvas.Draw(beard, hairPaint, {hairEdge, 2});
        }
        Path smile;
        canvas.Stroke(smile.Move(c + Point{-4.6 + look.Face, 5.8})
                          .Bend(c + Point{-2.2 + look.Face, 8.2}, c + Point{0.4 + look.Face, 5.8}),
                      {looks.HasBeard ? Cream : Colour::Parse("#a04a4a"), 1.6});
        if (looks.HasGlasses) {
            for (double x : {-6.6 + look.Face, 2.2 + look.Face})
                canvas.Draw(Path::Circle(c + Point{x, 1}, 3.9), White.Faded(0.25), {ink, 1.4});
            // The bridge spans the gap between the lenses: with a radius of 3.9 round -6.6 and
            // 2.2, their inner rims lie at -2.7 and -1.7.
            canvas.Stroke(Path({c + Point{-2.8 + look.Face, 1}, c + Point{-1.6 + look.Face, 1}}, false), {ink, 1.4});
        }
        if (looks.HairStyle != "bald") {
            Path fringe;
            fringe.Move(c + Point{-12.4, 0}).Curve(c + Point{-13.5, -17}, c + Point{12, -19}, c + Point{12.6, 1});
            fringe.Bend(c + Point{9.6, -1}, c + Point{8, -5.4})
                .Bend(c + Point{1, -3.4}, c + Point{-4, -7})
                .Bend(c + Point{-8, -3}, c + Point{-10.4, -3.4})
                .Close();
            canvas.Draw(fringe, hairPaint, {hairEdge, 2.2});
            if (looks.HairStyle == "curls") {
                // Outlined circles come first, then smaller plain ones over them, which hide the
                // outlines within the hair and leave those at the rim.
                for (Point p : Points{{-10, -6}, {-6, -11}, {1, -13}, {8, -9}, {11, -2}})
                    canvas.Draw(Path::Circle(c + p, 4.6), hairPaint, {hairEdge, 1.6});
                for (Point p : Points{{-7, -7}, {0, -9}, {6, -6}})
                    canvas.Fill(Path::Circle(c + p, 4.4), Light(hair, 0.15));
            }
        }
    }
    if (looks.HasHelmet) {
        const Colour hat = looks.Hat;
        Path shell;
        shell.Move(c + Point{-12.6, -4})
            .Curve(c + Point{-13, -22}, c + Point{13, -22}, c + Point{12.6, -4})
            .Bend(c + Point{0, -9}, c + Point{-12.6, -4})
            .Close();
        canvas.Draw(shell, Paint(Light(hat, 0.4), hat), {Edge(hat), 2.4});
        Path brim, ridge;
        canvas.Stroke(brim.Move(c + Point{-14.5, -3.4}).Bend(c + Point{0, -9.6}, c + Point{14.5, -3.4}),
                      {Edge(hat), 5});
        // The calls above built the curve in `brim` itself, so it can be stroked again: 2.4 of
        // light colour over 5 of edge colour.
        canvas.Stroke(brim, {Light(hat, 0.2), 2.4});
        canvas.Stroke(ridge.Move(c + Point{0, -17.6}).Line(c + Point{0, -8}), {Dark(hat, 0.16), 3});
    } else if (looks.HasHat) {
        const Colour hat = looks.Hat;
        // The brim lies beneath the crown, moved 1.5 to the side the figure faces; the ribbon then
        // covers the seam between them.
        canvas.Draw(Path::Ellipse(c + Point{turn * 1.5, -6.5}, 16.5, 5), Paint(Light(hat, 0.3), Dark(hat, 0.05)),
                    {Edge(hat), 2.4});
        Path crown;
        crown.Move(c + Point{-9.6, -7})
            .Curve(c + Point{-10, -21}, c + Point{10, -21}, c + Point{9.6, -7})
            .Bend(c + Point{0, -3}, c + Point{-9.6, -7})
            .Close();
        canvas.Draw(crown, Paint(Light(hat, 0.4), hat), {Edge(hat), 2.4});
        Path ribbon;
        canvas.Stroke(ribbon.Move(c + Point{-9, -8.6}).Bend(c + Point{0, -5}, c + Point{9, -8.6}),
                      {Dark(hat, 0.35), 2.6});
    }
}

/// Draws the tool that a person holds. Its handle points `along`.
void DrawTool(Canvas& canvas, const std::string& tool, Point hand, Point along) {
    const Colour wood = Colour::Parse("#a06a45"), steel = Colour::Parse("#c9d3e2"), ink = Colour::Parse("#4a4a68");
    // `side` is `along` turned by a right angle. at(x, y) thus counts x from the hand along the
    // handle and y across it, whatever way the tool points. `along` must have length 1, or the
    // tool would change its size.
    const Point side{-along.Y, along.X};
    auto at = [&](double x, double y) { return hand + along * x + side * y; };
    if (tool == "basket") {
        // A basket hangs 6 below the hand and ignores `along`; it returns before the code for
        // handles.
        const Point c = hand + Point{0, 6};
        Path handle, bowl;
        canvas.Stroke(handle.Move(c + Point{-7, -1}).Curve(c + Point{-6, -11}, c + Point{6, -11}, c + Point{7, -1}),
                      {Edge(wood), 3});
        canvas.Draw(
            bowl.Move(c + Point{-8, -2}).Line(c + Point{8, -2}).Line(c + Point{6, 7}).Line(c + Point{-6, 7}).Close(),
            Paint(Light(wood, 0.55), Light(wood, 0.2)), {Edge(wood), 2});
        for (double x : {-4.0, 0.0, 4.0})
            canvas.Draw(Path::Circle(c + Point{x, -3}, 2.7), Colour::Parse("#ef5f52"), {Colour::Parse("#9a3340"), 1.2});
        return;
    }
    // The handle is drawn from 4 behind the hand to this length, and the heads below are placed
    // relative to its end. A saw's handle is short because its blade adds another 20.
    const double length = tool == "hammer" || tool == "sickle" ? 13 : tool == "saw" ? 6 : 21;
    canvas.Stroke(Path({at(-4, 0), at(length, 0)}, false), {Edge(wood), 5});
    canvas.Stroke(Path({at(-4, 0), at(length, 0)}, false), {Light(wood, 0.15), 2.6});
    if (tool == "axe") {
        canvas.Draw(Path({at(length - 7, -1), at(length, -1), at(length + 3, -10), at(length - 9, -9)}), steel,
                    {ink, 2});
    } else if (tool == "pickaxe") {
        Path head;
        // Two bends between the same ends, one bulging further than the other, enclose a crescent.
        head.Move(at(length - 6, -12))
            .Bend(at(length + 5, 0), at(length - 6, 12))
            .Bend(at(length, 0), at(length - 6, -12));
        canvas.Draw(head.Close(), steel, {ink, 2});
    } else if (tool == "hammer") {
        canvas.Draw(Path({at(length - 5, -6), at(length + 2, -6), at(length + 2, 6), at(length - 5, 6)}), steel,
                    {ink, 2});
    } else if (tool == "sickle") {
        Path blade;
        blade.Move(at(length - 2, 0)).Curve(at(length + 14, 2), at(length + 12, -16), at(length - 2, -15));
        blade.Curve(at(length + 7, -12), at(length + 8, -1), at(length - 2, 0)).Close();
        canvas.Draw(blade, steel, {ink, 1.8});
    } else if (tool == "saw") {
        canvas.Draw(Path({at(length, -4), at(length + 20, -1), at(length + 20, 3), at(length, 4)}), steel, {ink, 1.8});
    } else if (tool == "shovel") {
        canvas.Draw(Path::Ellipse(at(length + 3, 0), 6, 5, std::atan2(along.Y, along.X)), steel, {ink, 2});
    } else if (tool == "rod") {
        canvas.Stroke(Path({at(length, 0), at(length + 16, 0)}, false), {Edge(wood), 2});
        // The line hangs straight down from the tip: it keeps the tip's x and ends at y 6 in the
        // figure's own coordinates, just below its feet, however high the hand is.
        canvas.Stroke(Path({at(length + 16, 0), {at(length + 16, 0).X, 6}}, false), {White.Faded(0.8), 1.2});
    } else {
        // The name of a tool is checked here, during painting, and not when Person reads it.
        throw std::runtime_error(fmt::format("nobody holds a '{}'", tool));
    }
}

// Reads the options into plain values first, since the closure copies what it uses and `m` is
// merely a reference to a reader that the caller owns.
Drawing Person(Members& m, Spot at) {
    Looks looks{};
    looks.Skin = m.Colour("skin", Colour::Parse("#ffd6ae"));
    looks.Hair = m.Colour("hair", Colour::Parse("#7a4a30"));
    looks.Shirt = m.Colour("shirt", Colour::Parse("#54b8e8"));
    looks.Trousers = m.Colour("trousers", Colour::Parse("#4f6fae"));
    looks.Shoes = m.Colour("shoes", Colour::Parse("#7a4b3a"));
    looks.HairStyle = m.Text("hairStyle", "short");
    looks.HasSkirt = m.Flag("skirt", false);
    // Has decides whether a hat is worn, and the call to Colour also marks the member as read,
    // which Done relies on. A helmet without a "hat" colour ends up in the colour of the hair.
    looks.HasHat = m.Has("hat"), looks.Hat = m.Colour("hat", looks.Hair);
    looks.HasHelmet = m.Flag("helmet", false);
    looks.HasApron = m.Has("apron"), looks.Apron = m.Colour("apron", Cream);
    looks.HasBeard = m.Flag("beard", false);
    looks.HasGlasses = m.Flag("glasses", false);
    // Eight steps make a full cycle: step 2 is a quarter turn, and step 8 looks like step 0 again.
    const double scale = m.Number("scale", 1), phase = m.Number("step", 0) * std::numbers::pi / 4;
    const Look look = Look::Read(m);
    const std::string tool = m.Text("tool", "");  // axe pickaxe sickle basket hammer saw shovel rod
    const bool isWorking = m.Flag("working", false), isWaving = m.Flag("waving", false);
    // Working and waving imply standing, so that the legs keep still while the near arm moves.
    const bool isBehind = look.IsBehind, isStanding = m.Flag("standing", false) || isWorking || isWaving;
    return {
        {at - Spot{0.3, 0.3, 0}, at + Spot{0.3, 0.3, 1.7 * scale}}, [=](Canvas& canvas) {
            const Point ground = OnPaper(at);
            canvas.Shadow(Path::Ellipse(ground + Point{5, 0}, 15 * scale, 6.4 * scale), 0.9);
            // From here on the origin is the point between the feet, with y 0 at the ground and
            // negative values above it. The shadow was drawn before this, so it multiplies by
            // `scale` itself and falls to the right even for a mirrored figure.
            auto placed = canvas.Placed(ground, look.IsMirrored ? -scale : scale, scale);
            const Point ahead = look.Ahead, near = look.Near;
            // As a factor of 0 it removes swing, lift and bobbing from the formulas below, without
            // separate cases for a standing figure.
            const double power = isStanding ? 0 : 1;
            const Stride nearLeg(phase), farLeg(phase + std::numbers::pi);
            // The body is highest, at -1.7, when the legs pass each other at phase 0, and back at
            // 0 when they are furthest apart at a quarter turn.
            const double bob = -1.7 * power * std::abs(std::cos(phase));
            const Colour leg = looks.HasSkirt ? looks.Skin : looks.Trousers;

            // `side` is 1 for the near leg and -1 for the far one, which `shade` darkens. The hip
            // moves with `bob` but the foot does not, otherwise the feet would leave the ground
            // with the body.
            auto drawLeg = [&](const Stride& s, double side, double shade) {
                const Point hip = near * (3.4 * side) + Point{0, -18 + bob};
                const Point foot =
                    near * (3.6 * side) + ahead * (7.2 * s.Swing * power) + Point{0, -2.4 - 3.6 * s.Lift * power};
                // The knee is the control point of the bend. Pushed 1.2 ahead of the middle, and
                // up to 3.4 for a lifted foot, it makes the leg bend forwards.
                const Point knee = Between(hip, foot, 0.5) + ahead * (1.2 + 2.2 * s.Lift * power);
                Path bone;
                Limb(canvas, bone.Move(hip).Bend(knee, foot), Dark(leg, shade), 5.8);
                canvas.Draw(Path::Ellipse(foot + ahead * 2 + Point{0, 0.8}, 5, 3.1, isBehind ? -0.3 : -0.35),
                            Dark(looks.Shoes, shade), {Edge(looks.Shoes), 1.9});
            };
            auto drawArm = [&](const Stride& s, double side, double shade) {
                const Point shoulder = near * (8.6 * side) + Point{0, -31 + bob};
                // The hand swings up to 7.4 ahead or back, and rises by up to 1.4 at both ends of
                // the swing, since the absolute value ignores the direction.
                Point hand = near * (10.8 * side) + ahead * (7.4 * s.Swing * power) +
                             Point{0, -18.5 + bob - std::abs(s.Swing) * 1.4 * power};
                Point elbow = Between(shoulder, hand, 0.5) + near * (1.8 * side) - ahead * 1.4;
                // Work, waving and tools belong to the near arm; the far arm keeps its plain swing
                // from above.
                if (side > 0 && (isWorking || isWaving || !tool.empty())) {
                    // A working person's hand swings round the shoulder: up slowly, down quickly. With a basket it goes
                    // down to the ground.
                    const Point front = isWaving                  ? Point{1, 0}
                                        : std::abs(ahead.X) > 0.3 ? Point{ahead.X > 0 ? 1.0 : -1.0, 0.1}
                                                                  : Point{0.45, ahead.Y > 0 ? 0.4 : -0.2};
                    // The share of the cycle that has passed. Over the first 0.6 the angle rises
                    // from -0.5 to 1.7, and over the remaining 0.4 it falls back to -0.5, so the
                    // cycle closes without a jump. Step 4 gives t = 0.5 and an angle of about
                    // 1.33.
                    const double t = phase / (2 * std::numbers::pi);
                    const double swing = t < 0.6 ? -0.5 + 2.2 * t / 0.6 : 1.7 - 2.2 * (t - 0.6) / 0.4;
                    // An angle in radians above `front`: 0 holds the arm straight out, and
                    // negative values point down. Waving swings twice per cycle between 0.65 and
                    // 1.35, a working basket moves between -0.8 and 0.1, and a tool that is merely
                    // carried stays at 0.1.
                    const double turn = isWaving                        ? 1 + 0.35 * std::sin(2 * phase)
                                        : isWorking && tool == "basket" ? -0.8 + 0.9 * std::abs(std::sin(phase / 2))
                                        : isWorking                     ? swing
                                                                        : 0.1;
                    const double reach = isWaving ? 18 : isWorking ? 15 : 11;
                    hand = shoulder + (front * std::cos(turn) - Point{0, 1} * std::sin(turn)) * reach;
                    elbow = Between(shoulder, hand, 0.5) + Point{0, 2};
                    if (!tool.empty()) {
                        // While working the tool is tilted 0.55 further up than the arm and so
                        // follows its stroke; when carried it keeps a fixed slant.
                        const double lean = isWorking ? turn + 0.55 : 1.15;
                        const Point along = front * std::cos(lean) - Point{0, 1} * std::sin(lean);
                        // `front` need not have length 1, as with {0.45, 0.4}, so the direction is
                        // normalised before DrawTool measures along it.
                        DrawTool(canvas, tool, hand, along * (1 / std::hypot(along.X, along.Y)));
                    }
                }
                Path bone, sleeve;
                Limb(canvas, bone.Move(shoulder).Bend(elbow, hand), Dark(looks.Skin, shade), 4.4);
                // The sleeve is laid over the bare arm and ends 15% of the way from elbow to hand,
                // which leaves the forearm uncovered.
                Limb(canvas, sleeve.Move(shoulder).Bend(Between(shoulder, elbow, 0.5), Between(elbow, hand, 0.15)),
                     Dark(looks.Shirt, shade), 5.6);
            };
            const Point head{isBehind ? 0.8 : -0.8, -45 + bob};
            // From the front, long hair must lie beneath arms and torso. From behind, DrawHead
            // paints it instead, and as that comes last the hair falls over the back.
            if (!isBehind) DrawHairBehind(canvas, looks, head);
            drawArm(nearLeg, -1, 0.14);  // an arm swings with the other side's leg
            drawLeg(farLeg, -1, 0.14);
            drawLeg(nearLeg, 1, 0);

            Path torso;
            // Shirt and skirt are a single shape in the shirt's colour: a skirt makes the hem
            // wider and lowers it from -15.5 to -11, while the legs take the colour of the skin.
            const double hem = looks.HasSkirt ? 12.5 : 8.8, low = looks.HasSkirt ? -11 : -15.5;
            torso.Move({-7, -35 + bob}).Bend({0, -38 + bob}, {7, -35 + bob}).Bend({9.6, -30 + bob}, {hem, low + bob});
            torso.Bend({0, low + 4.6 + bob}, {-hem, low + bob}).Bend({-9.6, -30 + bob}, {-7, -35 + bob}).Close();
            canvas.Draw(torso, Paint(Light(looks.Shirt, 0.28), Dark(looks.Shirt, 0.05)), {Edge(looks.Shirt), 2.6});
            if (looks.HasApron && !isBehind) {
                Path apron;
                apron.Move({-7.5, -29 + bob})
                    .Line({3, -28 + bob})
                    .Line({5, low + 2 + bob})
                    .Bend({-3, low + 4.5 + bob}, {-10, low + 0.5 + bob})
                    .Close();
                canvas.Draw(apron, Paint(Light(looks.Apron, 0.3), looks.Apron), {Edge(looks.Apron).Faded(0.8), 1.8});
            } else if (looks.HasApron) {
                // From behind an apron shows as no more than its band across the back.
                canvas.Stroke(Path({{-8.6, -24 + bob}, {8.6, -24 + bob}}, false), {looks.Apron, 2.6});
            }
            drawArm(farLeg, 1, 0);
            DrawHead(canvas, looks, head, look);
        }};
}

/// What tells four-legged animals apart. All lengths are for one as large as a dog; `Size` then scales them.
struct Breed {
    // Size multiplies the finished figure, Girth is the width of the line that forms the body, and
    // Leg is the distance from hip to foot. A cow's legs are thus 13 * 1.45, about 18.9, long on
    // paper.
    double Size, Girth, Leg;
    Colour Coat, Patch;
    // The turn also chooses the shape: above 2 the ears are upright triangles, below that hanging
    // ellipses. A bear's round ears ignore both values.
    double EarLength, EarTurn;  // the turn says whether ears hang or stand upright
    // Spots also darken the feet and let the tail hang down; wool gives head and legs the patch
    // colour.
    bool HasSpots, HasWool, HasHorns, HasCollar;
    bool IsBear = false;  // a bear has round ears on top, and hardly a tail
};

const std::map<std::string, Breed, std::less<>>& Breeds() {
    static const std::map<std::string, Breed, std::less<>> All = {
        {"dog", {1, 13, 13, Colour::Parse("#d9995a"), Cream, 6.4, 0.2, false, false, false, true}},
        {"cat", {0.78, 12, 12, Colour::Parse("#f0a04c"), Cream, 5.4, 2.6, false, false, false, false}},
        {"cow", {1.45, 17, 13, Colour::Parse("#fbf6ee"), Colour::Parse("#f7b8a8"), 4.6, 1.3, true, false, true, false}},
        {"goat", {1.1, 13, 15, Colour::Parse("#e8dcc8"), Colour::Parse("#8a6a54"), 5.4, 1.1, false, false, true, true}},
        {"bear",
         {1.5, 19, 12, Colour::Parse("#a8744c"), Colour::Parse("#e8c49a"), 3.4, 0.9, false, false, false, false, true}},
        {"fox", {0.86, 12, 11, Colour::Parse("#ee8246"), Cream, 5.6, 2.6, false, false, false, false}},
        {"sheep",
         {1.12, 18, 12, Colour::Parse("#f6f1e6"), Colour::Parse("#5f5468"), 5, 0.9, false, true, false, false}}};
    return All;
}

Drawing Animal(Members& m, Spot at) {
    const std::string name = m.Text("breed", "dog");
    auto found = Breeds().find(name);
    if (found == Breeds().end()) throw std::runtime_error(fmt::format("there is no animal '{}'", name));
    // Refers into the static table of Breeds, which outlives the closure, so that the closure can
    // capture it by reference.
    const Breed& breed = found->second;
    const Colour coat = m.Colour("colour", breed.Coat), patch = m.Colour("patch", breed.Patch);
    const double phase = m.Number("step", 0) * std::numbers::pi / 4;
    const Look look = Look::Read(m);
    const double scale = m.Number("scale", 1);
    const bool isBehind = look.IsBehind, isEating = m.Flag("eating", false);
    return {
        {at - Spot{0.3, 0.4, 0}, at + Spot{0.3, 0.4, 0.8 * breed.Size}}, [=, &breed](Canvas& canvas) {
            const Point ground = OnPaper(at);
            const double size = breed.Size * scale;
            canvas.Shadow(Path::Ellipse(ground + Point{4, 0}, 20 * size, 7 * size, isBehind ? -0.44 : 0.0), 0.9);
            auto placed = canvas.Placed(ground, look.IsMirrored ? -size : size, size);
            const Point ahead = look.Ahead, near = look.Near * 0.58;
            const double step = isEating ? 0 : 1, bob = -std::abs(std::cos(phase)) * step, high = breed.Leg + 1;
            // The body lies between these two points, 9 behind and 9 ahead of the middle, with the
            // chest 1 higher. Legs, tail and head are attached to them and so follow `bob`.
            const Point rump = ahead * -9 + Point{0, -high + bob}, chest = ahead * 9 + Point{0, -high - 1 + bob};
            const Colour ink = Colour::Parse("#4a3046"), limbs = breed.HasWool ? patch : coat;
            auto leg = [&](Point from, double side, double turn, double shade) {
                const Stride s(turn);
                const Point hip = from + near * (breed.Girth * 0.38 * side);
                // Subtracting `bob` cancels the one contained in `from`, so the feet keep their
                // height while the body moves up and down.
                const Point foot = Point{hip.X, hip.Y + breed.Leg - bob} + ahead * (4.4 * s.Swing * step) -
                                   Point{0, 2.4 * s.Lift * step};
                Limb(canvas, Path({hip, foot}, false), Dark(limbs, shade), 4.2);
                canvas.Fill(Path::Circle(foot + Point{0, 0.3}, 2.4), breed.HasSpots ? ink : patch);
            };
            auto tail = [&] {
                if (breed.HasWool || breed.IsBear) return;
                Path curl;
                const Point root = rump - ahead * (breed.Girth * 0.4) - Point{0, 3};
                // The tail wags 2 to either side, twice per stride cycle. Its end is 9 below the
                // root for a spotted animal, and 11 above it for the others.
                const double wag = 2 * std::sin(phase * 2), up = breed.HasSpots ? 9 : -11;
                Limb(canvas, curl.Move(root).Bend(root - ahead * 6 + Point{0, -3}, root - ahead * 5 + Point{wag, up}),
                     coat, 3.4);
            };
            auto head = [&] {
                // An eating animal bows its head to the grass, and chews.
                const Point c =
                    chest + ahead * 6 + (isEating ? ahead * 3 + Point{0, 1 + 1.2 * std::sin(phase)} : Point{0, -11});
                const Colour face = limbs;
                // Horns, round ears and upright ears are painted before the head, which covers
                // their lower ends; hanging ears follow after it and lie on top.
                for (double x : {-6.4, 6.4}) {
                    if (breed.HasHorns)
                        canvas.Draw(Path::Ellipse(c + Point{x * 0.62, -9}, 1.8, 4, x * 0.05), Colour::Parse("#e8d3a8"),
                                    {ink.Faded(0.8), 1.5});
                    if (breed.IsBear)
                        canvas.Draw(Path::Circle(c + Point{x * 0.95, -7}, 3.6), Dark(coat, 0.12), {Edge(coat), 1.8});
                    if (breed.EarTurn > 2)
                        canvas.Draw(Path({c + Point{x * 1.15, -3}, c + Point{x * 0.95, -13}, c + Point{x * 0.2, -7}}),
                                    coat, {Edge(coat), 1.8});
                }
                canvas.Draw(Path::Circle(c, 8.6), Paint(Light(face, 0.3), face), {Edge(face), 2.4});
                for (double x : {-7.2, 7.2}) {
                    if (breed.EarTurn > 2 || breed.IsBear) continue;
                    canvas.Draw(Path::Ellipse(c + Point{x, -1.5}, 3.2, breed.EarLength,
                                              (x < 0 ? 1 : -1) * (breed.EarTurn - 0.4)),
                                Dark(face, 0.25), {Edge(face), 1.8});
                }
                if (isBehind) return;
                // A woolly animal's face has the patch colour, dark by default, so its muzzle is
                // lightened and its eyes are white to remain visible.
                const bool isDark = breed.HasWool;
                canvas.Fill(Path::Ellipse(c + Point{-2 + look.Face, 3.6}, 5, 3.8), isDark ? Light(face, 0.25) : patch);
                canvas.Fill(Path::Ellipse(c + Point{-2.8 + look.Face, 1.8}, 2, 1.4), isDark ? Dark(face, 0.5) : ink);
                for (double x : {-5.4 + look.Face, 1.8 + look.Face})
                    canvas.Fill(Path::Circle(c + Point{x, -1.6}, 1.5), isDark ? White : ink);
                if (breed.HasCollar)
                    canvas.Stroke(Path({c + Point{-5, 8}, c + Point{5, 8}}, false), {Colour::Parse("#ef5f52"), 2.8});
            };
            auto body = [&] {
                const Path back({rump, chest}, false);
                if (breed.HasWool) {
                    Points curls;
                    for (double t : {0.0, 0.33, 0.66, 1.0}) {
                        for (double y : {-6.0, 1.0}) curls.push_back(Between(rump, chest, t) + Point{0, y});
                    }
                    // Eight circles overlap to form the fleece. Painting the larger ones in the
                    // edge colour first, and then the smaller ones together, leaves an outline of
                    // 1.8 round the whole and none between the curls.
                    for (Point p : curls) canvas.Fill(Path::Circle(p, 9), Edge(coat));
                    for (Point p : curls) canvas.Fill(Path::Circle(p, 7.2), Paint(Light(coat, 0.4), Dark(coat, 0.08)));
                    return;
                }
                // The body is one thick line from rump to chest, as wide as the animal's girth.
                Limb(canvas, back, coat, breed.Girth);
                if (breed.HasSpots) {
                    // The values are the share of the way from rump to chest, the shift in y and
                    // the radius of a spot.
                    for (auto [t, y, r] : {std::tuple{0.05, -2.0, 4.6}, {0.55, 2.5, 4.0}, {0.95, -3.0, 3.8}}) {
                        canvas.Fill(Path::Ellipse(Between(rump, chest, t) + Point{0, y}, r, r * 0.8, 0.3),
                                    Colour::Parse("#6b5563"));
                    }
                }
                // A highlight along the back, moved up by about a quarter of the girth, 3.4 for a
                // dog; it is fainter on a spotted coat, where it crosses the spots.
                canvas.Stroke(back.Shifted({0, -breed.Girth * 0.26}),
                              {Light(coat, 0.4).Faded(breed.HasSpots ? 0.3 : 0.8), 3.4});
            };
            // Legs on opposite corners share a phase: far rump with near chest, and far chest with
            // near rump. The far pair is painted first and shaded.
            leg(rump, -1, phase + std::numbers::pi, 0.15);
            leg(chest, -1, phase, 0.15);
            // Whichever end points away from the viewer must go beneath the body: the head when
            // seen from behind, otherwise the tail. The last line of the closure paints the other
            // end on top.
            isBehind ? head() : tail();
            if (!breed.HasWool) body();
            leg(rump, 1, phase, 0);
            leg(chest, 1, phase + std::numbers::pi, 0);
            if (breed.HasWool) body();  // drawn last, since a sheep's legs vanish in its fleece
            isBehind ? tail() : head();
        }};
}

}  // namespace

const Shapes& FigureShapes() {
    // Built on the first call and shared by reference afterwards; a new kind of figure needs a
    // function with the same parameters and an entry here.
    static const Shapes All = {{"person", Person}, {"animal", Animal}};
    return All;
}

}  // namespace artkit
