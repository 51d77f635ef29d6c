#include "engine/ui/controls/button.h"

#include <cmath>

#include "engine/core/clock.h"

void Button::Describe(Fields<Button>& f) {
    f.Base<Component>();
    f("interactable", &Button::SetInteractable);
    f("image", &Button::_image);
    f("sound", &Button::Sound);
    f("work", &Button::Work);
    f("pressed", &Button::_pressedName);
    f("disabled", &Button::_disabledName);
    f("pressedScale", &Button::_pressedScale);
    f.Event("click", &Button::Clicked);
}

void Button::OnCreate() {
    if (!_image) _image = Get<Image>();
    const auto sprite = [](const std::string& name) { return name.empty() ? nullptr : Atlases::Get().Find(name); };
    if (_image && !_atRest) _atRest = _image->Sprite();
    _pressedSprite = sprite(_pressedName);
    _disabledSprite = sprite(_disabledName);
    _isCreated = true;
    ShowState();
}

void Button::OnDisable() {
    _isPressed = false;
    ShowWhole();
    ShowState();
}

void Button::SetInteractable(bool is) {
    if (_isInteractable == is) return;
    _isInteractable = is;
    if (!is) SetPressed(false);
    ShowState();
}

void Button::SetSprites(const Sprite* atRest, const Sprite* pressed) {
    _atRest = atRest;
    _pressedSprite = pressed;
    ShowState();
}

void Button::ShowState() {
    if (!_isCreated || !_image) return;
    const Sprite* special = !_isInteractable ? _disabledSprite.Get() : _isPressed ? _pressedSprite.Get() : nullptr;
    if (_atRest || special) _image->SetSprite(special ? special : _atRest.Get());
    if (_looksUsable == _isInteractable) return;
    _looksUsable = _isInteractable;
    for (Graphic* graphic : GetObject().AllBelow<Graphic>(true))
        graphic->SetGray(!_isInteractable && !(special && graphic == _image.Get()));
}

unsigned Button::PointerKinds() const {
    return KindBit(PointerKind::Press) | KindBit(PointerKind::Release) | KindBit(PointerKind::Click);
}

void Button::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::Release) return SetPressed(false);
    if (!_isInteractable || !CanvasGroup::AllowsUse(GetObject())) return;
    if (event.Kind == PointerKind::Press) return SetPressed(true);
    if (!Sound.empty()) Pointers::Get().SoundWanted.Raise(Sound);
    Clicked.Raise();
}

void Button::SetPressed(bool isPressed) {
    if (_isPressed == isPressed) return;
    _isPressed = isPressed;
    ShowState();
    if (_pressedScale == 1) return;
    if (!isPressed) return ShowWhole();
    _restScale = _shownScale = GetObject().Scale();
    _shrinking = Start(Shrink());
}

void Button::ShowWhole() {
    _shrinking.Stop();
    if (_scale != 1 && GetObject().Scale() == _shownScale) GetObject().SetScale(_restScale);
    _scale = 1;
}

Routine Button::Shrink() {
    while (_scale != _pressedScale) {
        co_await NextFrame();
        _scale += (_pressedScale - _scale) * std::min(1.0f, Clock::Get().RealFrameTime() * 30);
        if (std::abs(_pressedScale - _scale) < 0.002f) _scale = _pressedScale;
        // An animation may change the button's size while a finger holds it. The animation's size then counts.
        if (GetObject().Scale() != _shownScale) _restScale = GetObject().Scale();
        GetObject().SetScale(_shownScale = _restScale * _scale);
    }
}
