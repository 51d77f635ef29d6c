#include "engine/ui/controls/input_field.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/text/utf8.h"
#include "engine/device/device.h"
#include "engine/input/input.h"

void InputField::Describe(Fields<InputField>& f) {
    f.Base<Component>();
    f("text", &InputField::_text);
    f("content", &InputField::ContentType);
    f("multiline", &InputField::_isMultiline);
    f("limit", &InputField::Limit);
    f("interactable", &InputField::IsInteractable);
    f("masked", &InputField::IsMasked);
    f("label", &InputField::_label);
    f("hint", &InputField::_hint);
    f("caret", &InputField::_caret);
    f("marking", &InputField::_marking);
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
    std::erase_if(
        kept, [this](char c) { return c == '\n' ? !_isMultiline : static_cast<unsigned char>(c) < ' ' || c == 127; });
    if (Limit > 0) kept = Utf16Part(kept, 0, Limit);
    const bool hasChanged = kept != _text;
    _text = std::move(kept);
    _isPrefilled = true;
    _caretAt = hasChanged || !IsTyping() ? CharacterCount(_text) : _caretAt;
    Show();
    if (hasChanged) Changed.Raise();
}

void InputField::SetPlaceholder(std::string_view text) {
    if (_hint) _hint->SetText(text);
}

void InputField::Select() {
    if (!IsTyping()) {
        Pointers::Get().SetTyping(this);
        Selected.Raise();
        _textAtStart = _text;
        _isMarked = _marking && _isPrefilled && !_isMultiline && !_text.empty();
    }
    _caretAt = CharacterCount(_text);
    _blinkFrom = Clock::Get().RealTime();
    Show();
}

void InputField::OnPointer(const PointerEvent& event) {
    if (event.Kind != PointerKind::Click || !IsInteractable || !CanvasGroup::AllowsUse(GetObject())) return;
    if (!_label || _text.empty()) return Select();
    // Finds where in the text the player has tapped, to put the caret there, before the text slides because the field
    // is selected.
    const Vec2 at = _label->GetObject().World().Inverse(event.Position) - _label->Area().Local().Min;
    const int touched = _label->Layout().CharacterAt(at);
    const std::string before = _text;
    if (IsTyping())
        _isMarked = false;
    else
        Select();
    if (_text == before && !_isMarked) _caretAt = touched;  // else behind the text that came with the touch
    _blinkFrom = Clock::Get().RealTime();
    Show();
}

void InputField::Type(const std::vector<Stroke>& strokes) {
    const int before = _caretAt;
    for (const Stroke& stroke : strokes)
        if (IsTyping()) Type(stroke);
    if (_caretAt != before) _blinkFrom = Clock::Get().RealTime();
    Show();
}

void InputField::Type(const Stroke& stroke) {
    const Key key = stroke.Key;
    _isEntered = key == Key::Enter && !_isMultiline;
    if (_isEntered || key == Key::Escape || key == Key::Back) return Pointers::Get().SetTyping(nullptr);
    const bool isPasting = stroke.IsControlHeld && key == Key('v');
    std::string typed = CleanUtf8(isPasting ? Device::Get().Clipboard() : stroke.Text);
    if (key == Key::Enter) typed = "\n";
    const bool isErasing = key == Key::Backspace || key == Key::Delete;
    if (typed.empty() && !isErasing) return MoveCaret(key);

    std::string left(FirstCharacters(_text, _caretAt)), right = _text.substr(left.size());
    if (std::exchange(_isMarked, false)) {
        left = right = "";
    } else if (key == Key::Backspace && !left.empty()) {
        left = FirstCharacters(left, CharacterCount(left) - 1);
    } else if (key == Key::Delete && !right.empty()) {
        right = right.substr(FirstCharacters(right, 1).size());
    }
    if (Limit > 0) typed = Utf16Part(typed, 0, std::max(0, Limit - Utf16Length(left + right)));
    left += typed;
    if (left + right == _text) return;
    const int caret = CharacterCount(left);
    SetText(left + right);
    _isPrefilled = false;
    _caretAt = std::min(caret, CharacterCount(_text));
}

