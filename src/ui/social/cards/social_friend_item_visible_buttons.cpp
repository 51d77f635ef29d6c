/*
 * Switches the buttons and notes of one card on and off from a set of flags. `SetConfig` sets each
 * of them anew, so a card filled for another player keeps nothing from the earlier one.
 */
#include "ui/social/cards/social_friend_item_visible_buttons.h"

#include "foundation/lifecycle/play_state.h"

void SocialFriendItemVisibleButtons::SetConfig(const ConfigData& config) {
    _visit->GetObject().SetActive(config.IsCanVisit);
    _visit->SetInteractable(!PlayState::IsTutorialActive());  // nobody leaves in the middle of a tutorial
    _alreadyVisiting->SetActive(config.IsAlreadyVisiting);
    Send->GetObject().SetActive(config.IsCanSendFriendRequest);
    _alreadySent->SetActive(config.IsInviteAlreadySent);
    Accept->GetObject().SetActive(config.IsCanAcceptFriendRequest);
    Decline->GetObject().SetActive(config.IsCanDeclineFriendRequest);
    _copyId->SetActive(config.IsCanCopyPlayerId);
    // A tapped button stays disabled if the card was refilled before the answer came, because the
    // reply then belongs to another player. This line frees it for the new one.
    for (Button* button : {Send.Get(), Accept.Get(), Decline.Get()}) button->SetInteractable(true);
}

void SocialFriendItemVisibleButtons::SetSendFriendRequestSuccessTextActive() {
    Send->GetObject().SetActive(false);
    _alreadySent->SetActive(true);
}

void SocialFriendItemVisibleButtons::Describe(Fields<SocialFriendItemVisibleButtons>& f) {
    using B = SocialFriendItemVisibleButtons;
    f("visit", &B::_visit);
    f("alreadyVisiting", &B::_alreadyVisiting);
    f("send", &B::Send);
    f("alreadySent", &B::_alreadySent);
    f("accept", &B::Accept);
    f("decline", &B::Decline);
    f("copyId", &B::_copyId);
}
