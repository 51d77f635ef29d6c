/*
 * Turns a string into placed quads for letters and pictures, with a caret for each character.
 * Shaping and the marks for line breaks are made once per text; advances and line widths are held
 * in parts of the font size, so a trial of another size needs nothing but new lines. The steps
 * hand their results on in shared members: ShapeText fills `_letters` and `_characters`,
 * BreakLinesAt fills `_lines` and `_isWordCut`, and Place reads what is left of them. A step that
 * breaks lines anew throws away what earlier steps did to them, so the order in Build matters.
 */
#include "engine/render/text/text_builder.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/log.h"
#include "engine/core/text/utf8.h"
#include "engine/render/text/letter_field.h"

namespace {
constexpr float RaisedScale = 0.62f, RaisedHeight = 0.33f;     // of the size of the letters around
constexpr float PictureHeight = 1.15f, PictureMargin = 0.06f;  // in parts of the size
constexpr float BoldGrowth = 0.022f, ItalicLean = 0.2f;
constexpr std::string_view Dots = "...";
constexpr Vec2 Nowhere{1e9f, 1e9f};
constexpr float SmallestSize = 1e-3f;  // sizes come from data and may be 0

// The no-break space U+00A0 and the figure space U+2007 are not blanks here, so MarkBreaks allows
// no break after them. Line ends are not listed; ShapeText makes them blanks by itself.
bool IsBlank(char32_t c) {
    return c == ' ' || c == '\t' || (c >= 0x2000 && c <= 0x200b && c != 0x2007) || c == 0x3000;
}
bool IsDigit(char32_t c) {
    return c >= '0' && c <= '9';
}
bool IsLetter(char32_t c) {
    return ((c | 32) >= 'a' && (c | 32) <= 'z') || (c >= 0xc0 && c < 0x2000);
}
bool OpensWord(char32_t c) {
    return std::u32string_view(U"«„“(").find(c) != std::u32string_view::npos;
}
/// True for signs that belong to the word before them, also after a blank: "Prêt ?", "5 %", "Город — это".
bool NeverBeginsLine(char32_t c) {
    return std::u32string_view(U"?!:;%»”…–—)€").find(c) != std::u32string_view::npos;
}
}  // namespace

bool TextBuilder::Build(std::string_view text, const TextStyle& style, Vec2 box, TextLayout& into) {
    _style = &style;
    _box = box;
    _marked.Read(text, style.IsRich);
    ShapeText();
    MarkBreaks();
    // May still be set from the text before, and BreakLines reads it. The size is thus found with
    // plain breaks; once KeepShortWords sets it again, BalanceLines keeps short words as well.
    _keepsShortWords = false;
    const float size = FindSize();
    BreakLines(size);
    KeepShortWords(size);
    CutLines(size);
    // Comes after CutLines and leaves a cut text alone, since breaking it anew would bring back
    // the lines that were cut.
    BalanceLines(size);
    Place(size, into);
    return !_isPictureMissing;
}

void TextBuilder::Warm() {
    for (char32_t c = '!'; c <= '~'; ++c) _pages.Find(_typeface.GlyphOf(c));
}

