#pragma once
#include <set>
#include <vector>

#include "engine/render/text.h"
#include "engine/render/text/letter_pages.h"
#include "engine/render/text/markup.h"
#include "engine/render/text/typeface.h"

/// Lays texts out: takes tags out, chooses the font's letters, finds the size and the lines, places the letters. Keeps
/// its working memory, so that a text that changes often costs little.
class TextBuilder {
public:
    explicit TextBuilder(Typeface& typeface) : _typeface(typeface), _pages(typeface) {}

    /// Lays a text out. False when a picture was missing that may come later, so the layout is not worth keeping.
    bool Build(std::string_view text, const TextStyle& style, Vec2 box, TextLayout& into);
    /// Draws the most common letters into their texture before the first text needs them.
    void Warm();

private:
    struct Letter {
        std::uint32_t glyph = 0;
        float advance = 0, scale = 1;  // in parts of the text's font size
        Vec2 offset{0, 0};
        int character = 0, span = 0;
        const Sprite* picture = nullptr;
        bool isBlank = false, endsLine = false, mayBreakAfter = false, endsShortWord = false;
    };
    struct Line {
        std::size_t first, end;
        float width, scale;  // in parts of the font size; the scale of the largest letter
        bool isCut = false;  // ends in "..."
    };

    void ShapeText();
    void MarkBreaks();
    void BreakLines(float size) { BreakLinesAt(MostInLine(size)); }
    void BreakLinesAt(float width);
    void KeepShortWords(float size);
    void BalanceLines(float size);
    /// The width that a line may have, in parts of the font size, like all widths in this class.
    float MostInLine(float size) const;
    void AddLine(std::size_t first, std::size_t end);
    float LineHeight(const Line& line, float size) const { return line.scale * size * _style->LineSpacing; }
    std::size_t LinesThatFit(float size) const;
    bool Fits(float size);
    float FindSize();
    void CutLines(float size);
    void Place(float size, TextLayout& into);
    void PlaceLine(const Line& line, Vec2 pen, float size, TextLayout& into);
    void PlaceCarets(const Line& line, Vec2 corner, float size, TextLayout& into);
    void DrawLetter(const Letter& letter, Vec2 pen, float size, TextLayout& into);
    void DrawPicture(const Letter& letter, Vec2 pen, float size, TextLayout& into);
    /// How a letter is drawn from its distance field: its colour, and by how many units it grows on each side.
    struct Look {
        Color color;
        float grow;
        float lean = 0;     // to the right, for each unit upwards
        float length = -1;  // 0 or more: a line of that length is made of the letter's middle
    };
    void AddQuad(std::vector<Vertex>& vertices, std::uint32_t glyph, Vec2 pen, float size, const Look& look);

    Typeface& _typeface;
    LetterPages _pages;
    std::set<char32_t> _missing;  // letters that the font lacks, already logged

    const TextStyle* _style = nullptr;
    Vec2 _box{0, 0};
    MarkedText _marked;
    std::vector<char32_t> _characters;
    std::vector<Letter> _letters;
    std::vector<Line> _lines;
    std::vector<Vertex> _fills;
    std::vector<int> _fillCharacters;
    bool _isWordCut = false, _isPictureMissing = false, _keepsShortWords = false;
};
