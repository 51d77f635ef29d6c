#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/files.h"
#include "engine/core/geometry.h"
#include "engine/core/ref.h"

/// A picture made ready for the device, on any thread: colours multiplied by their alpha, so that they blend and shrink
/// without dark fringes, with two smaller copies for drawing from afar.
struct PreparedPicture {
    Int2 size{0, 0};
    std::vector<std::uint8_t> levels[3];  // each half as large as the one before, rounded up

    /// Prepares a picture. `pixels`: rows from the top, 4 bytes for each pixel with straight alpha.
    PreparedPicture(Int2 size, std::vector<std::uint8_t> pixels);
    static Int2 SizeOf(Int2 size, int level) { return (size + ((1 << level) - 1)) / (1 << level); }
};

/// Pixels that the drawing device can draw from or into. Pages of atlases and of fonts share one array on the device,
/// so that sprites and letters of many pages go in one batch.
///
/// Places on a texture go from (0, 0), the picture's upper left corner, to (1, 1).
class Texture : public Watched {
public:
    /// What a texture is for. Page: a page of the shared array. Picture: a texture of its own. Target: to draw into.
    /// Mask: to draw into as well, with one channel, shown as white with that opacity.
    enum class Use { Page, Picture, Target, Mask };
    /// Width and height of a layer of the shared array, in pixels. Pages of less height share a layer.
    static constexpr int PageSize = 2048;

    /// Makes a texture. `pixels`: rows from the top, 4 bytes for each pixel with straight alpha (1 byte for masks).
    /// Without pixels the texture begins empty. A page without size takes no memory and is white everywhere.
    Texture(Use use, Int2 size, std::span<const std::uint8_t> pixels = {});
    /// Makes a page from a PNG file, which is read when the page is drawn; `name` is for the log if the file is broken.
    Texture(std::string name, Files::Reader file);
    ~Texture() override;
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    Int2 Size() const { return _size; }
    Use UseOf() const { return _use; }
    /// The page's number for `Vertex::Page`; 0 for textures that are not in the shared array.
    int PageNumber() const { return _page; }
    /// Turns a pixel's place on this texture, counted from the upper left corner, into the units of `Vertex::Uv`.
    Vec2 UvOf(Vec2 pixel) const { return _use == Use::Page ? pixel / float(PageSize) : pixel / Vec2(_size); }
    /// OpenGL's number for this texture, which must not be a page of the shared array. The first call makes the texture
    /// on the device.
    unsigned Id() const;

    /// Changes the pixels of a rectangle, whose upper left corner is `at`. The smaller copies of pages stay as they
    /// are: letters need none.
    void Write(Int2 at, Int2 size, std::span<const std::uint8_t> pixels);

private:
    friend class Renderer;
    Use _use;
    Int2 _size;
    int _page = 0;
    mutable unsigned _id = 0;
    mutable unsigned _frame = 0;  // the device's name for drawing into it
};
