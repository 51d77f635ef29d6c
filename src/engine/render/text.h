#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/fields.h"
#include "engine/render/draw_list.h"

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };
inline auto Names(HorizontalAlign) {
    using enum HorizontalAlign;
    return EnumNames<HorizontalAlign>{{"left", Left}, {"center", Center}, {"right", Right}};
}
inline auto Names(VerticalAlign) {
    using enum VerticalAlign;
    return EnumNames<VerticalAlign>{{"top", Top}, {"middle", Middle}, {"bottom", Bottom}};
}

/// How a text looks. Sizes are in units of its canvas or of the world.
struct TextStyle {
    float Size = 24;           // of the font; capital letters are about 0.7 of it
    float LineSpacing = 1.1f;  // from line to line, times the size
    Color Fill{1, 1, 1};
    Color Edge{0, 0, 0, 0};
    float EdgeWidth = 0;  // how far the outline reaches out of the letters; a tenth of the size is strong, 0.3 the most
    HorizontalAlign Align = HorizontalAlign::Center;
    VerticalAlign Vertical = VerticalAlign::Middle;
    bool Wraps = true;       // at the width of the box; a text that does not wrap may stick out on both sides
    bool IsRich = true;      // tags work, see `Fonts`; else they are shown as they stand
    int MaxLines = 0;        // 0: as many as fit; what is left out ends in "..."
    float SmallestSize = 0;  // > 0: shrinks down to this until it fits its box

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
    /// Describes the style's fields, which components that derive from it have beside their own.
    static void Describe(Fields<TextStyle>& f);
};

/// A text broken into lines and placed letters, ready to be drawn at any place and scale. Characters are counted
/// without tags.
class TextLayout {
public:
    Vec2 Size() const { return _size; }  // the room that the text needs
    int LineCount() const { return _lines; }
    float FontSize() const { return _fontSize; }  // after shrinking
    int CharacterCount() const { return int(_carets.size()) - 1; }

    /// Draws the text into the box that it was laid out for, whose lower left corner is the origin of `at`; where the
    /// box had no bound, it is as large as the text. `firstCharacters` lets a text appear letter by letter; below 0 it
    /// is all there.
    void Draw(DrawList& list, const Placement& at, Color tint = {}, int firstCharacters = -1) const;
    /// The lower end of a caret before a character, in the text's box; the caret is `FontSize` high.
    Vec2 CaretAt(int character) const;
    /// The character before which the caret is nearest to a point in the box, for taps into a text.
    int CharacterAt(Vec2 point) const;

private:
    friend class TextBuilder;
    struct Picture {
        Ref<const Sprite> sprite;  // an atlas may go while its text is still shown
        int character;
        Vertex corners[4];
    };
    std::vector<Vertex> _letters;  // four for each letter: first all outlines, then all fills
    std::vector<int> _characters;  // the character that each of those letters shows
    std::size_t _outlines = 0;     // how many of those letters are outlines
    std::vector<Picture> _pictures;
    std::vector<Vec2> _carets;
    Vec2 _size{0, 0};
    int _lines = 0;
    float _fontSize = 0;
};

/// Turns texts into letters of the font "fonts/main". Layouts are kept and shared: a text that does not change is
/// shaped once. Without a drawing device texts are measured but not drawn.
///
/// Tags of rich texts: <color=#ff0000> or a name such as <color=green>, <b>, <i>, <u>, <s>, <size=30> or <size=80%>,
/// each until its closing tag or the end; <br>, <sprite=name>. Anything else in angle brackets is shown as it stands.
class Fonts : public Current<Fonts> {
public:
    Fonts();
    ~Fonts();

    /// Lays a text out. `box`: the width to break lines at and the height to stay within; 0 means no bound.
    std::shared_ptr<const TextLayout> Layout(std::string_view text, const TextStyle& style, Vec2 box);

    /// True when the font has all letters of a text; missing ones would be seen as boxes.
    bool CanShow(std::string_view text) const;

    /// Makes a text from outside, such as a player's name, safe to stand in a rich text: tags in it do nothing.
    static std::string WithoutTags(std::string_view text);

private:
    struct Data;
    std::unique_ptr<Data> _data;
};
