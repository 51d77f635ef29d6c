/*
 * Opens a font with HarfBuzz, turns texts into letters with their advances, and draws single
 * letters as distance fields. For a drawing, HarfBuzz calls back with the letter's contours, which
 * the shared Outline keeps as straight pieces; FindDistances then gives each texel its distance to
 * them, and CountWindings tells inside from outside. The outline, the buffer and the list of
 * letters are reused, so a result of Shape lasts until the next call of it.
 */
#include "engine/render/text/typeface.h"

#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <stdexcept>

#include "engine/render/text/letter_field.h"

namespace {
constexpr float Units = 4096;  // HarfBuzz counts in whole parts of the size
constexpr float TexelsPerUnit = LetterField::Em / Units;

/// A straight piece of a letter's border, in texels.
struct Piece {
    Vec2 from, to, along;  // `along`: the piece's direction, divided by its length
    Piece(Vec2 from, Vec2 to) : from(from), to(to), along((to - from) / glm::dot(to - from, to - from)) {}
    float DistanceSquared(Vec2 p) const {
        const Vec2 d = p - from;
        // `along` makes this 0 at `from` and 1 at `to`, and the clamp keeps the nearest point on
        // the piece. For a piece from (0, 0) to (4, 0), the point (6, 3) gives 1.5, so 1, and a
        // squared distance of 4 + 9 = 13.
        const float t = std::min(std::max(d.x * along.x + d.y * along.y, 0.0f), 1.0f);
        const float x = d.x - (to.x - from.x) * t, y = d.y - (to.y - from.y) * t;
        return x * x + y * y;
    }
};
}  // namespace

struct Typeface::Outline {
    std::vector<Piece> pieces;
    Vec2 pen{0, 0};

    // For each texel the nearest piece of the letter's border known so far, and how often the border winds round the
    // texel.
    std::vector<std::int16_t> nearest;
    std::vector<float> distance;
    std::vector<std::int8_t> winding;
    Int2 size{0, 0};

    void LineTo(Vec2 to) {
        // A piece without length would divide by zero in its constructor.
        if (to != pen) pieces.emplace_back(pen, to);
        pen = to;
    }
    void CurveTo(Vec2 a, Vec2 b, Vec2 to) {
        const Vec2 from = pen;
        // Measures how far the curve is from straight. A bend of 5 texels gives sqrt(100) = 10
        // pieces, a straight and even curve one.
        const float bend = glm::length(from - 2.0f * a + b) + glm::length(a - 2.0f * b + to);
        const int steps = std::clamp(int(std::ceil(std::sqrt(bend * 20))), 1, 32);
        for (int i = 1; i <= steps; ++i) {
            const float t = float(i) / float(steps), u = 1 - t;
            LineTo(u * u * u * from + 3 * u * u * t * a + 3 * u * t * t * b + t * t * t * to);
        }
    }

    void FindDistances(Vec2 corner);
    void Try(int x, int y, int piece, Vec2 corner) {
        const int at = y * size.x + x;
        if (piece < 0 || piece == nearest[std::size_t(at)]) return;
        const float d = pieces[std::size_t(piece)].DistanceSquared(corner + Vec2(x, y) + 0.5f);
        if (d >= distance[std::size_t(at)]) return;
        distance[std::size_t(at)] = d;
        nearest[std::size_t(at)] = std::int16_t(piece);
    }
    void CountWindings(Vec2 corner);
};