void TextBuilder::ShapeText() {
    _letters.clear();
    _characters.clear();
    _isPictureMissing = false;
    // What is missing from `rest` has been taken, so the difference of the sizes is the byte of
    // the next character. In "é!" the "é" takes two bytes: at the letter for "!", with byte 2, one
    // character has been taken, and the letter gets character 1.
    std::string_view rest = _marked.Plain;
    std::size_t span = 0, picture = 0;
    for (const ShapedLetter& shaped : _typeface.Shape(_marked.Plain)) {
        while (_marked.Plain.size() - rest.size() < shaped.Byte) _characters.push_back(TakeCharacter(rest));
        while (span + 1 < _marked.Spans.size() && _marked.Spans[span + 1].Begin <= shaped.Byte) ++span;
        std::string_view here = std::string_view(_marked.Plain).substr(shaped.Byte);
        const char32_t c = TakeCharacter(here);
        const TextSpan& look = _marked.Spans[span];

        Letter letter;
        letter.glyph = shaped.Glyph;
        // A span of size 48 in a style of size 32 gets scale 1.5. As the scale is relative, such
        // spans shrink along with the rest when FindSize chooses a smaller size.
        letter.scale = (look.Size > 0 ? look.Size / std::max(_style->Size, SmallestSize) : 1) * look.Scale;
        // Is taken before the scale shrinks, because it counts in the size of the letters around:
        // at scale 1 a raised letter stands 0.33 up and is drawn at 0.62.
        const float rise = look.IsRaised ? RaisedHeight * letter.scale : 0;
        if (look.IsRaised) letter.scale *= RaisedScale;
        letter.advance = (shaped.Advance + (look.IsBold ? BoldGrowth : 0)) * letter.scale;
        letter.offset = shaped.Offset * letter.scale + Vec2(0, rise);
        letter.character = int(_characters.size());
        letter.span = int(span);
        letter.isBlank = IsBlank(c);
        letter.endsLine = c == '\n';
        if (c < ' ') {
            letter.isBlank = true;
            if (c != '\t') letter.advance = 0;
        } else if (c == PictureMark && picture < _marked.Pictures.size() &&
                   _marked.Pictures[picture].At == shaped.Byte) {
            const std::string& name = _marked.Pictures[picture++].Sprite;
            // Without a sprite Build returns false, so the caller can lay the text out again
            // later. Until then the picture takes the room of a square one.
            letter.picture = Atlases::Exists() ? Atlases::Get().Find(name) : nullptr;
            _isPictureMissing |= !letter.picture;
            letter.glyph = _typeface.GlyphOf(' ');  // keeps room for a picture that is not there yet
            const Vec2 measure = letter.picture ? letter.picture->Size() : Vec2(1, 1);
            letter.advance =
                (PictureHeight * measure.x / std::max(measure.y, 1e-6f) + 2 * PictureMargin) * letter.scale;
        } else if (shaped.Glyph == 0 && _missing.insert(c).second) {
            std::string text;
            AppendCharacter(text, c);
            Log::Warning("the font has no letter {} (U+{:04X})", text, std::uint32_t(c));
        }
        _letters.push_back(letter);
    }
    while (!rest.empty()) _characters.push_back(TakeCharacter(rest));
}

/// Marks where lines may break: after blanks and after hyphens within words, but not where that would tear apart what
/// belongs together. One or two letters after a hyphen stay with their word: "что-то", "vas-y".
void TextBuilder::MarkBreaks() {
    for (std::size_t i = 0; i + 1 < _letters.size(); ++i) {
        const auto character = [&](std::size_t letter) { return _characters[std::size_t(_letters[letter].character)]; };
        const char32_t before = i > 0 ? character(i - 1) : U' ', here = character(i), next = character(i + 1);
        if (_letters[i].isBlank) {
            const bool isNumber = IsDigit(before) && IsDigit(next);  // 24 350
            // In a run of blanks only the last one allows a break, so the rest of the run does not
            // begin the next line. A line end is a blank too, so no break comes just before it.
            _letters[i].mayBreakAfter =
                !_letters[i + 1].isBlank && !isNumber && before != U'«' && !NeverBeginsLine(next);
            // The break stays marked; BreakLinesAt passes over it while `_keepsShortWords` is set.
            // For the first letter `before` is a blank, so IsLetter ends the test before `i - 2`
            // can fall below zero, and `i == 1` does so for the second.
            _letters[i].endsShortWord =
                IsLetter(before) && (i == 1 || _letters[i - 2].isBlank || OpensWord(character(i - 2)));
        } else if (here == '-' || here == '/' || here == 0x2013 || here == 0x2014) {
            const auto isLetter = [&](std::size_t letter) {
                return letter < _letters.size() && IsLetter(character(letter));
            };
            // Asks for three letters after the hyphen: "semi-final" may break, while in "что-то"
            // the third is missing. Slashes and dashes are never tails.
            const bool isTail = here == '-' && !(isLetter(i + 2) && isLetter(i + 3));
            _letters[i].mayBreakAfter = IsLetter(before) && IsLetter(next) && !isTail;
        }
    }
}