void InputField::MoveCaret(Key key) {
    const int length = CharacterCount(_text);
    const std::pair<Key, int> moves[] = {
        {Key::Left, _isMarked ? 0 : _caretAt - 1}, {Key::Right, _caretAt + 1}, {Key::Home, 0}, {Key::End, length}};
    const auto* move = std::ranges::find(moves, key, &std::pair<Key, int>::first);
    if (move == std::end(moves)) return;
    _caretAt = std::clamp(move->second, 0, length);
    _isMarked = false;
}

void InputField::TypingEnded() {
    _isMarked = false;
    Show();
    if (std::exchange(_isEntered, false) || _text != _textAtStart) Submitted.Raise();
    EndedEdit.Raise();
}

void InputField::Show() {
    const bool isTyping = IsTyping();
    if (_label && IsMasked) {
        std::string dots;
        for (int left = CharacterCount(_text); left > 0; --left) dots += "\u2022";
        _label->SetText(dots);
    } else if (_label) {
        _label->SetText(_text);
    }
    if (_hint) _hint->GetObject().SetActive(_text.empty() && !isTyping);
    if (Image* image = Get<Image>(); image && !_typingSprite.empty())
        image->SetSprite(isTyping ? _typingSprite : _sprite);
    if (_marking) _marking->GetObject().SetActive(_isMarked);
    if (!_caret) return;
    const bool isSeen = isTyping && !_isMarked && std::fmod(Clock::Get().RealTime() - _blinkFrom, 1.0) < 0.55;
    _caret->GetObject().SetActive(isSeen);
    if (!_label) return;
    RectTransform& area = _label->GetObject().GetOrAdd<RectTransform>();  // the label may not be created yet
    _isMultiline ? FollowCaretDownwards(area) : FollowCaretSideways(area);
}

/// Places the caret in a field of one line, from the text's left edge. A text that is too long slides, to keep the
/// caret in view.
void InputField::FollowCaretSideways(RectTransform& area) {
    const bool isAtRest = _text.empty() || !IsTyping();
    const float caret = isAtRest ? 0 : _label->Layout().CaretAt(_caretAt).x;
    const float end = isAtRest ? 0 : _label->Layout().CaretAt(CharacterCount(_text)).x;
    const RectTransform* window = area.ParentRect();
    const float room = window ? std::max(0.0f, window->Size().x - 6) : end;
    const float least = std::max(-caret, std::min(0.0f, room - end));  // the text slides back when its end is erased
    const float shift = std::clamp(area.OffsetMin().x, least, std::min(0.0f, room - caret));
    area.SetOffsets({shift, area.OffsetMin().y}, {shift, area.OffsetMax().y});
    _caret->SetAnchoredPosition({shift + caret, _caret->AnchoredPosition().y});
    if (!_isMarked) return;
    _marking->SetAnchoredPosition({shift, _marking->AnchoredPosition().y});
    _marking->SetWidth(end);
}

/// Places the caret in a field of several lines. Label and caret hang on the upper left corner; the label is as high as
/// its lines, and slides up when they are many.
void InputField::FollowCaretDownwards(RectTransform& area) {
    const float line = _label->Style().Size;
    const RectTransform* window = area.ParentRect();
    if (!window) return;
    Vec2 caret{0, 0};  // the caret's upper end, from that corner to the right and down
    if (!_text.empty()) {
        area.SetHeight(_label->PreferredSize(area.Size().x).y + line);
        const Vec2 foot = _label->Layout().CaretAt(IsTyping() ? _caretAt : 0);
        caret = {foot.x, std::max(0.0f, area.Size().y - foot.y - line)};
    }
    const float least = std::clamp(caret.y + _caret->Size().y - window->Size().y, 0.0f, caret.y);
    const float shift = std::clamp(area.AnchoredPosition().y, least, caret.y);
    area.SetAnchoredPosition({area.AnchoredPosition().x, shift});
    _caret->SetAnchoredPosition({caret.x, shift - caret.y});
}
