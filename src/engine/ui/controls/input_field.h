#pragma once
#include <string>
#include <vector>

#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"

struct Stroke;

/// What kind of text an input field asks for. The field takes any text; the code that uses the text has to check it.
enum class InputContent { Standard = 0, IntegerNumber = 2, Name = 5, EmailAddress = 6 };
inline auto Names(InputContent) {
    using enum InputContent;
    return EnumNames<InputContent>{
        {"standard", Standard}, {"number", IntegerNumber}, {"name", Name}, {"email", EmailAddress}};
}

/// A text field: a line that the player types. A tap begins the typing; Enter, Escape or a tap elsewhere ends it, and
/// Ctrl+V pastes. A text that the player has not typed is marked at first: the next letter replaces it, and a second
/// tap puts the caret into it. In a field of several lines ("kit/input_lines") nothing is marked, and Enter begins a
/// new line.
class InputField : public Component, public PointerHandler {
public:
    Event<> Selected;   // the typing begins
    Event<> Changed;    // with every letter
    Event<> Submitted;  // Enter, or the keyboard was closed after a change
    Event<> EndedEdit;  // the typing has ended in any way; comes after `Submitted`
    InputContent ContentType = InputContent::Standard;
    bool IsInteractable = true;
    bool IsMasked = false;  // shows a dot for each character: for passwords

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    /// Sets the hint that the field shows while it is empty.
    void SetPlaceholder(std::string_view text);
    /// The most text that the field takes, in UTF-16 units, as servers count; 0 means no limit.
    int Limit = 0;
    bool IsTyping() const;
    /// Begins the typing, with the caret at the end of the text.
    void Select();

    unsigned PointerKinds() const override { return KindBit(PointerKind::Press) | KindBit(PointerKind::Click); }
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<InputField>& f);

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    friend class Pointers;
    void Type(const std::vector<Stroke>& strokes);
    void Type(const Stroke& stroke);
    void MoveCaret(Key key);
    void TypingEnded();
    void Show();
    void FollowCaretSideways(RectTransform& area);
    void FollowCaretDownwards(RectTransform& area);

    Ref<Label> _label, _hint;             // the text, and what is shown while there is none
    Ref<RectTransform> _caret, _marking;  // the marking lies behind the text and is as wide
    std::string _text, _sprite, _typingSprite, _textAtStart;
    int _caretAt = 0;  // number of characters before the caret
    double _blinkFrom = 0;
    bool _isMultiline = false;
    bool _isEntered = false;    // Enter is what ends this typing
    bool _isPrefilled = false;  // no letter of the text was typed since `SetText`
    bool _isMarked = false;
};