// Blanks at the end belong to the line but not to its width, so they neither shift centred text
// nor count against the box.
void TextBuilder::AddLine(std::size_t first, std::size_t end) {
    Line line{first, end, 0, 0};
    std::size_t visible = end;
    while (visible > first && _letters[visible - 1].isBlank) --visible;
    for (std::size_t i = first; i < end; ++i) {
        line.scale = std::max(line.scale, _letters[i].scale);
        if (i < visible) line.width += _letters[i].advance;
    }
    if (first == end) line.scale = 1;
    _lines.push_back(line);
}

// A box 320 wide at size 32 takes 10 parts. The small extra keeps a line that fits exactly from
// breaking through rounding. Without wrapping or a box width, lines end only where the text itself
// ends them.
float TextBuilder::MostInLine(float size) const {
    return _style->Wraps && _box.x > 0 ? _box.x / size + 1e-3f : std::numeric_limits<float>::max();
}

void TextBuilder::BreakLinesAt(float width) {
    _lines.clear();
    _isWordCut = false;
    std::size_t first = 0, lastBreak = 0;
    float x = 0;
    for (std::size_t i = 0; i < _letters.size(); ++i) {
        const Letter& letter = _letters[i];
        if (letter.endsLine) {
            AddLine(first, i);
            first = lastBreak = i + 1;
            x = 0;
            continue;
        }
        // Blanks may reach over the border, since AddLine does not count them at the end. `i >
        // first` lets a letter that is wider than the line stand alone; without it the loop would
        // add empty lines for ever.
        if (!letter.isBlank && x + letter.advance > width && i > first) {
            _isWordCut |= lastBreak <= first;
            const std::size_t end = lastBreak > first ? lastBreak : i;
            AddLine(first, end);
            first = lastBreak = end;
            x = 0;
            // Measures the letters after the break again for the new line. With letters of width 1
            // and a limit of 5, "aaa bbb" overflows at letter 5; the break lies at 4, so the loop
            // goes on there, and the first line is 3 wide.
            i = end - 1;
            continue;
        }
        x += letter.advance;
        if (letter.mayBreakAfter && !(letter.endsShortWord && _keepsShortWords)) lastBreak = i + 1;
    }
    AddLine(first, _letters.size());
}

/// Moves words of one letter down to the word that they belong to ("в городе", "z miasta"), where that costs no further
/// line.
void TextBuilder::KeepShortWords(float size) {
    const std::size_t count = _lines.size();
    if (count < 2 || _isWordCut) return;
    // Breaks after a word of one letter are now passed over. If that takes another number of lines
    // or cuts a word, the second BreakLines restores the lines from before.
    _keepsShortWords = true;
    BreakLines(size);
    if (!_isWordCut && _lines.size() == count) return;
    _keepsShortWords = false;
    BreakLines(size);
}

/// Makes centred lines about equally long, so that no single word is left for the last one.
void TextBuilder::BalanceLines(float size) {
    // Searches for the smallest width that gives no more lines than now. A width that cuts a word
    // counts as too narrow.
    const std::size_t count = _lines.size();
    if (_style->Align != HorizontalAlign::Center || !_style->Wraps || count < 2 || _isWordCut || _lines.back().isCut)
        return;
    float tooNarrow = 0, enough = std::min(MostInLine(size), std::ranges::max(_lines, {}, &Line::width).width + 1e-3f);
    for (int i = 0; i < 7; ++i) {
        const float middle = (tooNarrow + enough) / 2;
        BreakLinesAt(middle);
        (_isWordCut || _lines.size() > count ? tooNarrow : enough) = middle;
    }
    BreakLinesAt(enough);
}

// With line spacing 1.2 at size 20 the height starts at (0.9 - 1.2) * 20 = -6 and each plain line
// adds 24, so a box 66 high holds three. The result may be 0.
std::size_t TextBuilder::LinesThatFit(float size) const {
    if (_box.y <= 0) return _lines.size();
    // The space between lines of text need not fit in above the first line and below the last one.
    float height = std::min(0.0f, (0.9f - _style->LineSpacing) * size);
    std::size_t count = 0;
    for (const Line& line : _lines) {
        height += LineHeight(line, size);
        if (height > _box.y * 1.001f) break;
        ++count;
    }
    return count;
}

