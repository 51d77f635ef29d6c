#pragma once
#include "engine/render/camera.h"

class Animator;
class CircleCollider;
class RectTransform;

/// A spotlight for tutorials that darkens a camera's whole picture but for a hole, measured in pixels. It darkens only
/// what that camera and those before it draw; the game's own tutorials use `TutorialFocusV2`.
class TutorialFocus : public ImagePass {
public:
    /// Puts the spotlight on an element of the interface or on an object in the city. With targets of both kinds, the
    /// one in the interface counts.
    void FocusOnUiComponent(RectTransform& component);
    void FocusOnWorldComponent(CircleCollider& component);
    void DisableFocus() { SetEnabled(false); }
    void SetFocusForm(bool isSquare) { _currentMaterial.Set("_Square", int(isSquare)); }

    void Apply(const Texture& source, const Texture* target) override;
    static void Describe(Fields<TutorialFocus>& f);

private:
    void Reveal(std::string_view state);

    Material _currentMaterial{"VFX/CameraSpotlight"};
    float _power = 0.7f, _falloff = 30, _circleRadius = 0;
    bool _hasOverlay = false;  // true to dim the hole too, by the factor below
    float _overlayBrightness = 1;
    Ref<RectTransform> _targetUi;
    Ref<CircleCollider> _targetWorld;
    Ref<Animator> _animator;  // may drive "power" and "falloff"
    Ref<Camera> _sourceCamera;
};
