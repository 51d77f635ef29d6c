/*
 * Draws effects over whole pictures by setting parameters on a material and letting the renderer
 * draw one texture into another with it. The two passes get source and target from their caller
 * each time, while the frozen picture blurs a snapshot once in its constructor and later only
 * mixes the copies. Textures in between come from `RenderTargets`.
 */
#include "engine/render/effects.h"

#include <algorithm>
#include <cmath>

#include "engine/render/renderer.h"
#include "engine/scene/scene.h"

// ---- vignette

void VignettePass::Describe(Fields<VignettePass>& f) {
    f.Base<Component>();
    f("power", &VignettePass::Power);
    f("inner", &VignettePass::FocusInner);
    f("outer", &VignettePass::FocusOuter);
}

void VignettePass::Apply(const Texture& source, const Texture* target) {
    _material.Set("_Pow", Power);
    _material.Set("_FIn", FocusInner);
    _material.Set("_FOut", FocusOuter);
    Renderer::Get().Apply(_material, source, target);
}

// ---- outline

OutlinePass::OutlinePass() : Mask(Layers::Mask(Layers::Highlight)) {}

void OutlinePass::Describe(Fields<OutlinePass>& f) {
    f.Base<Component>();
    f("color", &OutlinePass::GlowColor);
    f("intensity", &OutlinePass::Intensity);
    f("blurSize", &OutlinePass::BlurSize);
    f("downsample", &OutlinePass::Downsample);
    f("iterations", &OutlinePass::Iterations);
    f("mask", &OutlinePass::Mask);
}

void OutlinePass::Apply(const Texture& source, const Texture* target) {
    Renderer& renderer = Renderer::Get();
    RenderTargets& targets = RenderTargets::Get();
    // With `Downsample` 2 the divisor is 1 << 2 = 4, so 1920 x 1080 becomes 480 x 270; the clamp
    // keeps it within 1 to 64.
    const Int2 screen = source.Size(), small = screen / (1 << std::clamp(Downsample, 0, 6));
    const RenderTarget shape = targets.Take(screen / 2, Texture::Use::Mask);
    const Camera& camera = *GetObject().Get<Camera>();
    camera.DrawInto(*shape, Mask, &_shape);

    RenderTarget soft = targets.Take(small, Texture::Use::Mask);
    renderer.Copy(*shape, soft.get());
    // Shrinks the blur along with the texture: the defaults give 3 / 4 = 0.75, so the first round
    // uses 1.75 and a second would use 2.75.
    float reach = BlurSize / float(1 << std::clamp(Downsample, 0, 6));
    for (int i = 0; i < Iterations; ++i) {
        reach += 1;
        _outline.Set("_Parameter", glm::vec4(reach, -reach, 0, 0));
        // Going to `sideways` and back means no texture is read while it is drawn into, and `soft`
        // holds the result after each round.
        const RenderTarget sideways = targets.Take(small, Texture::Use::Mask);
        renderer.Apply(_outline, *soft, sideways.get(), 1);
        renderer.Apply(_outline, *sideways, soft.get(), 2);
    }
    // Comes after `shape` was copied, so this layer changes `_Mask` but not the glow.
    renderer.DrawScene(camera, Layers::Mask(Layers::ByName("OverGlow")), &_shape, shape.get());
    _outline.Set("_SceneTex", Ref<const Texture>(&source));
    _outline.Set("_Mask", Ref<const Texture>(shape.get()));
    _outline.Set("_Col", GlowColor);
    _outline.Set("_Intensity", Intensity);
    renderer.Apply(_outline, *soft, target, 3);
}

// ---- frozen pictures

FrozenPicture::FrozenPicture(const Camera& camera) {
    _copies[0] = camera.Snapshot();
    for (int i = 1; i < Copies; ++i) {
        _copies[i] = RenderTargets::Get().Take(_copies[i - 1]->Size() / 2);
        Renderer::Get().Apply(_blur, *_copies[i - 1], _copies[i].get(), 0);
    }
}

void FrozenPicture::SetStrength(float strength) {
    strength = std::clamp(strength, 0.0f, 1.0f);
    if (strength == _strength) return;
    _strength = strength;
    if (strength <= 0) return;
    if (!_mixed) _mixed = RenderTargets::Get().Take(_copies[0]->Size());
    // Strength 0.5 gives step 2 and hands over copies 2 and 3. Strength 1 would give 4; the limit
    // of 3.999 keeps `sharper + 1` at the last copy.
    const float step = std::min(strength * (Copies - 1), Copies - 1.001f);
    const int sharper = int(step);
    _blur.Set("_Step", step);
    _blur.Set("_Softer", Ref<const Texture>(_copies[sharper + 1].get()));
    Renderer::Get().Apply(_blur, *_copies[sharper], _mixed.get(), 1);
}
