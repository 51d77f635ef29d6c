/*
 * Draws a finished layout and tells where carets stand. The quads in `_letters` are outlines
 * first, then fills, and `_characters` names the character of each quad, so showing a text in part
 * means drawing the beginning of both groups.
 */
#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/render/text.h"

void TextStyle::Describe(Fields<TextStyle>& f) {
    f("size", &TextStyle::Size);
    f("lineSpacing", &TextStyle::LineSpacing);
    f("fill", &TextStyle::Fill);
    f("edge", &TextStyle::Edge);
    f("edgeWidth", &TextStyle::EdgeWidth);
    f("align", &TextStyle::Align, ByName);
    f("vertical", &TextStyle::Vertical, ByName);
    f("wraps", &TextStyle::Wraps);
    f("isRich", &TextStyle::IsRich);
    f("maxLines", &TextStyle::MaxLines);
    f("smallestSize", &TextStyle::SmallestSize);
}

void TextLayout::Draw(DrawList& list, const Placement& at, Color tint, int firstCharacters) const {
    const std::span<const Vertex> letters(_letters);
    if (firstCharacters < 0) {
        list.Quads(letters, at, tint);
    } else {
        // Relies on characters in rising order within each group, so that a binary search finds
        // how many quads to show. With quads of characters 0, 0, 1, 2 and `firstCharacters` 1, two
        // quads or 8 vertices are drawn.
        const auto outlines = _characters.begin() + std::ptrdiff_t(_outlines);
        const auto shown = [&](auto first, auto last) {
            return std::size_t(std::lower_bound(first, last, firstCharacters) - first) * 4;
        };
        list.Quads(letters.first(shown(_characters.begin(), outlines)), at, tint);
        list.Quads(letters.subspan(_outlines * 4, shown(outlines, _characters.end())), at, tint);
    }
    for (const Picture& picture : _pictures)
        if (picture.sprite && (firstCharacters < 0 || picture.character < firstCharacters))
            list.Quads(picture.corners, at, tint);
}

Vec2 TextLayout::CaretAt(int character) const {
    if (_carets.empty()) return {0, 0};
    return _carets[std::size_t(std::clamp(character, 0, int(_carets.size()) - 1))];
}

int TextLayout::CharacterAt(Vec2 point) const {
    int nearest = 0;
    float least = std::numeric_limits<float>::max();
    for (int i = 0; i < int(_carets.size()); ++i) {
        const Vec2 caret = _carets[std::size_t(i)];
        // Takes the caret's place in the nearest line of text, and within that line the nearest place.
        const float lines =
            std::floor(std::abs(point.y - caret.y - _fontSize / 2) / std::max(_fontSize * 0.55f, 1e-6f));
        // One line of distance outweighs any usual width, so a point far to the right of a short
        // line still finds that line's end. On a tie the earlier character wins.
        const float away = std::abs(point.x - caret.x) + lines * 1e6f;
        if (away < least) {
            least = away;
            nearest = i;
        }
    }
    return nearest;
}
