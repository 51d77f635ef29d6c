#pragma once
#include <span>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/geometry.h"

/// The one texture of the device that holds all pages of atlases and fonts in its layers, each with two smaller copies
/// for drawing from afar. Low pages share a layer. It grows when it is full. Made by the renderer, used by `Texture`.
class PageArray : public Current<PageArray> {
public:
    static constexpr int Levels = 3;
    /// Rows of a layer, from `top` down.
    struct Spot {
        int layer = -1, top = 0, height = 0;
    };

    PageArray() = default;
    ~PageArray();

    /// Makes room for pages of these heights at once, which is much cheaper than growing by each.
    void Reserve(std::span<const int> heights);
    Spot Take(int height);
    void Give(const Spot& spot);
    /// Makes it transparent.
    void Clear(const Spot& spot);
    void Write(int layer, int level, Int2 at, Int2 size, const std::uint8_t* premultiplied);
    unsigned Id() const { return _id; }
    int Layers() const { return int(_layers.size()); }

private:
    using Taken = std::vector<Spot>;  // what lies in one layer, from the top
    static Spot Place(std::vector<Taken>& layers, int height);
    void Grow(std::size_t layers);

    unsigned _id = 0, _frame = 0;
    std::vector<Taken> _layers;
};
