#include "engine/render/gl/render_target.h"

#include <algorithm>

void BackToPool::operator()(Texture* texture) const {
    std::unique_ptr<Texture> owned(texture);
    if (RenderTargets::Exists()) RenderTargets::Get()._free.push_back({std::move(owned), 0});
}

RenderTarget RenderTargets::Take(Int2 size, Texture::Use use) {
    size = {std::max(size.x, 1), std::max(size.y, 1)};
    // The one that came back last is most likely still in the device's caches.
    for (auto free = _free.rbegin(); free != _free.rend(); ++free) {
        if (free->texture->Size() != size || free->texture->UseOf() != use) continue;
        RenderTarget found(free->texture.release());
        _free.erase(std::next(free).base());
        return found;
    }
    return RenderTarget(new Texture(use, size));
}

void RenderTargets::Age() {
    constexpr int longest = 180;
    std::erase_if(_free, [](Free& free) { return ++free.age > longest; });
}
