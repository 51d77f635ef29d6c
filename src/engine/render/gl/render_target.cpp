/*
 * Lends textures for drawing and takes them back through the deleter of `RenderTarget`. `Take`
 * moves a texture from the free list to the list of taken ones, the deleter moves it back with age
 * 0, and `Age` deletes what stays free too long. Steps put off meanwhile run in `CatchUp`, or
 * vanish once nothing is taken.
 */
#include "engine/render/gl/render_target.h"

#include <algorithm>
#include <utility>

#include "engine/render/gl/page_array.h"

void BackToPool::operator()(Texture* texture) const {
    std::unique_ptr<Texture> owned(texture);
    // Without a pool to return to, `owned` deletes the texture here.
    if (!RenderTargets::Exists()) return;
    RenderTargets& targets = RenderTargets::Get();
    targets._free.push_back({std::move(owned), 0});
    std::erase(targets._taken, texture);
    if (targets._taken.empty()) targets._postponed.clear();
}

RenderTarget RenderTargets::Take(Int2 size, Texture::Use use) {
    size = {std::max(size.x, 1), std::max(size.y, 1)};
    // Searches from the texture given back last, which is most likely still in the device's caches.
    for (auto free = _free.rbegin(); free != _free.rend(); ++free) {
        if (free->texture->Size() != size || free->texture->UseOf() != use) continue;
        RenderTarget found(free->texture.release());
        // The base of a reverse iterator lies one element further on, so the base of the next one
        // is the element just found.
        _free.erase(std::next(free).base());
        _taken.push_back(found.get());
        return found;
    }
    RenderTarget made(new Texture(use, size));
    _taken.push_back(made.get());
    return made;
}

bool RenderTargets::IsTaken(const Texture* texture) const {
    return std::ranges::find(_taken, texture) != _taken.end();
}

void RenderTargets::CatchUp() {
    // Empties the list before the first step runs, so that a step may postpone another without
    // changing the list being walked.
    for (const auto& step : std::exchange(_postponed, {})) {
        PageArray::Get().BeginFrame();
        step();
    }
}

void RenderTargets::Age() {
    constexpr int longest = 180;
    std::erase_if(_free, [](Free& free) { return ++free.age > longest; });
}
