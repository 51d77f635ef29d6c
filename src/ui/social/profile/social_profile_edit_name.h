#pragma once
#include <string>

#include "ui/framework/elements/input_field_indicator.h"

class PlayerProfileEditPanel;

/// The field for the player's name in the profile's editor. At rest it is empty and shows the name as its placeholder.
class SocialProfileEditName : public InputFieldIndicator {
public:
    void Initialize();
    /// True when nobody types or is about to: a tap into the field ends the typing, and starts it again when the finger
    /// leaves.
    static bool IsTypingOver();
    static void Describe(Fields<SocialProfileEditName>& f);

protected:
    void OnValueChanged() override;
    void OnSelect() override;
    void OnEndEdit() override {}

private:
    void Submit();
    static Routine ContinueTutorial();

    Ref<PlayerProfileEditPanel> _profileEditPanel;
    std::string _iconDeselected, _indicatorDeselected;  // shown while the field is empty
};
