/*
 * Turns pixels with straight alpha into premultiplied ones and brings them to the device.
 * `PreparedPicture` does so for a whole picture and adds the smaller copies, while
 * `Texture::Write` does it for a rectangle. A texture used as a page is just a number in
 * `PageArray`, which its constructors, `Write` and the destructor pass their work to. The other
 * uses own a texture on the device, which `Id` makes when it is first needed.
 */
#include "engine/render/gl/texture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cassert>
#include <cstring>

#include "engine/render/gl/page_array.h"
#include "engine/render/renderer.h"

namespace {
// Selects two of a pixel's four colour parts at a time, with eight free bits above each, to reckon with both at once.
constexpr std::uint32_t Pair = 0x00ff00ff;

// Red and blue lie 16 bits apart, so one multiplication serves both: the largest product here, 255
// * 254 + 128 = 64898, stays below 65536 and does not run into its neighbour. The order of the
// bytes is that of a little-endian number, with alpha on top.
void Premultiply(std::vector<std::uint8_t>& pixels) {
    for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) {
        const std::uint32_t alpha = pixels[i + 3];
        if (alpha == 255) continue;
        std::uint32_t pixel;
        std::memcpy(&pixel, &pixels[i], 4);
        // Multiplies the colours by alpha; the products are divided by 255 and rounded.
        std::uint32_t redBlue = (pixel & Pair) * alpha + 0x00800080, green = (pixel >> 8 & 255) * alpha + 128;
        // Adding a 256th of the sum before dividing by 256 gives the division by 255. For a colour
        // of 200 and an alpha of 128: 25600 + 128 = 25728, plus 100 is 25828, and 25828 / 256
        // gives 100, as 25600 / 255 does when rounded.
        redBlue = (redBlue + (redBlue >> 8 & Pair)) >> 8 & Pair;
        // Green belongs in bits 8 to 15, where the quotient already lies, so masking replaces
        // shifting down and up again.
        green = (green + (green >> 8)) & 0xff00;
        pixel = redBlue | green | alpha << 24;
        std::memcpy(&pixels[i], &pixel, 4);
    }
}

/// Makes a copy of half the size. Each pixel is the average of four; the last ones count twice where a side is odd.
std::vector<std::uint8_t> Halve(const std::vector<std::uint8_t>& from, Int2 size) {
    // Rounds up: 5 pixels become 3, the last of them made from the fifth pixel alone.
    const Int2 half = PreparedPicture::SizeOf(size, 1);
    std::vector<std::uint8_t> pixels(std::size_t(half.x) * std::size_t(half.y) * 4);
    std::uint8_t* out = pixels.data();
    const auto at = [](const std::uint8_t* place) {
        std::uint32_t pixel;
        std::memcpy(&pixel, place, 4);
        return pixel;
    };
    for (int y = 0; y < half.y; ++y) {
        const std::uint8_t* upper = &from[std::size_t(y * 2) * std::size_t(size.x) * 4];
        const std::uint8_t* lower = y * 2 + 1 < size.y ? upper + std::size_t(size.x) * 4 : upper;
        for (int x = 0; x < half.x; ++x, upper += 8, lower += 8, out += 4) {
            const int right = x * 2 + 1 < size.x ? 4 : 0;
            const std::uint32_t a = at(upper), b = at(upper + right), c = at(lower), d = at(lower + right);
            // Each sum is at most 4 * 255 + 2 = 1022 and fits into the free bits. The 2 makes the
            // division by 4 round: parts of 1, 1, 1 and 0 give 5 >> 2 = 1 rather than 0.
            const std::uint32_t even = (a & Pair) + (b & Pair) + (c & Pair) + (d & Pair) + 0x00020002;
            const std::uint32_t odd =
                (a >> 8 & Pair) + (b >> 8 & Pair) + (c >> 8 & Pair) + (d >> 8 & Pair) + 0x00020002;
            const std::uint32_t pixel = (even >> 2 & Pair) | (odd >> 2 & Pair) << 8;
            std::memcpy(out, &pixel, 4);
        }
    }
    return pixels;
}
}  // namespace

