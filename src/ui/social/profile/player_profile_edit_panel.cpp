#include "ui/social/profile/player_profile_edit_panel.h"

#include "economy/account/user_manager.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/social/profile/social_profile_edit_name.h"

void PlayerProfileEditPanel::InitializeItem() {
    if (_playerProfileEdit) return;
    _playerProfileEdit = UserManager::MyProfile().Data();
    _editName->Initialize();
    Apply();
}

void PlayerProfileEditPanel::Apply() {
    _profileItem->Initialize({.Profile = *_playerProfileEdit, .VisibleButtonsConfig = {.IsCanCopyPlayerId = true}});
}

void PlayerProfileEditPanel::SaveAndReturn() {
    // Keeps the editor open for a name that was refused, which would otherwise be lost without a word.
    if (!_editName->IsEmpty() && !_editName->IsValid()) return _editName->ShakeCross();
    UserManager::MyProfile().ApplyChanges(*_playerProfileEdit);
    Return();
}

void PlayerProfileEditPanel::SetTutorialState(const SocialTutorialParams& params) {
    // Lets the player tap only the name field, and passes no callback: the field itself continues the tutorial once a
    // name is entered.
    if (params.State == TutorialSocialState::OnAvatarTap) BlockAllExcept(_editName->GetObject(), {});
    // Empties the name field at this and all later steps of the tutorial: a refused name would keep the last step from
    // saving anything.
    if (params.State >= TutorialSocialState::OnChangeName) _editName->Initialize();
    // Players who think about their name for longer than the tutorial waits may still enter it.
    if (params.State == TutorialSocialState::OnChangeName)
        UISystem::UiRaycastBlocker().LetThrough(_editName->GetObject());
    if (params.State == TutorialSocialState::OnChangeFrame) BlockAllExcept(*_applyButton, params.ClickCallback);
}

TabItemToggle::Params PlayerProfileEditPanel::GetTabItemToggleData() const {
    return {.Title = "Ред. Профиля (Невидимая)"};  // the tab shows a pencil instead
}

void PlayerProfileEditPanel::Describe(Fields<PlayerProfileEditPanel>& f) {
    using P = PlayerProfileEditPanel;
    f.Base<TabItemPanel>();
    f("returnTabItemToggle", &P::_returnTabItemToggle);
    f("profileItem", &P::_profileItem);
    f("editName", &P::_editName);
    f("applyButton", &P::_applyButton);
    f.Method("SaveAndReturn", &P::SaveAndReturn);
    f.Method("Return", &P::Return);
}
