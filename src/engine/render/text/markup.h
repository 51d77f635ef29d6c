#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

/// How a stretch of a rich text differs from the text's style.
struct TextSpan {
    std::size_t Begin = 0;  // byte in the plain text
    std::optional<Color> Fill;
    float Size = 0;   // 0: as the style says
    float Scale = 1;  // times `Size`
    bool IsBold = false, IsItalic = false, IsUnderlined = false, IsStruck = false;
    bool IsRaised = false;  // <sup>: small and high, as the 2 of square metres
};

struct TextPicture {
    std::size_t At;  // byte in the plain text, where `PictureMark` stands for it
    std::string Sprite;
};
constexpr char32_t PictureMark = 0xfffc;

/// Makes what a player has written safe inside a rich text: it shows as written, tags included.
std::string AsWritten(std::string_view text);

/// A rich text taken apart into plain text, looks and pictures. Reading another text reuses its memory.
struct MarkedText {
    std::string Plain;            // clean UTF-8 without tags
    std::vector<TextSpan> Spans;  // in order; the first begins at 0
    std::vector<TextPicture> Pictures;

    void Read(std::string_view text, bool isRich);

private:
    struct Tag {
        std::string_view name, value;
    };
    bool Apply(Tag tag);
    void Close(std::string_view name);
    void BeginSpan();
    std::vector<Tag> _open;
};
