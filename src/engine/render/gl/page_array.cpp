#include "engine/render/gl/page_array.h"

#include <GLES3/gl32.h>
#include <SDL_video.h>

#include <algorithm>

#include "engine/render/gl/texture.h"

PageArray::~PageArray() {
    glDeleteTextures(1, &_id);
    glDeleteFramebuffers(1, &_frame);
}

// ---- who lies where

/// The first gap that is high enough, or a new layer.
PageArray::Spot PageArray::Place(std::vector<Taken>& layers, int height) {
    constexpr int step = 1 << (Levels - 1);  // a whole pixel in the smallest copy, too
    height = (height + step - 1) / step * step;
    for (std::size_t layer = 0;; ++layer) {
        if (layer == layers.size()) layers.emplace_back();
        Taken& taken = layers[layer];
        int top = 0;
        auto next = taken.begin();
        while (next != taken.end() && next->top - top < height) {
            top = next->top + next->height;
            ++next;
        }
        if (next == taken.end() && Texture::PageSize - top < height) continue;
        return *taken.insert(next, {int(layer), top, height});
    }
}

void PageArray::Reserve(std::span<const int> heights) {
    std::vector<Taken> planned = _layers;
    for (const int height : heights) Place(planned, height);
    Grow(planned.size());
}

PageArray::Spot PageArray::Take(int height) {
    std::vector<Taken> layers = _layers;
    const Spot spot = Place(layers, height);
    Grow(layers.size());
    _layers = std::move(layers);
    return spot;
}

void PageArray::Give(const Spot& spot) {
    std::erase_if(_layers[std::size_t(spot.layer)], [&](const Spot& taken) { return taken.top == spot.top; });
}

// ---- the device's side

void PageArray::Grow(std::size_t layers) {
    if (layers <= _layers.size()) return;
    unsigned larger = 0;
    glGenTextures(1, &larger);
    glBindTexture(GL_TEXTURE_2D_ARRAY, larger);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, Levels, GL_RGBA8, Texture::PageSize, Texture::PageSize, int(layers));
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (!_frame) glGenFramebuffers(1, &_frame);

    // Newer devices copy between textures; the others go through a frame that reads the old one.
    const auto copyImage = reinterpret_cast<PFNGLCOPYIMAGESUBDATAPROC>(SDL_GL_GetProcAddress("glCopyImageSubData"));
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame);
    for (int layer = 0; layer < Layers(); ++layer) {
        if (_layers[std::size_t(layer)].empty()) continue;
        for (int level = 0; level < Levels; ++level) {
            const int size = Texture::PageSize >> level;
            if (copyImage) {
                copyImage(_id, GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, larger, GL_TEXTURE_2D_ARRAY, level, 0, 0, layer,
                          size, size, 1);
                continue;
            }
            glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, _id, level, layer);
            glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, size, size);
        }
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glDeleteTextures(1, &_id);
    _id = larger;
    _layers.resize(layers);
}

void PageArray::Clear(const Spot& spot) {
    const float nothing[4] = {0, 0, 0, 0};
    glEnable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _frame);
    for (int level = 0; level < Levels; ++level) {
        glScissor(0, spot.top >> level, Texture::PageSize >> level, spot.height >> level);
        glFramebufferTextureLayer(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, _id, level, spot.layer);
        glClearBufferfv(GL_COLOR, 0, nothing);
    }
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glDisable(GL_SCISSOR_TEST);
}

void PageArray::Write(int layer, int level, Int2 at, Int2 size, const std::uint8_t* premultiplied) {
    glBindTexture(GL_TEXTURE_2D_ARRAY, _id);
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, at.x, at.y, layer, size.x, size.y, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                    premultiplied);
}
