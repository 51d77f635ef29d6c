/*
 * Lets the player type a new name and stores it in the profile being edited. Selecting the field
 * puts the current name into it; Submit checks the text, stores and applies it, and returns the
 * field to rest. Submit then starts a routine that moves the tutorial on if it is waiting at this
 * point.
 */
#include "ui/social/profile/social_profile_edit_name.h"

#include "engine/input/input.h"
#include "engine/ui/pointers.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/tutorial_social_state.h"
#include "ui/social/profile/player_profile_edit_panel.h"

void SocialProfileEditName::Initialize() {
    Field().SetPlaceholder(_profileEditPanel->PlayerProfileEdit().Common.Name);
    Field().SetText("");
}

void SocialProfileEditName::OnValueChanged() {
    if (!IsEmpty()) return ShowValidity();
    _icon->SetSprite(_iconDeselected);
    _indicator->SetSprite(_indicatorDeselected);
}

void SocialProfileEditName::OnSelect() {
    Field().SetText(_profileEditPanel->PlayerProfileEdit().Common.Name);
}

void SocialProfileEditName::Submit() {
    if (!IsWorking()) return;  // the editor was closed during the typing
    if (!IsValid()) return ShakeCross();
    _profileEditPanel->PlayerProfileEdit().Common.Name = TypedText();
    // The name must be stored before this, which shows it as the placeholder and empties the
    // field.
    Initialize();
    _profileEditPanel->Apply();
    Start(ContinueTutorial());
}

Routine SocialProfileEditName::ContinueTutorial() {
    const auto isAsked = [] { return TutorialManager::StateIndex() == int(TutorialSocialState::OnAvatarTap); };
    while (isAsked() && !IsTypingOver()) co_await NextFrame();
    // Asks again because the step may have changed during the wait; moving on regardless would
    // skip a step that the player hasn't done.
    if (isAsked()) TutorialManager::Timeline()->NextStep();
}

bool SocialProfileEditName::IsTypingOver() {
    return !Pointers::Get().Typing() && Input::Get().Touches().empty();
}

void SocialProfileEditName::Describe(Fields<SocialProfileEditName>& f) {
    f.Base<InputFieldIndicator>();
    f("profileEditPanel", &SocialProfileEditName::_profileEditPanel);
    f("iconDeselected", &SocialProfileEditName::_iconDeselected);
    f("indicatorDeselected", &SocialProfileEditName::_indicatorDeselected);
    f.Method("Submit", &SocialProfileEditName::Submit);
}
