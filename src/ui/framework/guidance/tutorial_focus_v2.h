#pragma once
#include <memory>

#include "engine/motion/sequence.h"
#include "engine/render/gl/material.h"
#include "engine/ui/graphic.h"

class CircleCollider;
class Collider;

/// The tutorial's spotlight: an image over the whole canvas that darkens all but a hole. Each focus lets the darkness
/// close in anew. The one in use is `UISystem::TutorialFocus()`.
class TutorialFocusV2 : public Component {
public:
    /// Whether the spotlight's hole follows its target.
    bool UpdatePosition = false;

    void FocusOnUiComponent(RectTransform& component, bool squareFocusForm, bool updatePosition);
    void FocusOnWorldComponent(CircleCollider& component, bool setLastSibling, bool updatePosition);
    void FocusOnWorldComponent(Collider& component, float radius, bool setLastSibling, bool updatePosition);
    void FocusOnScreenCenter(float radius, bool setLastSibling);
    void EnableFocus();
    void DisableFocus() { SetIsEnabled(false); }

    /// Whether the spotlight is seen. Only its image is switched; the component stays enabled.
    bool IsEnabled() const { return _image->IsEnabled(); }
    void SetIsEnabled(bool isEnabled) { _image->SetEnabled(isEnabled); }
    void SetFocusForm(bool isSquare) { _currentMaterial->Set("_IsSquere", int(isSquare)); }
    void SetCustomCircleRadius(float value) { _circleRadius = value; }
    void UpdateScreenResolutionsParam();

    static void Describe(Fields<TutorialFocusV2>& f);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void BeginRoundFocus(bool setLastSibling);
    void FollowTarget();
    /// Places the spotlight's hole; `middle` is in the canvas's own space.
    void SetHole(Vec2 middle, Vec2 size);

    Ref<Image> _image;
    std::unique_ptr<Material> _currentMaterial;
    float _power = 1, _falloff = 0;  // how dark it gets, and how soft the hole's edge stays
    Ref<RectTransform> _targetUi;
    Ref<Collider> _targetWorld;
    float _circleRadius = 0, _falloffCoefficient = 1, _scaleFactor = 1;
    Sequence _reveal;
};
