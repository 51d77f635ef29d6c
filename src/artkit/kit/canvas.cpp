/*
 * Turns shapes given in paper coordinates into a finished picture through cairo. A Path merely
 * records steps; they reach cairo when a Canvas traces them, so the transformation and clip in
 * force at that moment decide where they land. A Canvas keeps up to three layers of one size: the
 * art, the shadows, and the ground split off from the art by GroundIsDone(). The guards save and
 * restore the state of the art's cairo context, so they must end in the reverse order of their
 * making. Finish() blurs the shadows and lays art over shadow over ground, leaving the layers as
 * they were.
 */
#include "artkit/kit/canvas.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>

namespace artkit {

// ---- surfaces

Surface::Surface(int width, int height)
    : _surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy),
      _context(cairo_create(_surface.get()), cairo_destroy) {
    // cairo reports failure by a status, not by a null pointer, and drawing on a failed surface
    // silently does nothing. The check turns that into an exception.
    if (cairo_surface_status(_surface.get()) != CAIRO_STATUS_SUCCESS) {
        throw std::runtime_error(cairo_status_to_string(cairo_surface_status(_surface.get())));
    }
    cairo_set_line_join(_context.get(), CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(_context.get(), CAIRO_LINE_CAP_ROUND);
}

Picture Surface::ToPicture() const {
    // cairo may hold back drawing, so it must be flushed before the bytes are read directly.
    cairo_surface_flush(_surface.get());
    Picture picture(cairo_image_surface_get_width(_surface.get()), cairo_image_surface_get_height(_surface.get()));
    const unsigned char* data = cairo_image_surface_get_data(_surface.get());
    // The stride counts bytes and may exceed four times the width, so rows are found by it and not
    // by the picture's width.
    const int stride = cairo_image_surface_get_stride(_surface.get());
    for (int y = 0; y < picture.Height; ++y) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(data + std::ptrdiff_t(y) * stride);
        for (int x = 0; x < picture.Width; ++x) {
            std::uint32_t value = row[x], alpha = value >> 24;  // premultiplied, in the machine's byte order
            if (alpha == 0) continue;
            // Undoes the premultiplication, rounding to the nearest: a stored 64 with alpha 128
            // gives (64 * 255 + 64) / 128 = 128. Alpha 0 must have been skipped before, as it is
            // the divisor.
            auto part = [&](int shift) {
                return std::uint8_t(std::min<std::uint32_t>(255, ((value >> shift & 255) * 255 + alpha / 2) / alpha));
            };
            picture.At(x, y) = {part(16), part(8), part(0), std::uint8_t(alpha)};
        }
    }
    return picture;
}

// ---- paths

Path::Path(const Points& corners, bool closed) {
    for (Point p : corners) _steps.empty() ? Move(p) : Line(p);
    if (closed) Close();
}

Path Path::Ellipse(Point c, double rx, double ry, double turned) {
    constexpr double K = 0.5522847498;  // where control points must lie for four curves to make a circle
    const double cosine = std::cos(turned), sine = std::sin(turned);
    // Maps a point of the unit circle to the paper: it is stretched by the radii, turned by
    // `turned` radians, then moved to the centre. With rx = 10 and no turn, at(1, 0) lies 10 to
    // the right of the centre.
    auto at = [&](double x, double y) {
        return Point{c.X + x * rx * cosine - y * ry * sine, c.Y + x * rx * sine + y * ry * cosine};
    };
    Path path;
    path.Move(at(1, 0)).Curve(at(1, K), at(K, 1), at(0, 1)).Curve(at(-K, 1), at(-1, K), at(-1, 0));
    return path.Curve(at(-1, -K), at(-K, -1), at(0, -1)).Curve(at(K, -1), at(1, -K), at(1, 0)).Close();
}

Path Path::Box(double x, double y, double w, double h, double r) {
    if (r <= 0) return Path({{x, y}, {x + w, y}, {x + w, y + h}, {x, y + h}});
    // Two roundings must fit on each side, so a box of 10 by 4 with a rounding of 3 gets 2, and
    // its upright lines shrink to nothing.
    r = std::min({r, w / 2, h / 2});
    Path path;
    path.Move({x + r, y}).Line({x + w - r, y}).Bend({x + w, y}, {x + w, y + r}).Line({x + w, y + h - r});
    path.Bend({x + w, y + h}, {x + w - r, y + h}).Line({x + r, y + h}).Bend({x, y + h}, {x, y + h - r});
    return path.Line({x, y + r}).Bend({x, y}, {x + r, y}).Close();
}

