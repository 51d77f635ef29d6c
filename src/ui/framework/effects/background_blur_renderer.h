#pragma once
#include <memory>

#include "engine/render/effects.h"
#include "engine/render/gl/material.h"
#include "engine/ui/graphic.h"

/// A still picture of the city behind a window, which grows softer for half a second. It stands in the window's
/// template, on a raw image that fills the screen. The window starts the blur when it opens, unless the template does:
///
///     _blur->SetAlpha(1);
///     _blur->SmoothBlurTargetRenderTexture();
class BackgroundBlurRenderer : public Component {
public:
    BackgroundBlurRenderer();

    /// Takes a new picture of what lies behind the window, and begins to blur it.
    void SmoothBlurTargetRenderTexture();
    void SetAlpha(float alpha);

    /// How soft the blurred picture is, from 0 to 1.
    float Strength() const { return _blurredResult ? _blurredResult->Strength() : 0; }

    static void Describe(Fields<BackgroundBlurRenderer>& f);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr float SequenceTime = 0.5f;

    int BlurIterations() const;
    void InitialInitialize();
    Routine Blur();

    Ref<Camera> _sourceCamera;
    Ref<RawImage> _rawImage;
    float _targetBlurSize = 2;
    float _renderFrequency = 1 / 24.0f;  // seconds from one step of the blur to the next
    bool _isUiCamera = false;            // true when the interface lies behind the picture, not the city
    bool _startsWhenShown = false;

    Material _targetMaterial{"VFX/UI/WindowBGShader"};
    std::unique_ptr<FrozenPicture> _blurredResult;
    RoutineHandle _blur;
};
