#pragma once
#include <memory>
#include <vector>

#include "engine/render/gl/texture.h"
#include "engine/render/text/typeface.h"

/// The pages on which a font's letters lie. Letters are drawn when a text first needs them, and stay.
class LetterPages {
public:
    explicit LetterPages(Typeface& typeface) : _typeface(typeface), _letters(typeface.GlyphCount()) {}

    struct Letter {
        const Texture* Page = nullptr;  // null for blanks, or without a drawing device
        Int2 At{0, 0}, Size{0, 0};      // texels from the page's upper left corner
        Vec2 Corner{0, 0};              // its lower left corner from the pen, in texels
        bool IsDrawn = false;
    };
    const Letter& Find(std::uint32_t glyph);

private:
    void Add(Letter& letter);

    Typeface& _typeface;
    std::vector<Letter> _letters;
    std::vector<std::unique_ptr<Texture>> _pages;
    Int2 _free{0, 0};  // where the next letter goes on the last page
    int _rowHeight = 0;
    LetterPicture _picture;
    std::vector<std::uint8_t> _pixels;
};
