#pragma once
#include <string>

#include "engine/motion/sequence.h"
#include "engine/ui/controls/input_field.h"

/// Shows whether the text in an input field is valid, by an icon and an edge around the text. The template
/// "parts/checked_input" is a field with such an indicator.
class InputFieldIndicator : public Component {
public:
    InputField& Field() const { return *_inputField; }
    bool IsEmpty() const { return _inputField->Text().empty(); }
    /// The typed text without the blanks around it: three blanks are no name, and phones add one behind each word they
    /// complete.
    std::string TypedText() const;
    /// Whether the text suits the field's content type: a name has a least and a greatest length and only letters that
    /// the font has, a standard text only a least length.
    bool IsValid() const;
    int MinLength() const { return _minDescriptionLength; }
    /// Shakes the icon when the text is refused or missing.
    void ShakeCross();

    static void Describe(Fields<InputFieldIndicator>& f);

protected:
    void OnCreate() override;
    virtual void OnValueChanged();
    virtual void OnSelect();
    virtual void OnEndEdit();
    void ShowValidity();

    Ref<Image> _icon, _indicator;

private:
    Ref<InputField> _inputField;
    std::string _iconActive, _iconUnActive, _indicatorActive, _indicatorUnActive;  // sprites for valid/invalid text
    int _minDescriptionLength = 15, _maxDescriptionLength = 15;                    // in UTF-16 units
    float _shakeIconDuration = 0.5f;
    Vec2 _strength{0.2f, 0};
    Sequence _sequence;
};
