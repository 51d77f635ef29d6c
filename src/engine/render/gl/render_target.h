#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/current.h"
#include "engine/render/gl/texture.h"

struct BackToPool {
    void operator()(Texture* texture) const;
};
/// A texture to draw into that goes back to the pool when it is no longer held.
using RenderTarget = std::unique_ptr<Texture, BackToPool>;

/// The pool of textures that effects and snapshots are drawn into. A texture given back is kept for a while, for the
/// next effect that needs one of that size.
class RenderTargets : public Current<RenderTargets> {
public:
    /// Hands out a texture, which still shows whatever was drawn into it last. `use` is Target or Mask.
    RenderTarget Take(Int2 size, Texture::Use use = Texture::Use::Target);
    /// Called once a frame: deletes textures that nobody has taken for some seconds.
    void Age();
    int Count() const { return int(_free.size()); }

    bool IsTaken(const Texture* texture) const;
    /// Puts off a step that draws into a texture of the pool, until `CatchUp` runs it. Once all textures are back in
    /// the pool, nobody can see the result any more, and the step is dropped.
    void Postpone(std::function<void()> step) { _postponed.push_back(std::move(step)); }
    void CatchUp();

private:
    friend BackToPool;
    struct Free {
        std::unique_ptr<Texture> texture;
        int age;
    };
    std::vector<Free> _free;
    std::vector<const Texture*> _taken;
    std::vector<std::function<void()>> _postponed;
};
