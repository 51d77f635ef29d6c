#include "engine/ui/controls/input_field.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/text/utf8.h"
#include "engine/input/input.h"

void InputField::Describe(Fields<InputField>& f) {
    f.Base<Component>();
    f("text", &InputField::_text);
    f("content", &InputField::ContentType);
    f("limit", &InputField::Limit);
    f("interactable", &InputField::IsInteractable);
    f("label", &InputField::_label);
    f("hint", &InputField::_hint);
    f("caret", &InputField::_caret);
    f("sprite", &InputField::_sprite);
    f("typingSprite", &InputField::_typingSprite);
    f.Event("select", &InputField::Selected);
    f.Event("change", &InputField::Changed);
    f.Event("submit", &InputField::Submitted);
    f.Event("endEdit", &InputField::EndedEdit);
}

void InputField::OnCreate() {
    SetText(_text);
    Show();
}
void InputField::OnDisable() {
    if (IsTyping()) Pointers::Get().SetTyping(nullptr);
}

bool InputField::IsTyping() const {
    return Pointers::Exists() && Pointers::Get().Typing() == this;
}

void InputField::SetText(std::string_view text) {
    std::string kept = CleanUtf8(text);
    std::erase_if(kept, [](char c) { return static_cast<unsigned char>(c) < ' ' || c == 127; });
    if (Limit > 0) kept = Utf16Part(kept, 0, Limit);
    const bool hasChanged = kept != _text;
    _text = std::move(kept);
    _caretAt = hasChanged || !IsTyping() ? CharacterCount(_text) : _caretAt;
    Show();
    if (hasChanged) Changed.Raise();
}

void InputField::SetPlaceholder(std::string_view text) {
    if (_hint) _hint->SetText(text);
}

void InputField::OnPointer(const PointerEvent& event) {
    if (event.Kind != PointerKind::Click || !IsInteractable || !CanvasGroup::AllowsUse(GetObject())) return;
    const std::string touched = _text;
    if (!IsTyping()) {
        Pointers::Get().SetTyping(this);
        Selected.Raise();
        _textAtStart = _text;
    }
    // Between the two letters that were touched; behind a text that only came with the touch.
    _caretAt = CharacterCount(_text);
    if (_label && !_text.empty() && _text == touched) {
        const float at = _label->GetObject().World().Inverse(event.Position).x - _label->Area().Local().Min.x;
        const auto distance = [&](int character) { return std::abs(_label->Layout().CaretAt(character).x - at); };
        for (int i = _caretAt - 1; i >= 0; --i)
            if (distance(i) < distance(_caretAt)) _caretAt = i;
    }
    _blinkFrom = Clock::Get().RealTime();
    Show();
}

void InputField::Type(const Input& input) {
    const int length = CharacterCount(_text);
    const int before = _caretAt;
    std::string left(FirstCharacters(_text, _caretAt)), right = _text.substr(left.size());
    if (!input.Typed().empty()) {
        std::string typed = CleanUtf8(input.Typed());
        if (Limit > 0) typed = Utf16Part(typed, 0, std::max(0, Limit - Utf16Length(_text)));
        left += typed;
    }
    if (input.WasPressed(Key::Backspace) && _caretAt > 0) left = FirstCharacters(left, CharacterCount(left) - 1);
    if (input.WasPressed(Key::Delete) && !right.empty()) right = right.substr(FirstCharacters(right, 1).size());
    if (left + right != _text) {
        const int caret = CharacterCount(left);
        SetText(left + right);
        _caretAt = std::min(caret, CharacterCount(_text));
    }
    if (input.WasPressed(Key::Left)) --_caretAt;
    if (input.WasPressed(Key::Right)) ++_caretAt;
    if (input.WasPressed(Key::Home)) _caretAt = 0;
    if (input.WasPressed(Key::End)) _caretAt = length;
    _caretAt = std::clamp(_caretAt, 0, CharacterCount(_text));
    if (_caretAt != before) _blinkFrom = Clock::Get().RealTime();
    Show();
    _isEntered = input.WasPressed(Key::Enter);
    if (_isEntered || input.WasPressed(Key::Escape) || input.WasPressed(Key::Back)) Pointers::Get().SetTyping(nullptr);
}

void InputField::TypingEnded() {
    Show();
    if (std::exchange(_isEntered, false) || _text != _textAtStart) Submitted.Raise();
    EndedEdit.Raise();
}

void InputField::Show() {
    const bool isTyping = IsTyping();
    if (_label) _label->SetText(_text);
    if (_hint) _hint->GetObject().SetActive(_text.empty() && !isTyping);
    if (Image* image = Get<Image>(); image && !_typingSprite.empty())
        image->SetSprite(isTyping ? _typingSprite : _sprite);
    if (!_caret) return;
    const bool isSeen = isTyping && std::fmod(Clock::Get().RealTime() - _blinkFrom, 1.0) < 0.55;
    _caret->GetObject().SetActive(isSeen);
    if (!_label) return;
    RectTransform& area = _label->GetObject().GetOrAdd<RectTransform>();  // the label may not be created yet
    // The caret hangs on the text's left edge; a text that is too long slides so that the caret stays in view.
    const float caret = _text.empty() || !isTyping ? 0 : _label->Layout().CaretAt(_caretAt).x;
    const RectTransform* window = area.ParentRect();
    const float room = window ? window->Size().x - 6 : caret;
    float shift = area.OffsetMin().x;
    shift = std::clamp(shift, std::min(0.0f, room - caret), std::max(0.0f, -caret));
    area.SetOffsets({shift, area.OffsetMin().y}, {shift, area.OffsetMax().y});
    _caret->SetAnchoredPosition({shift + caret, _caret->AnchoredPosition().y});
}
