/*
 * Checks the text of an input field at each change and picks the sprites of the icon and the edge
 * to match. The icon stays while there is text; selecting the field shows the edge as well, and
 * the end of editing hides it. Subclasses can override these reactions, and `ShakeCross` draws
 * attention to the icon on request.
 */
#include "ui/framework/elements/input_field_indicator.h"

#include "engine/core/text/strings.h"
#include "engine/core/text/utf8.h"
#include "foundation/text/string_extension.h"

std::string InputFieldIndicator::TypedText() const {
    return std::string(Trim(_inputField->Text()));
}

bool InputFieldIndicator::IsValid() const {
    switch (_inputField->ContentType) {
        case InputContent::Standard:
            // Counted in UTF-16 units without the outer blanks: " ab " has 2, and a single
            // character beyond U+FFFF also counts as 2.
            return Utf16Length(TypedText()) >= _minDescriptionLength;
        case InputContent::Name:
            return StringExtension::IsValidName(TypedText(), _minDescriptionLength, _maxDescriptionLength);
        case InputContent::EmailAddress:
            return StringExtension::IsValidEmail(TypedText());
        default:
            return true;
    }
}

void InputFieldIndicator::ShakeCross() {
    _sequence.Kill();
    _icon->GetObject().SetActive(true);  // an empty field hides the icon and the edge
    _indicator->GetObject().SetActive(true);
    // A killed shake may leave the icon at some scale in between, and the next punch would start
    // from there.
    _icon->GetObject().SetScale(1);
    _sequence.Append(PunchScale(_icon, _strength, _shakeIconDuration, {.Vibrato = 1, .Elasticity = 1}));
}

void InputFieldIndicator::OnCreate() {
    _inputField = Get<InputField>();
    _inputField->Changed.Subscribe(this, [this] { OnValueChanged(); });
    _inputField->Selected.Subscribe(this, [this] { OnSelect(); });
    _inputField->EndedEdit.Subscribe(this, [this] { OnEndEdit(); });
    // Brings the icon and the edge in line with the text that is already there, before any event.
    OnValueChanged();
}

void InputFieldIndicator::OnValueChanged() {
    // Blanks count as text here, but `IsValid` trims them.
    _icon->GetObject().SetActive(!IsEmpty());
    _indicator->GetObject().SetActive(!IsEmpty());
    ShowValidity();
}

void InputFieldIndicator::OnSelect() {
    _indicator->GetObject().SetActive(!IsEmpty());
}

void InputFieldIndicator::OnEndEdit() {
    _indicator->GetObject().SetActive(false);
}

void InputFieldIndicator::ShowValidity() {
    const bool isValid = IsValid();
    _icon->SetSprite(isValid ? _iconActive : _iconUnActive);
    _indicator->SetSprite(isValid ? _indicatorActive : _indicatorUnActive);
}

void InputFieldIndicator::Describe(Fields<InputFieldIndicator>& f) {
    f("icon", &InputFieldIndicator::_icon);
    f("iconActive", &InputFieldIndicator::_iconActive);
    f("iconUnActive", &InputFieldIndicator::_iconUnActive);
    f("indicator", &InputFieldIndicator::_indicator);
    f("indicatorActive", &InputFieldIndicator::_indicatorActive);
    f("indicatorUnActive", &InputFieldIndicator::_indicatorUnActive);
    f("minDescriptionLength", &InputFieldIndicator::_minDescriptionLength);
    f("maxDescriptionLength", &InputFieldIndicator::_maxDescriptionLength);
    f("shakeIconDuration", &InputFieldIndicator::_shakeIconDuration);
    f("strength", &InputFieldIndicator::_strength);
}