bool TextBuilder::Fits(float size) {
    BreakLines(size);
    if (_isWordCut || LinesThatFit(size) < _lines.size()) return false;
    if (_style->MaxLines > 0 && _lines.size() > std::size_t(_style->MaxLines)) return false;
    // Matters for texts that do not wrap: BreakLines sets their lines no limit, and this test lets
    // FindSize shrink them into the box.
    return _box.x <= 0 || std::all_of(_lines.begin(), _lines.end(),
                                      [&](const Line& line) { return line.width * size <= _box.x * 1.001f; });
}

// Halves the range between a size that fits and one that does not: 16 to 48 is narrowed in seven
// steps to 32 / 128 = 0.25. If no size tried fits, SmallestSize is the result, and CutLines drops
// the lines without room.
float TextBuilder::FindSize() {
    const float size = std::max(_style->Size, SmallestSize);
    if (_style->SmallestSize <= 0 || _style->SmallestSize >= size || Fits(size)) return size;
    float fits = _style->SmallestSize, tooLarge = size;
    for (int i = 0; i < 7; ++i) {
        const float middle = (fits + tooLarge) / 2;
        (Fits(middle) ? fits : tooLarge) = middle;
    }
    return fits;
}

/// Leaves out the lines for which there is no room, and shows that with dots.
void TextBuilder::CutLines(float size) {
    const std::size_t most =
        _style->MaxLines > 0 ? std::size_t(_style->MaxLines) : std::max(LinesThatFit(size), std::size_t(1));
    if (_lines.size() <= most) return;
    _lines.resize(most);
    Line& line = _lines.back();
    line.isCut = true;
    const float room = _style->Wraps && _box.x > 0 ? _box.x / size : std::numeric_limits<float>::max();
    float dots = 0;
    for (const ShapedLetter& dot : _typeface.Shape(Dots)) dots += dot.Advance;
    const auto isLoose = [&](const Letter& letter) {
        const char32_t c = _characters[std::size_t(letter.character)];
        return letter.isBlank || c == '.' || c == ',' || c == ':' || c == ';';
    };
    // AddLine's width lacks the blanks at the end. Here they have to be in it, since the loop
    // below subtracts each letter that it drops, blanks too. Dropping loose signs makes "Well, "
    // end as "Well...".
    line.width = 0;
    for (std::size_t i = line.first; i < line.end; ++i) line.width += _letters[i].advance;
    while (line.end > line.first && (line.width + dots > room || isLoose(_letters[line.end - 1])))
        line.width -= _letters[--line.end].advance;
    line.width += dots;
}

// Positions count from the box's lower left corner, with y upwards. Fills are gathered apart and
// appended at the end, so that no letter's outline covers its neighbour's fill.
void TextBuilder::Place(float size, TextLayout& into) {
    into._letters.clear();
    into._characters.clear();
    into._pictures.clear();
    into._size = {0, 0};
    into._lines = int(_lines.size());
    into._fontSize = size;
    _fills.clear();
    _fillCharacters.clear();
    for (const Line& line : _lines)
        into._size = {std::max(into._size.x, line.width * size), into._size.y + LineHeight(line, size)};

    const Vec2 room{_box.x > 0 ? _box.x : into._size.x, _box.y > 0 ? _box.y : into._size.y};
    const float below = _style->Vertical == VerticalAlign::Top      ? 1.0f
                        : _style->Vertical == VerticalAlign::Middle ? 0.5f
                                                                    : 0.0f;
    const float before = _style->Align == HorizontalAlign::Left     ? 0.0f
                         : _style->Align == HorizontalAlign::Center ? 0.5f
                                                                    : 1.0f;
    into._carets.assign(_characters.size() + 1, Nowhere);
    // In a box 100 high, a text 40 high in the middle begins at (100 - 40) * 0.5 + 40 = 70, which
    // leaves 30 above and below.
    float top = (room.y - into._size.y) * below + into._size.y;
    for (const Line& line : _lines) {
        const float left = (room.x - line.width * size) * before, middle = top - LineHeight(line, size) / 2;
        // Capital letters stand in the middle of their line, so that labels look centred on buttons.
        PlaceLine(line, {left, middle - _typeface.CapitalHeight() * line.scale * size / 2}, size, into);
        PlaceCarets(line, {left, middle - line.scale * size / 2}, size, into);
        top -= LineHeight(line, size);
    }
    // Characters without a letter of their own have their caret where the next character has it.
    for (std::size_t i = into._carets.size() - 1; i-- > 0;)
        if (into._carets[i] == Nowhere) into._carets[i] = into._carets[i + 1];

    // Counts quads, not vertices. TextLayout::Draw finds with it where the fills begin.
    into._outlines = into._characters.size();
    into._letters.insert(into._letters.end(), _fills.begin(), _fills.end());
    into._characters.insert(into._characters.end(), _fillCharacters.begin(), _fillCharacters.end());
}

