#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/ref.h"
#include "engine/render/gl/page_array.h"

/// A picture made ready for the device, which may happen on any thread: colours multiplied by their alpha, so that they
/// blend and shrink without dark fringes, with two smaller copies for drawing from afar.
struct PreparedPicture {
    Int2 size{0, 0};
    std::vector<std::uint8_t> levels[3];  // each half as large as the one before, rounded up

    /// `pixels`: rows from the top, 4 bytes each with straight alpha.
    PreparedPicture(Int2 size, std::vector<std::uint8_t> pixels);
    static Int2 SizeOf(Int2 size, int level) { return (size + ((1 << level) - 1)) / (1 << level); }
};

/// Pixels that the drawing device can draw from or into. Pages of atlases and of fonts share one array on the device,
/// so that sprites and letters of many pages go in one batch; a texture knows its layer there.
///
/// Places on a texture go from (0, 0), the picture's upper left corner, to (1, 1).
class Texture : public Watched {
public:
    /// A page of the shared array; a picture of its own; drawn into; one channel, drawn as white with that opacity.
    enum class Use { Page, Picture, Target, Mask };
    /// The shared array's layers have this many pixels on each side; lower pages lie one below the other in a layer.
    static constexpr int PageSize = 2048;

    /// `pixels`: rows from the top, 4 bytes each with straight alpha (1 byte for masks). Without any it begins empty. A
    /// page without size takes no memory and is white everywhere.
    Texture(Use use, Int2 size, std::span<const std::uint8_t> pixels = {});
    /// A page.
    explicit Texture(const PreparedPicture& picture);
    ~Texture() override;
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    Int2 Size() const { return _size; }
    Use UseOf() const { return _use; }
    int Layer() const { return _spot.layer < 0 ? 0 : _spot.layer; }
    /// Where a pixel of this texture lies, counted from its upper left corner, in the terms of `Vertex::Uv`.
    Vec2 UvOf(Vec2 pixel) const {
        return _use == Use::Page ? Vec2{pixel.x, pixel.y + float(_spot.top)} / float(PageSize) : pixel / Vec2(_size);
    }
    unsigned Id() const;  // the device's name for it, or for the array in which it lies

    /// `at` is the upper left corner of what changes. The smaller copies of pages stay as they are: letters, which are
    /// written one by one, do without.
    void Write(Int2 at, Int2 size, std::span<const std::uint8_t> pixels);

private:
    friend class Renderer;
    Use _use;
    Int2 _size;
    PageArray::Spot _spot;  // of pages
    unsigned _id = 0;
    mutable unsigned _frame = 0;  // the device's name for drawing into it
};
