#include "engine/render/text/letter_pages.h"

#include <algorithm>

#include "engine/render/gl/page_array.h"

namespace {
/// The size of a page for letters: room for about one and a half languages, so that a game in English takes no memory
/// for Russian letters.
constexpr Int2 PageSize{Texture::PageSize, 512};
}  // namespace

const LetterPages::Letter& LetterPages::Find(std::uint32_t glyph) {
    Letter& letter = _letters[glyph < _letters.size() ? glyph : 0];
    if (!letter.IsDrawn && PageArray::Exists()) {
        letter.IsDrawn = true;
        _typeface.Draw(glyph, _picture);
        if (_picture.Size.x > 0 && _picture.Size.x <= PageSize.x && _picture.Size.y <= PageSize.y) Add(letter);
    }
    return letter;
}

void LetterPages::Add(Letter& letter) {
    const Int2 size = _picture.Size;
    if (_free.x + size.x > PageSize.x) {
        _free = {0, _free.y + _rowHeight};
        _rowHeight = 0;
    }
    if (_pages.empty() || _free.y + size.y > PageSize.y) {
        _pages.push_back(std::make_unique<Texture>(Texture::Use::Page, PageSize));
        _free = {0, 0};
        _rowHeight = 0;
    }
    // Only the alpha of letters counts; the colours stay black.
    _pixels.assign(_picture.Alpha.size() * 4, 0);
    for (std::size_t i = 0; i < _picture.Alpha.size(); ++i) _pixels[4 * i + 3] = _picture.Alpha[i];
    _pages.back()->Write(_free, size, _pixels);

    letter.Page = _pages.back().get();
    letter.At = _free;
    letter.Size = size;
    letter.Corner = _picture.Corner;
    _free.x += size.x;
    _rowHeight = std::max(_rowHeight, size.y);
}
