/*
 * Turns a number within a range into the anchors of a fill and a knob, and a slider turns the
 * pointer's place back into a number. The player's input passes through SetValue like any other
 * change, where the slider's Rounded adds the steps.
 */
#include "engine/ui/controls/progress_bar.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/canvas.h"

void ProgressBar::Describe(Fields<ProgressBar>& f) {
    f.Base<Component>();
    f("min", &ProgressBar::_min);
    f("max", &ProgressBar::_max);
    f("value", &ProgressBar::_value);
    f("fill", &ProgressBar::_fill);
    f("knob", &ProgressBar::_knob);
    f.Event("change", &ProgressBar::Changed);
}

// Clamps after rounding, since a step can pass the end: from 0 to 10 in steps of 4, 10 rounds to
// 12 and is cut to 10. NaN passes through the clamp and is dropped here.
void ProgressBar::SetValue(float value) {
    value = std::clamp(Rounded(value), _min, std::max(_min, _max));
    if (_value == value || std::isnan(value)) return;
    _value = value;
    Show();
    Changed.Raise();
}
void ProgressBar::SetRange(float min, float max) {
    _min = min;
    _max = max;
    const float value = _value;
    SetValue(value);
    // Needed even when the value stays, because its part of the new range differs.
    Show();
}

void ProgressBar::Show() {
    const float part = std::clamp(Part(), 0.0f, 1.0f);
    if (_fill) {
        _fill->GetObject().SetActive(part > 0);
        _fill->SetAnchorMax({part, _fill->AnchorMax().y});
    }
    if (_knob) _knob->SetAnchors({{part, _knob->AnchorMin().y}, {part, _knob->AnchorMax().y}});
}

void Slider::Describe(Fields<Slider>& f) {
    f.Base<ProgressBar>();
    f("interactable", &Slider::IsInteractable);
    f("step", &Slider::Step);
}

unsigned Slider::PointerKinds() const {
    return KindBit(PointerKind::Press) | KindBit(PointerKind::BeginDrag) | KindBit(PointerKind::Drag);
}

void Slider::OnPointer(const PointerEvent& event) {
    if (!IsInteractable || !CanvasGroup::AllowsUse(GetObject())) return;
    const Rect area = Get<RectTransform>()->Local();
    const float margin = std::min(area.Size().y, area.Size().x) / 2;  // the knob does not leave the bar
    const float at = GetObject().World().Inverse(event.Position).x;
    // A bar 200 wide and 20 high has a margin of 10, so a finger 55 from the left gives 45 / 180 =
    // 0.25.
    const float part = (at - area.Min.x - margin) / std::max(area.Size().x - 2 * margin, 1.0f);
    SetValue(Min() + std::clamp(part, 0.0f, 1.0f) * (Max() - Min()));
}

// Counts the steps from Min, not from 0: with Min 1 and Step 2, 4.2 becomes 5.
float Slider::Rounded(float value) const {
    return Step > 0 ? Min() + std::round((value - Min()) / Step) * Step : value;
}
