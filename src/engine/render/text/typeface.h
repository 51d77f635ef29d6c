#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

struct hb_font_t;
struct hb_buffer_t;

/// A letter's distance field, rows from the top; see `LetterField`.
struct LetterPicture {
    Int2 Size{0, 0};    // texels; 0 for blanks
    Vec2 Corner{0, 0};  // its lower left corner from the pen, in texels
    std::vector<std::uint8_t> Alpha;
};

/// One letter that shaping has placed. Measures are in parts of the font's size.
struct ShapedLetter {
    std::uint32_t Glyph;  // its number in the font; 0 is the box for letters that the font lacks
    std::uint32_t Byte;   // where its characters begin in the text
    float Advance;
    Vec2 Offset;
};

/// A font file: turns texts into letters and letters into pictures.
class Typeface {
public:
    /// Reads a font file's content; throws `std::runtime_error` when it is no font.
    explicit Typeface(std::string data);
    ~Typeface();
    Typeface(const Typeface&) = delete;
    Typeface& operator=(const Typeface&) = delete;

    /// Places a text's letters from left to right. `text` must be clean UTF-8. The answer lasts until the next call.
    std::span<const ShapedLetter> Shape(std::string_view text);
    /// Draws a letter's distance field. Filling the same `picture` again reuses its memory.
    void Draw(std::uint32_t glyph, LetterPicture& picture);

    std::uint32_t GlyphCount() const { return _glyphCount; }
    std::uint32_t GlyphOf(char32_t character) const;        // 0: the font has none
    float CapitalHeight() const { return _capitalHeight; }  // in parts of the size

private:
    std::string _data;
    hb_font_t* _font = nullptr;
    hb_buffer_t* _buffer = nullptr;
    std::vector<ShapedLetter> _letters;
    std::uint32_t _glyphCount = 0;
    float _capitalHeight = 0.7f;
    struct Outline;
    std::unique_ptr<Outline> _outline;
};
