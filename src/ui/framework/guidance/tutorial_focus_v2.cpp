/*
 * Lights a hole in a dark image on the windows' canvas by setting numbers in the image's material.
 * Each focus method sets the form and softness, starts the reveal through EnableFocus, and then
 * places the hole through SetHole. While UpdatePosition is true, OnLateUpdate moves the hole with
 * its target. At most one of _targetUi and _targetWorld is set, and FollowTarget switches the
 * spotlight off when it finds neither.
 */
#include "ui/framework/guidance/tutorial_focus_v2.h"

#include "engine/scene/picking.h"
#include "engine/ui/canvases.h"
#include "tutorial/windows/tutorial_message_window.h"
#include "ui/framework/guidance/perch.h"
#include "ui/framework/ui_helper.h"

namespace {
constexpr float RevealSeconds = 1, FalloffBeforeReveal = 10000;
/// How much larger and softer the spotlight's hole is when it belongs to no element of the interface.
constexpr float RoundFocusCoefficient = 100;
}  // namespace

void TutorialFocusV2::FocusOnUiComponent(RectTransform& component, bool squareFocusForm, bool updatePosition) {
    SetFocusForm(squareFocusForm);
    // Has to be set before EnableFocus, which adds it to the falloff at which the reveal ends.
    _falloffCoefficient = 1;
    EnableFocus();
    _targetUi = &component;
    _targetWorld = nullptr;
    UpdatePosition = updatePosition;
    // Places the hole at once, which is also the only placement when updatePosition is false.
    FollowTarget();
}

void TutorialFocusV2::FocusOnWorldComponent(CircleCollider& component, bool setLastSibling, bool updatePosition) {
    FocusOnWorldComponent(component, component.Radius, setLastSibling, updatePosition);
}

void TutorialFocusV2::FocusOnWorldComponent(Collider& component, float radius, bool setLastSibling,
                                            bool updatePosition) {
    BeginRoundFocus(setLastSibling);
    _targetWorld = &component;
    // A collider's radius is in units of the world and is enlarged for the canvas: 0.5 becomes 50.
    _circleRadius = RoundFocusCoefficient * radius;
    UpdatePosition = updatePosition;
    FollowTarget();
}

void TutorialFocusV2::FocusOnScreenCenter(float radius, bool setLastSibling) {
    BeginRoundFocus(setLastSibling);
    _circleRadius = radius;
    // There is no target to follow, and a late update with UpdatePosition still true would switch
    // the spotlight off.
    UpdatePosition = false;
    // The point (0, 0) is the middle of the canvas. A radius of 3 gives a hole size of 300.
    SetHole({0, 0}, {_falloffCoefficient * _circleRadius, 0});
}

// Clears both targets, so a caller sets its own target only after this call.
void TutorialFocusV2::BeginRoundFocus(bool setLastSibling) {
    SetFocusForm(false);
    _falloffCoefficient = RoundFocusCoefficient;
    if (setLastSibling) {
        GetObject().SetLast();
        // The message window is raised after the spotlight, so that its words are not darkened.
        TutorialMessageWindow::SetOnTop();
    }
    EnableFocus();
    _targetUi = nullptr;
    _targetWorld = nullptr;
}

void TutorialFocusV2::EnableFocus() {
    SetIsEnabled(true);
    Material* material = _currentMaterial.get();
    // Starts fully transparent and extremely soft. The reveal then sharpens and darkens together,
    // so the hole seems to close in on the target.
    material->Set("_Intensity", 0.0f);
    material->Set("_Falloff", FalloffBeforeReveal);
    _scaleFactor = float(Canvases::Get().ScreenSize().y) / Canvases::ReferenceHeight;
    // Ends a reveal that is still running, or two of them would write the same parameters.
    _reveal.Kill();
    // The final falloff is _falloff plus 1 for an element of the interface, and plus 100 for a
    // round hole.
    _reveal.Append(ChangeParameter(material, "_Falloff", _falloff + _falloffCoefficient, RevealSeconds))
        .Join(ChangeParameter(material, "_Intensity", _power, RevealSeconds))
        .Ease(Ease::InOutQuad);
}

void TutorialFocusV2::UpdateScreenResolutionsParam() {
    const Vec2 size = Canvases::Get().UnitSize();
    _currentMaterial->Set("_FocusObjWidth", size.x);
    _currentMaterial->Set("_FocusObjHeight", size.y);
}

void TutorialFocusV2::OnCreate() {
    _image = Get<Image>();
    // Works on a copy, so that the changing numbers do not reach other users of the same material.
    // The image must be given this copy, since it would otherwise go on drawing with the old one.
    _currentMaterial = _image->GetMaterial()->Copy();
    _image->SetMaterial(_currentMaterial.get());
    UpdateScreenResolutionsParam();
    // The canvas can change its size in units with the screen, and the material needs the new size
    // to place the hole.
    Canvases::Get().ScreenChanged.Subscribe(this, [this] { UpdateScreenResolutionsParam(); });
}

void TutorialFocusV2::OnLateUpdate() {
    if (IsEnabled() && UpdatePosition) FollowTarget();
}

void TutorialFocusV2::FollowTarget() {
    if (_targetUi) {
        // Uses the element's rectangle as seen on the windows' canvas, so elements on other
        // canvases are lit in the right place too.
        const Rect area = Perch::OnScreenCanvas(*_targetUi);
        SetHole(area.Center(), area.Size());
    } else if (_targetWorld) {
        // With a stored radius of 50 and a screen twice the reference height, the size is 100 + 2
        // * 50 = 200.
        SetHole(UiHelper::WorldPositionToUiPosition(_targetWorld->GetObject().WorldPosition()),
                {_falloffCoefficient + _scaleFactor * _circleRadius, 0});
    } else {
        DisableFocus();  // what the spotlight lit is gone, and the rest is not to stay dark
    }
}

void TutorialFocusV2::SetHole(Vec2 middle, Vec2 size) {
    // Callers measure from the middle of the canvas, the material from its corner. On a canvas of
    // 1000 by 2000 units, (0, 0) becomes (500, 1000).
    const Vec2 fromCorner = middle + Canvases::Get().UnitSize() * 0.5f;
    _currentMaterial->Set("_PosX", fromCorner.x);
    _currentMaterial->Set("_PosY", fromCorner.y);
    _currentMaterial->Set("_SizeX", size.x);
    _currentMaterial->Set("_SizeY", size.y);
}

void TutorialFocusV2::Describe(Fields<TutorialFocusV2>& f) {
    f("power", &TutorialFocusV2::_power);
    f("falloff", &TutorialFocusV2::_falloff);
}
