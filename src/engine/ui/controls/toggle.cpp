/*
 * Holds an on or off state and shows it by a mark, a sprite and a knob. SetOn changes the state at
 * once, while `_part` follows it, over several frames if there is a knob to slide. ShowAt alone
 * turns `_part` into what is seen.
 */
#include "engine/ui/controls/toggle.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"

void Toggle::Describe(Fields<Toggle>& f) {
    f.Base<Component>();
    f("on", &Toggle::_isOn);
    f("mark", &Toggle::_mark);
    f("knob", &Toggle::_knob);
    f("sound", &Toggle::Sound);
    f("onSprite", &Toggle::_onSprite);
    f("offSprite", &Toggle::_offSprite);
    f("interactable", &Toggle::IsInteractable);
    f.Event("change", &Toggle::Changed);
}

void Toggle::OnCreate() {
    ShowAt(_isOn ? 1 : 0);
}

void Toggle::SetOn(bool isOn) {
    if (_isOn == isOn) return;
    _isOn = isOn;
    if (IsWorking() && _knob) {
        // Ends a slide still under way, or two routines would pull the knob in opposite
        // directions. The new one starts from where the knob stands.
        _sliding.Stop();
        _sliding = Start(Slide());
    } else {
        ShowAt(isOn ? 1 : 0);
    }
    Changed.Raise();
}

void Toggle::OnPointer(const PointerEvent&) {
    if (!IsInteractable || !CanvasGroup::AllowsUse(GetObject())) return;
    // Only a player's click sounds; SetOn called by code is silent.
    if (!Sound.empty()) Pointers::Get().SoundWanted.Raise(Sound);
    Flip();
}

void Toggle::ShowAt(float part) {
    _part = part;
    // The mark follows the state, while the sprite changes when the knob is halfway.
    if (_mark) _mark->SetActive(_isOn);
    if (Image* image = Get<Image>(); image && !_onSprite.empty())
        image->SetSprite(part >= 0.5f ? _onSprite : _offSprite);
    if (!_knob) return;
    // Places the knob at the left edge while off, and as far from the right edge while on.
    const float width = GetObject().Get<RectTransform>()->Size().x, rest = _knob->Size().x / 2 + 3;
    _knob->SetAnchors({{0, 0.5f}, {0, 0.5f}});
    _knob->SetAnchoredPosition(
        {rest + (width - 2 * rest) * part + _knob->Size().x * (_knob->Pivot().x - 0.5f), _knob->AnchoredPosition().y});
}

Routine Toggle::Slide() {
    const float goal = _isOn ? 1 : 0;
    while (_part != goal) {
        co_await NextFrame();
        // The whole way takes 0.12 seconds. The min and max below land exactly on the goal, which
        // ends the loop.
        const float step = Clock::Get().RealFrameTime() / 0.12f;
        ShowAt(goal > _part ? std::min(goal, _part + step) : std::max(goal, _part - step));
    }
}