/// Finds the nearest piece of a letter's border for each texel. Texels on the border know their piece; the others learn
/// from their neighbours, in two sweeps. That errs only on rare texels half way between two pieces, and is far faster
/// than asking every piece.
void Typeface::Outline::FindDistances(Vec2 corner) {
    nearest.assign(std::size_t(size.x * size.y), -1);
    distance.assign(std::size_t(size.x * size.y), 1e9f);
    for (int i = 0; i < int(pieces.size()); ++i) {
        const Piece& piece = pieces[std::size_t(i)];
        // Takes at least two samples per texel of length, so that the border leaves few gaps: a
        // length of 3.2 makes 7 steps.
        const int steps = int(glm::length(piece.to - piece.from) * 2) + 1;
        for (int s = 0; s <= steps; ++s) {
            const Vec2 p = piece.from + (piece.to - piece.from) * (float(s) / float(steps)) - corner;
            Try(std::clamp(int(p.x), 0, size.x - 1), std::clamp(int(p.y), 0, size.y - 1), i, corner);
        }
    }
    const auto learn = [&](int x, int y, int fromX, int fromY) {
        if (fromX >= 0 && fromX < size.x && fromY >= 0 && fromY < size.y)
            Try(x, y, nearest[std::size_t(fromY * size.x + fromX)], corner);
    };
    // Carries pieces upwards row by row, and along each row both ways; the second sweep does the
    // same downwards.
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) {
            learn(x, y, x - 1, y);
            learn(x, y, x, y - 1);
        }
        for (int x = size.x - 1; x >= 0; --x) learn(x, y, x + 1, y);
    }
    for (int y = size.y - 1; y >= 0; --y) {
        for (int x = size.x - 1; x >= 0; --x) {
            learn(x, y, x + 1, y);
            learn(x, y, x, y + 1);
        }
        for (int x = 0; x < size.x; ++x) learn(x, y, x - 1, y);
    }
}

/// Counts how often a letter's border winds round each texel: a piece that crosses the middle of a row counts from
/// there to the right.
void Typeface::Outline::CountWindings(Vec2 corner) {
    winding.assign(std::size_t(size.x * size.y), 0);
    for (const Piece& piece : pieces) {
        // After the shift the middles of texels lie at whole numbers, so rounding up finds the
        // first middle at or behind a point.
        const Vec2 a = piece.from - corner - 0.5f, b = piece.to - corner - 0.5f;
        const int first = std::max(int(std::ceil(std::min(a.y, b.y))), 0);
        // Takes the lower end but not the upper one, so a corner between two rising pieces counts
        // once. Level pieces never enter the loop, which keeps the division below from a height of
        // zero.
        for (int y = first; y < size.y && float(y) < std::max(a.y, b.y); ++y) {
            const int x = int(std::ceil(a.x + (b.x - a.x) * (float(y) - a.y) / (b.y - a.y)));
            if (x < size.x) winding[std::size_t(y * size.x + std::max(x, 0))] += b.y > a.y ? 1 : -1;
        }
    }
    // Adds the marks up from the left: +1 at texel 3 and -1 at texel 7 leave texels 3 to 6 inside.
    for (int y = 0; y < size.y; ++y)
        for (int x = 1; x < size.x; ++x)
            winding[std::size_t(y * size.x + x)] += winding[std::size_t(y * size.x + x - 1)];
}

