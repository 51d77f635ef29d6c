/*
 * Drives one set of buttons that moves between the cards of players. `Show` hangs it on a card,
 * keeps that player's id for the actions and picks the buttons the card allows; scrolling, a
 * finger moving elsewhere or most of the actions hide it again. Answers from the server can arrive
 * after the set has moved on, so they are checked against the id.
 */
#include "ui/social/cards/social_friend_item_hidden_buttons.h"

#include <cmath>
#include <utility>

#include "foundation/lookups/texts.h"
#include "interaction/interaction_system.h"
#include "social/dynamic_link_service.h"
#include "social/platform.h"
#include "social/social_data_manager.h"
#include "ui/social/cards/social_friends_item.h"
#include "ui/social/tabs/tab_panel.h"

void SocialFriendItemHiddenButtons::Show(const SocialFriendsItem& card) {
    // Moving straight from one card to another skips `Hide`, so this keeps a second subscription
    // from being added. 0 stands for none.
    if (!_fingerMoves)
        _fingerMoves = InteractionSystem::Input().MovedInputEvent.Subscribe(this, [this] { OnFingerMoved(); });
    _playerId = card.Id();
    // A card without a config gets the defaults of `ConfigData`.
    const ConfigData config = card.HiddenButtonsConfig().value_or(ConfigData());
    _visit->SetActive(config.IsCanVisit);
    _viewProfile->SetActive(config.IsCanViewProfile);
    _remove->GetObject().SetActive(config.IsCanRemove);
    _share->SetActive(config.IsCanShareMyProfile);
    _edit->SetActive(config.IsCanEditProfile);
    // A removal asked for on another card may have left the button switched off, and its answer is
    // ignored once the id has changed.
    _remove->SetInteractable(true);
    SetPosition(card.ShowHiddenButtonsRect());
}

// The parent comes first, since the anchored position is measured within it and the scale is
// relative to it.
void SocialFriendItemHiddenButtons::SetPosition(Object& target) {
    GetObject().SetParent(&target);
    GetObject().SetScale(1);
    GetObject().SetActive(true);
    Get<RectTransform>()->SetAnchoredPosition({0, 25});
}

void SocialFriendItemHiddenButtons::Hide() {
    // Sets the handle back to 0, so hiding twice unsubscribes once and the next `Show` subscribes
    // again.
    if (_fingerMoves) InteractionSystem::Input().MovedInputEvent.Unsubscribe(std::exchange(_fingerMoves, 0));
    GetObject().SetActive(false);
}

void SocialFriendItemHiddenButtons::CleanUp() {
    // With the id gone, the answer to a removal still under way no longer matches and calls
    // nothing.
    _playerId.clear();
    _params = {};
    Hide();
}

void SocialFriendItemHiddenButtons::OnScrollValueChange(Vec2 position) {
    // `_yOffset` stays put during small moves, so a slow scroll adds up. With a sensitivity of 0.1
    // and an offset of 0.5, a move to 0.55 changes nothing, but a further one to 0.62 hides the
    // buttons and becomes the new offset.
    if (std::abs(position.y - _yOffset) < _offsetSensitive) return;
    _yOffset = position.y;
    Hide();
}

void SocialFriendItemHiddenButtons::OnFingerMoved() {
    // Hides the buttons when a finger moves beside them, but not on them: no finger on a button keeps quite still.
    const Vec2 finger = GetObject().GetAbove<Canvas>()->FromScreen(InteractionSystem::Input().Position());
    if (!Get<RectTransform>()->Contains(finger)) Hide();
}

// ---- its buttons

void SocialFriendItemHiddenButtons::Visit() {
    SocialDataManager::FriendListRequest().StartVisit(_playerId);
}

void SocialFriendItemHiddenButtons::ViewProfile() {
    // Runs while the old tab is still open, before the back button and the tab change.
    if (_params.BeforeViewProfile) _params.BeforeViewProfile();
    TabPanel& tabs = *GetObject().GetAbove<TabPanel>();
    tabs.SetBackButton(_params.TabIdToBack, {SocialTab::PlayerProfile, SocialTab::PlayerProfileStatistics});
    tabs.ChangeTab({SocialTab::PlayerProfile, _playerId});
    Hide();
}

void SocialFriendItemHiddenButtons::Remove() {
    // Stays off until the answer comes, so that a second tap can't send the same request again. A
    // refusal switches it back on for another try.
    _remove->SetInteractable(false);
    const auto answered = [self = Ref<SocialFriendItemHiddenButtons>(this), id = _playerId](bool isRemoved) {
        if (!self || self->_playerId != id) return;
        self->_remove->SetInteractable(true);
        if (!isRemoved) return;
        self->Hide();
        // Called through a copy, so the function survives even if it leads to `CleanUp`, which
        // resets `_params`.
        if (const auto onRemove = self->_params.OnRemove) onRemove(id);
    };
    SocialDataManager::Friendship().DeleteRequest(
        _playerId, [answered] { answered(true); }, [answered] { answered(false); });
}

void SocialFriendItemHiddenButtons::ShareProfile() {
    // The link comes later through this callback. It is shared even if the buttons are gone by
    // then; only hiding them needs `self`.
    const auto share = [self = Ref<SocialFriendItemHiddenButtons>(this)](const std::string& link) {
        SocialPlatform::ShareSheet().Share(PointerHelper::LoadLocale("flash:1563454953") + "\n" + link, {});
        if (self) self->Hide();
    };
    DynamicLinkService::Get().CreateAndSaveInviteLink(share);
}

void SocialFriendItemHiddenButtons::EditProfile() {
    // The toggle may be unset, in which case the buttons just hide.
    if (_playerProfileEditToggle) _playerProfileEditToggle->ChangeTab();
    Hide();
}

void SocialFriendItemHiddenButtons::Describe(Fields<SocialFriendItemHiddenButtons>& f) {
    using B = SocialFriendItemHiddenButtons;
    f("visit", &B::_visit);
    f("viewProfile", &B::_viewProfile);
    f("remove", &B::_remove);
    f("share", &B::_share);
    f("edit", &B::_edit);
    f("playerProfileEditToggle", &B::_playerProfileEditToggle);
    f("offsetSensitive", &B::_offsetSensitive);
    f.Method("Visit", &B::Visit);
    f.Method("ViewProfile", &B::ViewProfile);
    f.Method("Remove", &B::Remove);
    f.Method("ShareProfile", &B::ShareProfile);
    f.Method("EditProfile", &B::EditProfile);
}