PreparedPicture::PreparedPicture(Int2 s, std::vector<std::uint8_t> pixels) : size(s) {
    Premultiply(pixels);
    levels[0] = std::move(pixels);
    // Each copy is made from the one before. Rounding up at each step leads to the same size as
    // `SizeOf` gives directly: 5 becomes 3, then 2, and (5 + 3) / 4 is 2 too.
    for (int level = 1; level < PageArray::Levels; ++level)
        levels[level] = Halve(levels[level - 1], SizeOf(size, level - 1));
}

// The file's real size is unknown until it is read, so `Size` answers that of a whole layer, even
// for a lower picture.
Texture::Texture(std::string name, Files::Reader file)
    : _use(Use::Page), _size(PageSize, PageSize), _page(PageArray::Get().Add(std::move(name), std::move(file))) {}

Texture::Texture(Use use, Int2 size, std::span<const std::uint8_t> pixels) : _use(use), _size(size) {
    assert(use != Use::Page || (size.x <= PageSize && size.y <= PageSize));
    if (use == Use::Page && size.x > 0 && size.y > 0) _page = PageArray::Get().AddBlank(size.y);
    // Except for pages, writing makes the texture on the device at once; without pixels that waits
    // for the first call of `Id`.
    if (!pixels.empty()) Write({0, 0}, size, pixels);
}

Texture::~Texture() {
    if (!PageArray::Exists()) return;  // the device is gone, and all its textures with it
    if (_page) PageArray::Get().Remove(_page);
    if (_id) glDeleteTextures(1, &_id);
    if (_frame) glDeleteFramebuffers(1, &_frame);
}

unsigned Texture::Id() const {
    assert(_use != Use::Page);
    if (_id) return _id;
    Renderer::Get().OpenDevice();
    const bool isMask = _use == Use::Mask;
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D, _id);
    int levels = 1;
    if (_use == Use::Picture)
        while (levels < 4 && (std::min(_size.x, _size.y) >> levels) > 0) ++levels;
    // Fixes size and number of levels for good; afterwards only the contents can change.
    glTexStorage2D(GL_TEXTURE_2D, levels, isMask ? GL_R8 : GL_RGBA8, _size.x, _size.y);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // Reads the single channel for all four, so a mask value of 0.5 arrives as 0.5, 0.5, 0.5, 0.5,
    // which is premultiplied white at half opacity.
    if (isMask)
        for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
    return _id;
}

void Texture::Write(Int2 at, Int2 size, std::span<const std::uint8_t> pixels) {
    if (size.x <= 0 || size.y <= 0) return;
    assert(at.x >= 0 && at.y >= 0 && at.x + size.x <= _size.x && at.y + size.y <= _size.y);
    assert(pixels.size() >= std::size_t(size.x) * std::size_t(size.y) * (_use == Use::Mask ? 1 : 4));
    // Declared out here because `pixels` points into it until the upload is done.
    std::vector<std::uint8_t> copy;
    if (_use != Use::Mask) {
        copy.assign(pixels.begin(), pixels.end());
        Premultiply(copy);
        pixels = copy;
    }
    if (_use == Use::Page) return PageArray::Get().Write(_page, at, size, pixels.data());
    glBindTexture(GL_TEXTURE_2D, Id());
    // Rows of a mask may have any length. With the usual alignment of 4, a row of 5 bytes would be
    // expected to take 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, size.x, size.y, _use == Use::Mask ? GL_RED : GL_RGBA,
                    GL_UNSIGNED_BYTE, pixels.data());
    // Makes all smaller levels anew from the whole texture, however small the rectangle was.
    if (_use == Use::Picture) glGenerateMipmap(GL_TEXTURE_2D);
}
