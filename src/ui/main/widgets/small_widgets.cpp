/*
 * Slides and switches a bar of buttons, fills and colours small fields, and tells quick flicks
 * from slower drags. The widgets work on their own, except that `FieldContainerUI::Clear` also
 * resets a `FieldStateElement` on its label.
 */
#include "ui/main/widgets/small_widgets.h"

#include <cmath>

#include "tutorial/tutorial_manager.h"
#include "ui/framework/effects/tween_helper.h"

// ---- the bar that hides

void HideablePanel::Describe(Fields<HideablePanel>& f) {
    f("panels", &HideablePanel::_panels);
    f("elements", &HideablePanel::_elements);
    f.Method("AutoChangingState", &HideablePanel::AutoChangingState);
}

void HideablePanel::Slide(bool isHidden) {
    // During a tutorial `_state` doesn't flip either, so it still matches the slides that were
    // really made.
    if (TutorialManager::IsTutorialActive()) return;
    _sequence.Kill();
    const Vec2 place{0, isHidden ? -500 : 0};
    // Every panel's movement is inserted at time 0, so they all start together.
    for (const auto& panel : _panels)
        _sequence.Insert(0, TweenHelper::DoInertialRectPos(panel, place, 0.3f, Ease::OutCubic, 0.1f, {0, 10}, 0.05f));
    _state = !_state;
}

// The two buttons that `SetActiveElement` skips keep their state here, so they stay hidden after
// `DisableAll`.
void HideablePanel::EnableAll() {
    for (std::size_t i = 0; i < _elements.size(); ++i) SetActiveElement(Elements(i), true);
}

void HideablePanel::DisableAll() {
    for (const auto& element : _elements) element->SetActive(false);
}

void HideablePanel::SetActiveElement(Elements element, bool active) {
    // The enum's value is the index into `_elements`; `at` throws if the list is too short for it.
    if (element != Elements::UpdateView && element != Elements::RoadBuilder)
        _elements.at(std::size_t(element))->SetActive(active);
}

// ---- fields

void FieldStateElement::StateActive(bool isAccessible) {
    constexpr Color OutOfReach{0xf3 / 255.0f, 0x3c / 255.0f, 0x23 / 255.0f, 1};
    Label& label = *Get<Label>();
    // The label's own colour is saved at the first call, before red can replace it. Reading it
    // later could save the red.
    if (!_accessibleColor) _accessibleColor = label.Color();
    label.SetColor(isAccessible ? *_accessibleColor : OutOfReach);
}

void FieldContainerUI::Describe(Fields<FieldContainerUI>& f) {
    f("text", &FieldContainerUI::_textMesh);
    f("image", &FieldContainerUI::_previewImage);
}

void FieldContainerUI::Initialize(const Sprite* sprite, std::string_view text) {
    GetObject().SetActive(true);
    _previewImage->SetSprite(sprite);
    // Without a sprite the picture is switched off, while the text is still set.
    _previewImage->SetEnabled(sprite != nullptr);
    _textMesh->SetText(text);
}

void FieldContainerUI::Clear() {
    Initialize(nullptr, "");
    // This has to follow `Initialize`, which switches the object on.
    GetObject().SetActive(false);
    if (auto* state = _textMesh->Get<FieldStateElement>()) state->StateActive(true);
}

// ---- flicks

unsigned UiSwapeElement::PointerKinds() const {
    return KindBit(PointerKind::BeginDrag) | KindBit(PointerKind::Drag) | KindBit(PointerKind::EndDrag);
}

void UiSwapeElement::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::BeginDrag) _startTime = event.Seconds;
    // Only the end of a drag is judged, and only if it comes less than `TargetTime` after the
    // beginning. A drag of 0.08 seconds counts, one of 0.1 doesn't.
    if (event.Kind != PointerKind::EndDrag || event.Seconds - _startTime >= TargetTime) return;
    const Vec2 way = event.Position - event.Start;
    const bool wantsUp = _isNeedTop && std::abs(way.y) > std::abs(way.x);
    if (wantsUp ? way.y > 0 : way.y < 0) _isNeedTop = !_isNeedTop;
}
