#pragma once
#include "engine/render/camera.h"

/// Darkens the edges of the screen, so that a window's subject stands out.
class VignettePass : public ImagePass {
public:
    float Power = 0;                               // 0: off
    float FocusInner = 0.35f, FocusOuter = 0.95f;  // distances from the middle where the dark begins and is full

    void Apply(const Texture& source, const Texture* target) override;
    bool IsNeeded() const override { return Power > 0; }
    static void Describe(Fields<VignettePass>& f);

private:
    Material _material{"VFX/Vignette"};
};

/// Draws a soft glow around everything on the layers in `Mask`.
class OutlinePass : public ImagePass {
public:
    Color GlowColor{1, 0.95f, 0.6f};
    float Intensity = 0;  // 0: off
    float BlurSize = 3;
    int Downsample = 2;  // how often the screen's size is halved for the glow
    int Iterations = 1;
    unsigned Mask;  // the layers that glow

    OutlinePass();
    void Apply(const Texture& source, const Texture* target) override;
    bool IsNeeded() const override { return Intensity > 0; }
    static void Describe(Fields<OutlinePass>& f);

private:
    Material _shape{"VFX/Outline/Mask"}, _outline{"VFX/Outline/Outline"};
};

/// What a camera saw at one moment, to stand blurred behind a window. Drawn once; after that only a change of the
/// blur's strength costs anything.
class FrozenPicture {
public:
    explicit FrozenPicture(const Camera& camera);

    /// Sets how blurred the picture is, from 0, as sharp as the screen, to 1.
    void SetStrength(float strength);
    float Strength() const { return _strength; }
    const Texture& Picture() const { return _strength > 0 ? *_mixed : *_copies[0]; }

private:
    static constexpr int Copies = 5;  // each half as large and softer than the one before
    RenderTarget _copies[Copies], _mixed;
    float _strength = 0;
    Material _blur{"VFX/Blur"};
};