// Needs at least one point, as p[0] is read. Each curve leaves a point in the direction from its
// neighbour before to its neighbour after, so curves meet without a kink. For x values 0, 6, 12,
// 18, the curve from 6 to 12 gets controls at 6 + 12 / 6 = 8 and 12 - 12 / 6 = 10.
Path Path::Smooth(const Points& p, bool closed) {
    const std::size_t n = p.size();
    auto at = [&](std::size_t i, int offset) {
        // Neighbours wrap around in a closed path; at the ends of an open one, the end point
        // stands in for the one that does not exist. The sums are signed because an offset of -1
        // at index 0 would wrap to a huge unsigned number.
        auto j = std::ptrdiff_t(i) + offset, count = std::ptrdiff_t(n);
        return p[std::size_t(closed ? (j + count) % count : std::clamp<std::ptrdiff_t>(j, 0, count - 1))];
    };
    Path path;
    path.Move(p[0]);
    // An open path gets n - 1 curves, a closed one n, the last of which leads back to the first
    // point.
    for (std::size_t i = 0; i + (closed ? 0 : 1) < n; ++i) {
        Point a = at(i, 0), b = at(i, 1);
        path.Curve(a + (b - at(i, -1)) * (1 / 6.0), b - (at(i, 2) - a) * (1 / 6.0), b);
    }
    return closed ? path.Close() : path;
}

Path& Path::Move(Point to) {
    return _steps.push_back({'M', to, {}, {}}), *this;
}
Path& Path::Line(Point to) {
    return _steps.push_back({'L', to, {}, {}}), *this;
}
Path& Path::Curve(Point a, Point b, Point to) {
    return _steps.push_back({'C', a, b, to}), *this;
}
Path& Path::Close() {
    return _steps.push_back({'Z', {}, {}, {}}), *this;
}
// Rewrites a curve with one control point as the same curve with two, each two thirds of the way
// from an end to that control. It starts where the last step ended, so it must follow a Move,
// Line, Curve or Bend: Close records no end point.
Path& Path::Bend(Point control, Point to) {
    const Step& last = _steps.back();
    Point from = last.Kind == 'C' ? last.C : last.A;
    return Curve(Between(from, control, 2 / 3.0), Between(to, control, 2 / 3.0), to);
}
Path& Path::Add(const Path& other) {
    _steps.insert(_steps.end(), other._steps.begin(), other._steps.end());
    return *this;
}
Path Path::Shifted(Point by) const {
    Path path = *this;
    // Points that a step's kind does not use are moved too, which changes nothing, as Trace()
    // ignores them.
    for (Step& s : path._steps) s.A = s.A + by, s.B = s.B + by, s.C = s.C + by;
    return path;
}

// Converts the points themselves, so a pen keeps its width in paper units, unlike under
// Canvas::OnGround(), which transforms the pen as well.
Path Path::OnGround() const {
    Path path = *this;
    for (Step& s : path._steps) {
        for (Point* p : {&s.A, &s.B, &s.C}) *p = OnPaper(p->X, p->Y);
    }
    return path;
}

void Path::Trace(cairo_t* context) const {
    // Without this, the steps would be added to whatever path the context still holds, such as one
    // kept by FillPath().
    cairo_new_path(context);
    for (const Step& s : _steps) {
        switch (s.Kind) {
            case 'M':
                cairo_move_to(context, s.A.X, s.A.Y);
                break;
            case 'L':
                cairo_line_to(context, s.A.X, s.A.Y);
                break;
            case 'C':
                cairo_curve_to(context, s.A.X, s.A.Y, s.B.X, s.B.Y, s.C.X, s.C.Y);
                break;
            default:
                cairo_close_path(context);
        }
    }
}

// ---- the canvas