void TextBuilder::PlaceCarets(const Line& line, Vec2 corner, float size, TextLayout& into) {
    for (std::size_t i = line.first; i < line.end; ++i) {
        Vec2& caret = into._carets[std::size_t(_letters[i].character)];
        if (i == line.first || _letters[i].character != _letters[i - 1].character) caret = corner;
        corner.x += _letters[i].advance * size;
    }
    // The caret behind a line's last letter belongs to the character that ends the line, or to the end of the text.
    if (line.end == _letters.size() || _letters[line.end].endsLine || line.isCut) {
        const std::size_t next =
            line.end < _letters.size() ? std::size_t(_letters[line.end].character) : _characters.size();
        into._carets[next] = corner;
        // Characters behind the cut have no letters on show. Place fills missing carets from the
        // back, so they all get this one.
        if (line.isCut) into._carets.back() = corner;
    }
}

void TextBuilder::PlaceLine(const Line& line, Vec2 pen, float size, TextLayout& into) {
    for (std::size_t i = line.first; i < line.end; ++i) {
        const Letter& letter = _letters[i];
        if (letter.picture)
            DrawPicture(letter, pen, size, into);
        else
            DrawLetter(letter, pen, size, into);
        pen.x += letter.advance * size;
    }
    if (!line.isCut) return;
    // The dots take the colour, look and character of the last letter left, so they appear
    // together with it.
    Letter last = line.end > line.first ? _letters[line.end - 1] : Letter{};
    for (const ShapedLetter& shaped : _typeface.Shape(Dots)) {
        last.glyph = shaped.Glyph;
        last.advance = shaped.Advance;
        last.offset = {0, 0};
        last.scale = 1;
        last.isBlank = false;
        DrawLetter(last, pen, size, into);
        pen.x += last.advance * size;
    }
}

void TextBuilder::DrawLetter(const Letter& letter, Vec2 pen, float size, TextLayout& into) {
    const TextSpan& span = _marked.Spans[std::size_t(letter.span)];
    const float own = letter.scale * size;
    const Color fill = span.Fill ? span.Fill->WithAlpha(span.Fill->A * _style->Fill.A) : _style->Fill;
    const float weight = span.IsBold ? BoldGrowth * own : 0;
    // Makes the letters' outline thinner where a text is drawn smaller than its style says.
    const float edge = _style->Edge.A > 0 ? _style->EdgeWidth * size / std::max(_style->Size, SmallestSize) : 0;

    const auto draw = [&](std::uint32_t glyph, Vec2 at, Look look) {
        if (edge > 0) {
            Look outline = look;
            outline.color = _style->Edge;
            outline.grow += edge;
            AddQuad(into._letters, glyph, at, own, outline);
            // Adds the letter's character once for each new quad, and nothing if AddQuad drew
            // none. TextLayout::Draw counts on one entry for four vertices.
            into._characters.resize(into._letters.size() / 4, letter.character);
        }
        AddQuad(_fills, glyph, at, own, look);
        _fillCharacters.resize(_fills.size() / 4, letter.character);
    };
    if (!letter.isBlank) draw(letter.glyph, pen + letter.offset * size, {fill, weight, span.IsItalic ? ItalicLean : 0});
    if (span.IsUnderlined || span.IsStruck) {
        // Stretches the underscore over the letter's whole advance. Blanks get one as well, so the
        // line runs on between words.
        const Look line{fill, weight + 0.012f * own, 0, letter.advance * size};
        const std::uint32_t glyph = _typeface.GlyphOf('_');
        if (span.IsUnderlined) draw(glyph, pen, line);
        // A text is struck through with an underline that is raised to the middle of capital letters.
        if (span.IsStruck) draw(glyph, pen + Vec2(0, (_typeface.CapitalHeight() / 2 + 0.12f) * own), line);
    }
}

