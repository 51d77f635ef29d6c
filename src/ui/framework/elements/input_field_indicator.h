#pragma once
#include <string>

#include "engine/motion/sequence.h"
#include "engine/ui/controls/input_field.h"

/// Shows whether what the player types into the field beside it will do: an icon beside the text and an edge around it.
/// "parts/checked_input" is a field with one.
class InputFieldIndicator : public Component {
public:
    InputField& Field() const { return *_inputField; }
    bool IsEmpty() const { return _inputField->Text().empty(); }
    /// Without the blanks around it: three blanks are no name, and phones put one behind each word that they complete.
    std::string TypedText() const;
    /// By the field's content type: a name has both bounds and letters that the font has, a standard text only the
    /// lower bound.
    bool IsValid() const;
    int MinLength() const { return _minDescriptionLength; }
    /// Draws the eye to the icon when the text is refused, or missing.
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
    std::string _iconActive, _iconUnActive, _indicatorActive, _indicatorUnActive;  // for a valid and an invalid text
    int _minDescriptionLength = 15, _maxDescriptionLength = 15;                    // in UTF-16 units
    float _shakeIconDuration = 0.5f;
    Vec2 _strength{0.2f, 0};
    Sequence _sequence;
};