namespace {

void SetSource(cairo_t* context, const Colour& c) {
    cairo_set_source_rgba(context, c.R, c.G, c.B, c.A);
}

/// Fills cairo's current path, and keeps the path for its outline.
void FillPath(cairo_t* context, const Paint& paint) {
    const Colour &a = paint.From, &b = paint.To;
    if (a.R == b.R && a.G == b.G && a.B == b.B && a.A == b.A) {
        SetSource(context, a);
        cairo_fill_preserve(context);
        return;
    }
    double left = 0, top = 0, right = 0, bottom = 0;
    // The extents come in the coordinates now in force, so the run of colours spans the shape
    // itself and follows it under a guard.
    cairo_path_extents(context, &left, &top, &right, &bottom);
    cairo_pattern_t* run = nullptr;
    switch (paint.Direction) {
        case Paint::Run::Down:
            run = cairo_pattern_create_linear(0, top, 0, bottom);
            break;
        case Paint::Run::Right:
            run = cairo_pattern_create_linear(left, 0, right, 0);
            break;
        case Paint::Run::Round: {
            // Round shapes are brightest a little up and left of their middle, where the sun would be mirrored.
            double x = (left + right) / 2, y = (top + bottom) / 2, r = std::max(right - left, bottom - top) / 2;
            // The radius is half the longer side. Parts beyond the outer circle, such as the
            // corners of a square at about 1.41 r, simply take the last colour.
            run = cairo_pattern_create_radial(x - r * 0.3, y - r * 0.35, r * 0.05, x, y, r * 1.05);
            break;
        }
        case Paint::Run::Glow: {
            // A glow fades evenly from the shape's middle to its edge, also when the shape is not round.
            run = cairo_pattern_create_radial(0, 0, 0, 0, 0, 1);
            // The matrix leads from the shape to the unit circle on which the pattern is defined.
            // For a shape from 10 to 30, x is 0.1 and the offset -2, so 10 becomes -1 and 30
            // becomes 1.
            const double x = 2 / (right - left), y = 2 / (bottom - top);
            cairo_matrix_t matrix{x, 0, 0, y, -x * (left + right) / 2, -y * (top + bottom) / 2};
            cairo_pattern_set_matrix(run, &matrix);
            const Colour c = Mix(a, b, 0.68);  // fades as light does: quickly at first, and without an edge
            cairo_pattern_add_color_stop_rgba(run, 0.5, c.R, c.G, c.B, c.A);
            break;
        }
    }
    cairo_pattern_add_color_stop_rgba(run, 0, a.R, a.G, a.B, a.A);
    cairo_pattern_add_color_stop_rgba(run, 1, b.R, b.G, b.B, b.A);
    cairo_set_source(context, run);
    cairo_fill_preserve(context);
    // The context holds its own reference to the pattern, so this releases only ours.
    cairo_pattern_destroy(run);
}

/// How much of the ground a full shadow hides. A whole number of 255ths: halfway between two of them, rounding would
/// draw stripes.
constexpr float ShadowDepth = 77.0f / 255;

/// Blurs one line of `count` values that lie `step` apart: three passes of averaging, nearly a Gaussian blur.
void BlurLine(float* values, int count, int step, int radius, std::vector<float>& buffer) {
    buffer.resize(std::size_t(count));
    for (int pass = 0; pass < 3; ++pass) {
        // The sum slides along the line: it starts with the values before index `radius`, then
        // gains one ahead and loses one behind. Values outside the line count as 0, since the
        // divisor stays the same. With radius 1, one pass turns 0 0 3 0 0 into 0 1 1 1 0.
        float sum = 0;
        for (int i = 0; i < std::min(radius, count); ++i) sum += values[i * step];
        for (int i = 0; i < count; ++i) {
            if (i + radius < count) sum += values[(i + radius) * step];
            if (i - radius - 1 >= 0) sum -= values[(i - radius - 1) * step];
            buffer[std::size_t(i)] = sum / float(2 * radius + 1);
        }
        // Results wait in the buffer until the pass is over, because the sum must still subtract
        // the old values behind it.
        for (int i = 0; i < count; ++i) values[i * step] = buffer[std::size_t(i)];
    }
}

}  // namespace