Typeface::Typeface(std::string data) : _data(std::move(data)), _outline(std::make_unique<Outline>()) {
    // HarfBuzz reads the bytes in place, so `_data` must stay unchanged as long as the font lives.
    // Each object holds a reference to the one it was made from, so ours can be given up at once.
    hb_blob_t* blob = hb_blob_create(_data.data(), unsigned(_data.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    hb_blob_destroy(blob);
    _glyphCount = hb_face_get_glyph_count(face);
    _font = hb_font_create(face);
    hb_face_destroy(face);
    hb_font_set_scale(_font, int(Units), int(Units));
    _buffer = hb_buffer_create();
    if (_glyphCount == 0 || !GlyphOf('0')) {
        // The destructor does not run when a constructor throws, so both are freed here.
        hb_buffer_destroy(_buffer);
        hb_font_destroy(_font);
        throw std::runtime_error("this is no font with letters");
    }
    hb_position_t height = 0;
    if (hb_ot_metrics_get_position(_font, HB_OT_METRICS_TAG_CAP_HEIGHT, &height) && height > 0)
        _capitalHeight = float(height) / Units;
}

Typeface::~Typeface() {
    hb_buffer_destroy(_buffer);
    hb_font_destroy(_font);
}

// 0 stands for a letter that the font lacks. Shaped texts use the same number, and
// TextBuilder::ShapeText looks for it.
std::uint32_t Typeface::GlyphOf(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(_font, character, &glyph) ? glyph : 0;
}

// The letters come in the order of their bytes, because the direction is fixed from left to right;
// TextBuilder::ShapeText needs that.
std::span<const ShapedLetter> Typeface::Shape(std::string_view text) {
    hb_buffer_clear_contents(_buffer);
    hb_buffer_add_utf8(_buffer, text.data(), int(text.size()), 0, int(text.size()));
    hb_buffer_set_direction(_buffer, HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(_buffer);
    // Ligatures are off, so that texts can appear letter by letter and change colour anywhere.
    const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(_font, _buffer, &noLigatures, 1);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(_buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(_buffer, nullptr);
    _letters.clear();
    // After shaping, `codepoint` holds the glyph's number, and `cluster` the byte in the text
    // where its character begins.
    for (unsigned i = 0; i < count; ++i)
        _letters.push_back({infos[i].codepoint, infos[i].cluster, float(places[i].x_advance) / Units,
                            Vec2(places[i].x_offset, places[i].y_offset) / Units});
    return _letters;
}

void Typeface::Draw(std::uint32_t glyph, LetterPicture& picture) {
    // Made once and shared by all typefaces; the outline to fill comes in with each call.
    static hb_draw_funcs_t* const pens = [] {
        hb_draw_funcs_t* funcs = hb_draw_funcs_create();
        hb_draw_funcs_set_move_to_func(
            funcs,
            [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float x, float y, void*) {
                static_cast<Outline*>(outline)->pen = Vec2(x, y) * TexelsPerUnit;
            },
            nullptr, nullptr);
        hb_draw_funcs_set_line_to_func(
            funcs,
            [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float x, float y, void*) {
                static_cast<Outline*>(outline)->LineTo(Vec2(x, y) * TexelsPerUnit);
            },
            nullptr, nullptr);
        // Takes cubic curves only, because HarfBuzz hands over quadratic curves as cubic ones, too.
        hb_draw_funcs_set_cubic_to_func(
            funcs,
            [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float ax, float ay, float bx, float by, float x,
               float y, void*) {
                static_cast<Outline*>(outline)->CurveTo(Vec2(ax, ay) * TexelsPerUnit, Vec2(bx, by) * TexelsPerUnit,
                                                        Vec2(x, y) * TexelsPerUnit);
            },
            nullptr, nullptr);
        hb_draw_funcs_make_immutable(funcs);
        return funcs;
    }();

    Outline& outline = *_outline;
    outline.pieces.clear();
    hb_font_get_glyph_shape(_font, glyph, pens, &outline);
    picture.Size = {0, 0};
    picture.Alpha.clear();
    // A blank letter has no pieces and leaves an empty picture. The limit keeps the numbers of
    // pieces within the 16 bits of `nearest`.
    if (outline.pieces.empty() || outline.pieces.size() > 30000) return;

    Rect ink{outline.pieces[0].from, outline.pieces[0].from};
    for (const Piece& piece : outline.pieces) {
        ink.Min = glm::min(ink.Min, piece.to);
        ink.Max = glm::max(ink.Max, piece.to);
    }
    // Leaves room all round for the distances outside the letter, from which outlines are drawn.
    const float margin = std::ceil(LetterField::Reach) + 1;
    picture.Corner = glm::floor(ink.Min) - margin;
    picture.Size = Int2(glm::ceil(ink.Max) + margin - picture.Corner);
    outline.size = picture.Size;
    outline.FindDistances(picture.Corner);
    outline.CountWindings(picture.Corner);

    picture.Alpha.resize(std::size_t(picture.Size.x * picture.Size.y));
    for (int y = 0; y < picture.Size.y; ++y) {
        for (int x = 0; x < picture.Size.x; ++x) {
            const auto at = std::size_t(y * picture.Size.x + x);
            // Any winding but zero is inside, so overlapping contours of one direction merge.
            const float away = std::sqrt(outline.distance[at]) * (outline.winding[at] ? -1.0f : 1.0f);
            // The border itself gets LetterField::Border, and each texel of distance changes the
            // value by PerTexel. The 0.5 makes the cast round to the nearest step.
            const float alpha = (LetterField::Border - away * LetterField::PerTexel) * 255 + 0.5f;
            // The picture's first row is its top, while y counts upwards; TextBuilder::AddQuad
            // relies on this.
            picture.Alpha[std::size_t((picture.Size.y - 1 - y) * picture.Size.x + x)] =
                std::uint8_t(std::clamp(alpha, 0.0f, 255.0f));
        }
    }
}
