/*
 * Fills a card with one player's data and carries taps on its buttons to the social services.
 * Cards are reused, and answers arrive later, so each callback that touches the card first checks
 * that it still exists and still shows the same id. `Initialize` replaces the stored parameters,
 * and `Shows` compares against them to tell whether a refill is needed.
 */
#include "ui/social/cards/social_friends_item.h"

#include <tuple>

#include "server/identity/authentification_manager.h"
#include "social/facebook_manager.h"
#include "social/social_data_manager.h"
#include "ui/framework/toast_message.h"
#include "ui/social/profile_look.h"
#include "ui/social/tabs/tab_item_toggle.h"

void SocialFriendsItem::Initialize(Params params) {
    // Ends a highlight that was started for the player shown before.
    _highlight.Complete();
    _params = std::move(params);
    _playerName->SetText(_params.Profile.Common.Name);
    _playerLevel->SetText(std::to_string(_params.Profile.Common.Level));
    _playerId->SetText("id: " + Id());
    _look->Show(_params.Profile.View);
    _showHiddenButtonsRect->SetActive(_params.HiddenButtonsConfig.has_value());
    _visibleButtons->SetConfig(_params.VisibleButtonsConfig);

    const bool isFromFacebook = _params.FriendshipSource == FriendshipSource::Facebook;
    _faceBookIndicator->SetActive(isFromFacebook);
    if (isFromFacebook && FacebookManager::IsLoadingAvatarEnabled()) LoadFacebookAvatar();
}

// The source, the callbacks and the shared hidden buttons are not compared, so a change in these
// alone does not count as a different look.
bool SocialFriendsItem::Shows(const Params& params) const {
    const auto shown = [](const Params& p) {
        return std::tie(p.Profile.Common, p.Profile.View, p.VisibleButtonsConfig, p.HiddenButtonsConfig);
    };
    return shown(_params) == shown(params);
}

void SocialFriendsItem::LoadFacebookAvatar() {
    // The picture may arrive after the card is gone or shows somebody else; without the id check a
    // stranger would get this avatar.
    const auto show = [self = Ref<SocialFriendsItem>(this), id = Id()](const Sprite* picture) {
        if (picture && self && self->Id() == id) self->_look->Avatar().SetSprite(picture);
    };
    FacebookManager::LoadFbProfilePicture(show, _params.Profile.Common.FacebookId);
}

void SocialFriendsItem::PointOnCard() {
    // The earlier run must end before the glow is switched on, since its last step switches the
    // glow off.
    _highlight.Complete();
    _glow->SetAlpha(0);
    _glow->GetObject().SetActive(true);
    _highlight = Sequence()
                     .Append(FadeTo(_glow, 1, 2))
                     .Join(PunchScale(*this, {0.08f, 0.15f}, 1.2f, {.Vibrato = 1}).Ease(Ease::OutSine))
                     .Append(FadeTo(_glow, 0, 2))
                     .Call([this] { _glow->GetObject().SetActive(false); })
                     .EndWith(*this);
}

Object& SocialFriendsItem::GetFrameForTutorial() const {
    return _look->Frame().GetObject();
}

// ---- its buttons

void SocialFriendsItem::Send(Message message, Button& button, Action onComplete) {
    button.SetInteractable(false);
    const std::string id = Id();
    // Both callbacks given to the service free the button, but only `completed` goes on to
    // `onComplete`. That call gets the copied id and is made even if the card has been refilled or
    // destroyed, so `onComplete` must not assume that the card is still there.
    const auto release = [self = Ref<SocialFriendsItem>(this), &button, id] {
        if (self && self->Id() == id) button.SetInteractable(true);
    };
    const auto completed = [release, onComplete = std::move(onComplete), id] {
        release();
        if (onComplete) onComplete(id);
    };
    (SocialDataManager::Friendship().*message)(id, completed, release);
}

void SocialFriendsItem::OnSendFriendRequest() {
    const auto showSent = [self = Ref<SocialFriendsItem>(this)](const std::string& id) {
        if (!self || self->Id() != id) return;
        self->_visibleButtons->SetSendFriendRequestSuccessTextActive();
        // Keeps the stored flags in step with what is now visible. When a later list reports the
        // invite as sent, `Shows` finds no difference and the card is left as it is.
        self->_params.VisibleButtonsConfig = {.IsInviteAlreadySent = true};
    };
    Send(&FriendshipService::InviteRequest, *_visibleButtons->Send, showSent);
}

void SocialFriendsItem::OnAcceptFriendRequest() {
    // The callback is copied at the tap, so refilling the card meanwhile does not change who hears
    // of the answer.
    Send(&FriendshipService::AcceptRequest, *_visibleButtons->Accept, _params.AcceptFriendRequest);
}

void SocialFriendsItem::OnDeclineFriendRequest() {
    Send(&FriendshipService::DeclineRequest, *_visibleButtons->Decline, _params.DeclineFriendRequest);
}

void SocialFriendsItem::OnVisit() {
    SocialDataManager::FriendListRequest().StartVisit(Id());
}

void SocialFriendsItem::OnCopyPlayerId() {
    ToastMessage::Copy(Id());
}

void SocialFriendsItem::OnShowHiddenButtons() {
    if (_params.HiddenButtons) _params.HiddenButtons->Show(*this);
}

void SocialFriendsItem::EditProfile() {
    // Does nothing on other players' cards, or where no toggle is set.
    if (_playerProfileEditToggle && Id() == AuthentificationManager::ServerId()) _playerProfileEditToggle->ChangeTab();
}

void SocialFriendsItem::Describe(Fields<SocialFriendsItem>& f) {
    using I = SocialFriendsItem;
    f("playerName", &I::_playerName);
    f("playerLevel", &I::_playerLevel);
    f("playerId", &I::_playerId);
    f("look", &I::_look);
    f("glow", &I::_glow);
    f("faceBookIndicator", &I::_faceBookIndicator);
    f("showHiddenButtonsRect", &I::_showHiddenButtonsRect);
    f("visibleButtons", &I::_visibleButtons);
    f("playerProfileEditToggle", &I::_playerProfileEditToggle);
    f.Method("OnVisit", &I::OnVisit);
    f.Method("OnSendFriendRequest", &I::OnSendFriendRequest);
    f.Method("OnAcceptFriendRequest", &I::OnAcceptFriendRequest);
    f.Method("OnDeclineFriendRequest", &I::OnDeclineFriendRequest);
    f.Method("OnCopyPlayerId", &I::OnCopyPlayerId);
    f.Method("OnShowHiddenButtons", &I::OnShowHiddenButtons);
    f.Method("EditProfile", &I::EditProfile);
}