// The members are initialised in the order of their declaration, and the sizes need _scale, the
// surfaces the sizes. Broken pixels are rounded up, so 50.5 becomes 51, and an empty area still
// gets one pixel.
Canvas::Canvas(Point from, Point to, double density)
    : _from(from),
      _scale(density / PaperPerUnit),
      _width(std::max(1, int(std::ceil((to.X - from.X) * _scale)))),
      _height(std::max(1, int(std::ceil((to.Y - from.Y) * _scale)))),
      _art(_width, _height),
      _shadows(_width, _height) {
    Scale(_art);
    Scale(_shadows);
    cairo_set_operator(_shadows.Context(), CAIRO_OPERATOR_LIGHTEN);
}

// cairo applies the later call to points first, so a point p lands on pixel (p - _from) * _scale.
// Finish() computes the pivot by the same formula, and both must change together.
void Canvas::Scale(const Surface& surface) const {
    cairo_scale(surface.Context(), _scale, _scale);
    cairo_translate(surface.Context(), -_from.X, -_from.Y);
}

// Call this once, and while no guard lives: a second call would replace the ground kept by the
// first, and the new art surface starts without any clip or placement.
void Canvas::GroundIsDone() {
    _ground = std::move(_art);
    _art = Surface(_width, _height);
    Scale(_art);
}

void Canvas::Fill(const Path& path, const Paint& paint) {
    path.Trace(_art.Context());
    FillPath(_art.Context(), paint);
}

void Canvas::Draw(const Path& path, const Paint& paint, const Pen& outline) {
    // Fill() leaves the path in the context, and StrokePath() outlines that one without tracing it
    // again.
    Fill(path, paint);
    StrokePath(outline);
}

void Canvas::Stroke(const Path& path, const Pen& pen) {
    path.Trace(_art.Context());
    StrokePath(pen);
}

void Canvas::StrokePath(const Pen& pen) {
    cairo_t* context = _art.Context();
    SetSource(context, pen.Ink);
    cairo_set_line_width(context, pen.Width);
    // A count of 0 switches dashes off. Dashes and line ends are set for each stroke, so that
    // nothing of the previous pen remains.
    cairo_set_dash(context, pen.Dashes.data(), int(pen.Dashes.size()), 0);
    cairo_set_line_cap(context, pen.HasFlatEnds ? CAIRO_LINE_CAP_BUTT : CAIRO_LINE_CAP_ROUND);
    cairo_stroke(context);
}

// Guards act on the art's context alone, so a shadow's path must be given in paper coordinates
// even while one lives.
void Canvas::Shadow(const Path& path, double strength) {
    // The red channel carries a shadow's strength. Shadows are opaque grey, and where two overlap, the lighter grey
    // wins, so that they do not add up.
    path.Trace(_shadows.Context());
    cairo_set_source_rgb(_shadows.Context(), strength, strength, strength);
    cairo_fill(_shadows.Context());
}

void Canvas::CastShadow(const std::vector<Spot>& corners, double strength) {
    Points ground;
    // A corner's shadow slides along the ground with its height: (2, 3) at height 1 falls on
    // (2.62, 2.84), while a corner at height 0 stays put. The hull then joins them, which fills
    // any hollow in the outline.
    for (const Spot& s : corners) ground.push_back(OnPaper(s.X + s.Z * 0.62, s.Y - s.Z * 0.16));
    Shadow(Path(Hull(ground)), strength);
}

Canvas::Guard Canvas::Inside(const Path& path) {
    Guard guard(_art.Context());
    path.Trace(_art.Context());
    cairo_clip(_art.Context());
    return guard;
}

void Canvas::CutOut(const Path& path, const std::function<void()>& draw) {
    cairo_t* context = _art.Context();
    Guard guard(context);
    cairo_push_group(context);
    // Everything drawn here goes to a temporary group, which then becomes the source of a single
    // fill. The path is traced only afterwards, since drawing replaces the context's current path.
    draw();
    cairo_pop_group_to_source(context);
    path.Trace(context);
    cairo_fill(context);
}

Canvas::Guard Canvas::Placed(Point origin, double scaleX, double scaleY, double turned) {
    Guard guard(_art.Context());
    // Points are scaled first, then turned, then moved, the reverse of the calls. With origin (10,
    // 5), scaleX 2 and a quarter turn, (1, 0) goes to (2, 0), (0, 2) and at last (10, 7).
    cairo_translate(_art.Context(), origin.X, origin.Y);
    cairo_rotate(_art.Context(), turned);
    cairo_scale(_art.Context(), scaleX, scaleY);
    return guard;
}

