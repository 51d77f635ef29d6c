/*
 * Takes one still picture from a camera and shows it on a raw image in ever softer steps. Each
 * start fills in the missing image and camera, stops the blur before it and runs a new coroutine.
 * Switching the component off lets go of the picture.
 */
#include "ui/framework/effects/background_blur_renderer.h"

#include "engine/core/log.h"
#include "interaction/interaction_system.h"
#include "ui/framework/ui_system.h"

namespace {
/// The blur size of the softest picture.
constexpr float SoftestBlurSize = 2.75f;
}  // namespace

BackgroundBlurRenderer::BackgroundBlurRenderer() {
    SetAlpha(1);
}

void BackgroundBlurRenderer::Describe(Fields<BackgroundBlurRenderer>& f) {
    using B = BackgroundBlurRenderer;
    f.Base<Component>();
    f("sourceCamera", &B::_sourceCamera);
    f("rawImage", &B::_rawImage);
    f("targetBlurSize", &B::_targetBlurSize);
    f("renderFrequency", &B::_renderFrequency);
    f("isUICamera", &B::_isUiCamera);
    f("startsWhenShown", &B::_startsWhenShown);
}

int BackgroundBlurRenderer::BlurIterations() const {
    constexpr float rounding = 0.001f;  // or half a second would not hold twelve steps of 1/24 second
    // 0.5 / (1/24) gives 12 steps. A step longer than half a second gives none, and then no
    // picture is put on the image.
    return int(SequenceTime / _renderFrequency + rounding);
}

void BackgroundBlurRenderer::SetAlpha(float alpha) {
    _targetMaterial.Set("_Tint", Color(1, 1, 1, alpha));
}

void BackgroundBlurRenderer::InitialInitialize() {
    if (!_rawImage) _rawImage = &GetObject().GetOrAdd<RawImage>();
    // Looked up when a blur starts, and only if the template names no camera.
    if (!_sourceCamera)
        _sourceCamera = _isUiCamera ? &UISystem::UiCamera() : InteractionSystem::CameraControl().GetCamera();
    _rawImage->SetMaterial(&_targetMaterial);
}

void BackgroundBlurRenderer::SmoothBlurTargetRenderTexture() {
    InitialInitialize();
    _blur.Stop();
    _blur = Start(Blur());
}

Routine BackgroundBlurRenderer::Blur() {
    if (!_sourceCamera) {
        Log::Error("Blur source camera is null");
        co_return;
    }
    _blurredResult = std::make_unique<FrozenPicture>(*_sourceCamera);
    const int iterations = BlurIterations();
    for (int i = 1; i <= iterations; ++i) {
        // The strength grows evenly up to the target. With a target of 2 it ends at 2 / 2.75,
        // about 0.73, and step 6 of 12 gives about 0.36.
        _blurredResult->SetStrength(_targetBlurSize / SoftestBlurSize * float(i) / float(iterations));
        _rawImage->SetTexture(&_blurredResult->Picture());
        co_await Seconds(_renderFrequency);
    }
}

void BackgroundBlurRenderer::OnEnable() {
    if (_startsWhenShown) SmoothBlurTargetRenderTexture();
}
void BackgroundBlurRenderer::OnDisable() {
    // The image lets go of the texture before the picture that owns it is destroyed.
    if (_rawImage) _rawImage->SetTexture(nullptr);
    _blurredResult.reset();
}
