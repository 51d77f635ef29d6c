/*
 * Draws the spotlight as a pass over a camera's picture. The focus methods store a target and
 * enable the pass; Apply then works out the hole's middle and size in pixels each time it runs and
 * hands them to the material. The hole therefore follows a moving target without further calls.
 */
#include "ui/framework/guidance/tutorial_focus.h"

#include "engine/motion/animator.h"
#include "engine/render/renderer.h"
#include "engine/scene/picking.h"
#include "engine/ui/canvases.h"
#include "engine/ui/rect_transform.h"

void TutorialFocus::FocusOnUiComponent(RectTransform& component) {
    _targetUi = &component;
    Reveal("UiTutorialFocus");
}

void TutorialFocus::FocusOnWorldComponent(CircleCollider& component) {
    // The radius is copied now, so a later change of the collider's radius shows only after
    // another call.
    _circleRadius = component.Radius;
    _targetWorld = &component;
    Reveal("WorldTutorialFocus");
}

void TutorialFocus::Reveal(std::string_view state) {
    // Enabling comes first, so that the component is on when the animation starts. Without an
    // animator the spotlight appears with its present values.
    SetEnabled(true);
    if (_animator) _animator->Play(state);
}

void TutorialFocus::Apply(const Texture& source, const Texture* target) {
    constexpr float SofterInWorld = 100;
    const Vec2 screen = Canvases::Get().ScreenSize();
    Vec2 middle{0, 0}, size{0, 0};
    // A local copy, so the addition for targets in the world does not pile up from picture to
    // picture. The default 30 gives 130 each time.
    float falloff = _falloff;
    if (_targetUi) {
        middle = _targetUi->GetObject().WorldPosition();
        size = _targetUi->Size();
    } else if (_targetWorld) {
        middle = _targetWorld->GetObject().WorldPosition();
        // A round hole passes its radius in x and leaves y at 0.
        size.x = _circleRadius;
        falloff += SofterInWorld;
        if (_hasOverlay) _currentMaterial.Set("_FullscreenCol", _overlayBrightness);
    }
    if (_sourceCamera) middle = _sourceCamera->WorldToScreen(middle);
    // Sizes are given for a screen of ReferenceHeight. On one twice as high, a size of 100 becomes
    // 200 pixels.
    size *= screen.y / Canvases::ReferenceHeight;

    _currentMaterial.Set("_Screen", screen);
    _currentMaterial.Set("_Fullscreen", _hasOverlay ? 0.0f : 1.0f);
    _currentMaterial.Set("_Intensity", _power);
    _currentMaterial.Set("_Falloff", falloff);
    _currentMaterial.Set("_PosX", middle.x);
    _currentMaterial.Set("_PosY", middle.y);
    _currentMaterial.Set("_SizeX", size.x);
    _currentMaterial.Set("_SizeY", size.y);
    Renderer::Get().Apply(_currentMaterial, source, target);
}

void TutorialFocus::Describe(Fields<TutorialFocus>& f) {
    f.Base<Component>();
    f("power", &TutorialFocus::_power);
    f("falloff", &TutorialFocus::_falloff);
    f("scrOverlay", &TutorialFocus::_hasOverlay);
    f("scrOverlayCol", &TutorialFocus::_overlayBrightness);
    f("animator", &TutorialFocus::_animator);
    f("sourceCamera", &TutorialFocus::_sourceCamera);
}