Canvas::Guard Canvas::Slanted(Point origin, double scaleX, double scaleY, double slope) {
    Guard guard(_art.Context());
    // The slope is multiplied by scaleX so that it holds on the paper, not in the shape's own
    // units. Upright lines stay upright. With scales 2 and 1, slope 0.5 and origin 0, (3, 1) lands
    // on (6, 4).
    cairo_matrix_t matrix{scaleX, scaleX * slope, 0, scaleY, origin.X, origin.Y};
    cairo_transform(_art.Context(), &matrix);
    return guard;
}

Canvas::Guard Canvas::OnGround() {
    Guard guard(_art.Context());
    // A cell (x, y) lands on CellRight * (x - y), CellDown * (x + y), so both axes of the grid run
    // down the paper, x to the right and y to the left.
    cairo_matrix_t matrix{CellRight, CellDown, -CellRight, CellDown, 0, 0};
    cairo_transform(_art.Context(), &matrix);
    return guard;
}

Picture Canvas::Finish(Point pivot) const {
    Picture picture = _art.ToPicture();
    picture.PivotX = (pivot.X - _from.X) * _scale;
    picture.PivotY = (pivot.Y - _from.Y) * _scale;

    // Lays one pixel over another, both with straight alpha.
    auto lay = [](Pixel over, Pixel under) {
        // Colours are weighted by their share of the result. Red 255 with alpha 51 over opaque
        // black gives the weights 13005 and 52020, hence red 51 and alpha 255. Where both are
        // clear, the sum is 0 and must not become a divisor.
        const int below = under.A * (255 - over.A), all = over.A * 255 + below;
        if (all == 0) return Pixel{};
        auto part = [&](int a, int b) { return std::uint8_t((a * over.A * 255 + b * below + all / 2) / all); };
        return Pixel{part(over.R, under.R), part(over.G, under.G), part(over.B, under.B),
                     std::uint8_t((all + 127) / 255)};
    };
    Picture ground;
    if (_ground) ground = _ground->ToPicture();
    auto layGround = [&] {
        for (std::size_t i = 0; i < ground.Pixels.size(); ++i)
            picture.Pixels[i] = lay(picture.Pixels[i], ground.Pixels[i]);
    };

    Picture shadows = _shadows.ToPicture();
    std::vector<float> strength(shadows.Pixels.size());
    bool any = false;
    for (std::size_t i = 0; i < strength.size(); ++i) {
        // ToPicture() has divided the colour by alpha; multiplying again lets the half-covered
        // pixels of an edge count for only part of the shadow.
        strength[i] = float(shadows.Pixels[i].R) * float(shadows.Pixels[i].A) / (255.0f * 255.0f);
        any = any || strength[i] > 0;
    }
    if (!any) {
        layGround();
        return picture;
    }
    constexpr double ShadowSoftness = 6;
    // The radius grows with the scale, so a shadow looks equally soft at any density. At scale 1
    // it is 3 pixels, and three passes spread a shadow by up to 9.
    const int radius = std::max(1, int(std::lround(ShadowSoftness * _scale / 2)));
    std::vector<float> buffer;
    for (int y = 0; y < _height; ++y)
        BlurLine(&strength[std::size_t(y) * std::size_t(_width)], _width, 1, radius, buffer);
    // Columns are lines whose values lie one row apart, hence the step of _width. Rows first and
    // columns after give a blur in both directions.
    for (int x = 0; x < _width; ++x) BlurLine(&strength[std::size_t(x)], _height, _width, radius, buffer);
    for (std::size_t i = 0; i < strength.size(); ++i) {
        auto byte = [](double value) { return std::uint8_t(std::lround(value * 255)); };
        const Pixel shadow{byte(Shade.R), byte(Shade.G), byte(Shade.B), byte(strength[i] * ShadowDepth)};
        picture.Pixels[i] = lay(picture.Pixels[i], shadow);
    }
    // The ground goes under last, below art and shadow together, which is what makes shadows fall
    // on it.
    layGround();
    return picture;
}

}  // namespace artkit
