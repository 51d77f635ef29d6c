#pragma once

// The paper on which the drawing kit draws: filled and outlined shapes, soft shadows under everything, and the finished
// picture.

#include <cairo.h>

#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "artkit/kit/colour.h"
#include "artkit/kit/geometry.h"
#include "artkit/picture.h"

namespace artkit {

/// Pixels on which the library cairo draws.
class Surface {
public:
    Surface(int width, int height);
    cairo_t* Context() const { return _context.get(); }
    Picture ToPicture() const;

private:
    std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> _surface;
    std::unique_ptr<cairo_t, void (*)(cairo_t*)> _context;
};

/// What fills a shape: one colour, or a run of colours from one end of the shape to the other.
struct Paint {
    enum class Run { Down, Right, Round, Glow } Direction = Run::Down;
    Colour From, To;

    Paint(Colour plain) : From(plain), To(plain) {}
    Paint(Colour from, Colour to, Run direction = Run::Down) : Direction(direction), From(from), To(to) {}
};

struct Pen {
    Colour Ink;
    double Width = 3.2;               // the usual width of the kit's outlines
    std::vector<double> Dashes = {};  // lengths of line and gap, in turn
    bool HasFlatEnds = false;
};

class Path {
public:
    Path() = default;
    Path(const Points& corners, bool closed = true);
    static Path Circle(Point centre, double radius) { return Ellipse(centre, radius, radius); }
    static Path Ellipse(Point centre, double radiusX, double radiusY, double turned = 0);
    static Path Box(double x, double y, double width, double height, double rounding = 0);
    static Path Smooth(const Points& through, bool closed);  // a curve through all points

    Path& Move(Point to);
    Path& Line(Point to);
    Path& Curve(Point control1, Point control2, Point to);
    Path& Bend(Point control, Point to);  // a curve with one control point
    Path& Close();
    Path& Add(const Path& other);
    Path Shifted(Point by) const;
    Path OnGround() const;  // for a path in cells: the same path as it lies on the ground
    void Trace(cairo_t* context) const;

private:
    struct Step {
        char Kind;
        Point A, B, C;
    };
    std::vector<Step> _steps;
};

class Canvas {
public:
    /// Makes a canvas for the paper from `from` to `to`, with `density` pixels to a unit of the game's world.
    Canvas(Point from, Point to, double density);

    void Fill(const Path& path, const Paint& paint);
    void Draw(const Path& path, const Paint& paint, const Pen& outline);  // fills the path, then outlines it
    void Stroke(const Path& path, const Pen& pen);

    /// Adds a soft shadow, which darkens the ground under everything drawn. Overlapping shadows do not add up.
    void Shadow(const Path& path, double strength = 1);
    /// Adds the shadow that a solid with these corners casts while the sun stands on the left.
    void CastShadow(const std::vector<Spot>& corners, double strength = 1);

    /// Declares all that was drawn so far to be ground: shadows then fall on it, not under it.
    void GroundIsDone();

    /// While this guard lives, only what lies inside of a path is drawn, or everything is moved, scaled and turned.
    class Guard {
    public:
        explicit Guard(cairo_t* context) : _context(context) { cairo_save(context); }
        ~Guard() {
            if (_context) cairo_restore(_context);
        }
        Guard(Guard&& other) noexcept : _context(std::exchange(other._context, nullptr)) {}

    private:
        cairo_t* _context;
    };
    [[nodiscard]] Guard Inside(const Path& path);
    /// Draws without a limit, then cuts everything out along the path in one go. Inside() would leave a thread of the
    /// lowest colour along the edge, which shows where tiles meet.
    void CutOut(const Path& path, const std::function<void()>& draw);
    [[nodiscard]] Guard Placed(Point origin, double scaleX = 1, double scaleY = 1, double turned = 0);
    [[nodiscard]] Guard Slanted(Point origin, double scaleX, double scaleY, double slope);  // y grows by slope with x

    /// Lays everything flat on the ground while the guard lives: coordinates and the widths of pens then count in
    /// cells.
    [[nodiscard]] Guard OnGround();

    /// Returns the finished picture, with the paper's point `pivot` as its pivot.
    Picture Finish(Point pivot) const;

private:
    void StrokePath(const Pen& pen);
    void Scale(const Surface& surface) const;

    Point _from;
    double _scale;
    int _width, _height;
    Surface _art, _shadows;
    std::optional<Surface> _ground;
};

}  // namespace artkit