void TextBuilder::AddQuad(std::vector<Vertex>& vertices, std::uint32_t glyph, Vec2 pen, float size, const Look& look) {
    const LetterPages::Letter& letter = _pages.Find(glyph);
    if (!letter.Page) return;
    const float unitsPerTexel = size / LetterField::Em;
    // The cap keeps the grown border half a texel inside the reach of the distance field, however
    // wide the outline is.
    const float grow = std::min(look.grow / unitsPerTexel, LetterField::Reach - 0.5f);
    // A letter's distance field leaves room for wide outlines. Beyond the letter or its outline, only as much of the
    // field is drawn as smooth borders need.
    const float spare = std::max(std::floor(LetterField::Reach - grow - 3), 0.0f);
    Vec2 min = letter.Corner + spare, max = letter.Corner + Vec2(letter.Size) - spare;
    // Texture rows run downwards and letters upwards. Typeface::Draw stores the top row first, so
    // y is turned over here.
    const auto uvOf = [&](Vec2 texel) {
        const Vec2 d = texel - letter.Corner;
        return letter.Page->UvOf({float(letter.At.x) + d.x, float(letter.At.y + letter.Size.y) - d.y});
    };
    Vec2 uvMin = uvOf(min), uvMax = uvOf(max);
    min *= unitsPerTexel;
    max *= unitsPerTexel;
    if (look.length >= 0) {
        // Takes one column from the glyph's middle for the whole length, so the underscore's own
        // ends do not show. Reaching out by `grow` on both sides joins it to the next letter's
        // line.
        uvMin.x = uvMax.x = (uvMin.x + uvMax.x) / 2;
        min.x = -look.grow;
        max.x = look.length + look.grow;
    }
    const auto add = [&](float x, float y, float u, float v) {
        Vertex vertex;
        // Slants around the baseline: with lean 0.2, a point 10 up moves 2 to the right.
        vertex.Position = pen + Vec2(x + y * look.lean, y);
        vertex.Uv = {u, v};
        vertex.Color = look.color.Packed();
        vertex.Page = std::uint16_t(letter.Page->PageNumber());
        vertex.Kind = VertexKind::Letter;
        vertex.Width = grow * LetterField::PerTexel;
        vertices.push_back(vertex);
    };
    add(min.x, min.y, uvMin.x, uvMin.y);
    add(max.x, min.y, uvMax.x, uvMin.y);
    add(max.x, max.y, uvMax.x, uvMax.y);
    add(min.x, max.y, uvMin.x, uvMax.y);
}

void TextBuilder::DrawPicture(const Letter& letter, Vec2 pen, float size, TextLayout& into) {
    const Sprite& sprite = *letter.picture;
    const float own = letter.scale * size, height = PictureHeight * own;
    // Centres the picture on capital letters. With capitals 0.7 high at size 20, it is 23 high and
    // begins 4.5 below the baseline: (14 - 23) / 2.
    const Vec2 min = pen + Vec2(PictureMargin * own, (_typeface.CapitalHeight() * own - height) / 2);
    const Vec2 max{pen.x + letter.advance * size - PictureMargin * own, min.y + height};
    TextLayout::Picture picture{&sprite, letter.character, {}};
    const Vec2 places[] = {min, {max.x, min.y}, max, {min.x, max.y}};
    const Vec2 uvs[] = {
        sprite.Uv.Min, {sprite.Uv.Max.x, sprite.Uv.Min.y}, sprite.Uv.Max, {sprite.Uv.Min.x, sprite.Uv.Max.y}};
    for (int i = 0; i < 4; ++i) {
        picture.corners[i].Position = places[i];
        picture.corners[i].Uv = uvs[i];
        picture.corners[i].Page = std::uint16_t(sprite.Page ? sprite.Page->PageNumber() : 0);
    }
    into._pictures.push_back(picture);
}
