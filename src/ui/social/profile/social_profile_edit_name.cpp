#include "ui/social/profile/social_profile_edit_name.h"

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
    Initialize();
    _profileEditPanel->Apply();
    if (TutorialManager::StateIndex() == int(TutorialSocialState::OnAvatarTap)) TutorialManager::Timeline()->NextStep();
}

void SocialProfileEditName::Describe(Fields<SocialProfileEditName>& f) {
    f.Base<InputFieldIndicator>();
    f("profileEditPanel", &SocialProfileEditName::_profileEditPanel);
    f("iconDeselected", &SocialProfileEditName::_iconDeselected);
    f("indicatorDeselected", &SocialProfileEditName::_indicatorDeselected);
    f.Method("Submit", &SocialProfileEditName::Submit);
}
