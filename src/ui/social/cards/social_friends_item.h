#pragma once
#include <functional>
#include <optional>

#include "economy/account/profile/player_profile.h"
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "ui/social/cards/social_friend_item_hidden_buttons.h"
#include "ui/social/cards/social_friend_item_visible_buttons.h"

class FriendshipService;
class ProfileLook;

/// Where the player knows somebody from: the game, or the social network.
enum class FriendshipSource { Random, Facebook };

/// A player's card in the friends window. The tab that shows the card chooses its buttons.
class SocialFriendsItem : public Component {
public:
    /// Called with the player's id when the server has answered a tap on a card's button: the card may show somebody
    /// else by then.
    using Action = std::function<void(const std::string& playerId)>;
    struct Params {
        PlayerProfile Profile;
        ::FriendshipSource FriendshipSource = ::FriendshipSource::Random;
        SocialFriendItemVisibleButtons::ConfigData VisibleButtonsConfig{};
        std::optional<SocialFriendItemHiddenButtons::ConfigData> HiddenButtonsConfig{};  // none: no dots on the card
        Ref<SocialFriendItemHiddenButtons> HiddenButtons{};
        Action AcceptFriendRequest{}, DeclineFriendRequest{};  // called when the server has the message
    };

    void Initialize(Params params);
    /// True if the card already looks like this. Refilling it would free a button that waits for the server's answer.
    bool Shows(const Params& params) const;
    /// Lets the card jump and glow.
    void PointOnCard();

    const std::string& Id() const { return _params.Profile.Id; }
    const auto& HiddenButtonsConfig() const { return _params.HiddenButtonsConfig; }
    Object& ShowHiddenButtonsRect() const { return *_showHiddenButtonsRect; }
    Object& SendButton() const { return _visibleButtons->Send->GetObject(); }
    Object& GetFrameForTutorial() const;

    static void Describe(Fields<SocialFriendsItem>& f);

private:
    using Message = void (FriendshipService::*)(const std::string&, std::function<void()>, std::function<void()>);
    /// Sends a friend request, or the answer to one. The button takes no taps until the server has answered.
    void Send(Message message, Button& button, Action onComplete);
    void LoadFacebookAvatar();

    void OnVisit();
    void OnSendFriendRequest();
    void OnAcceptFriendRequest();
    void OnDeclineFriendRequest();
    void OnCopyPlayerId();
    void OnShowHiddenButtons();
    void EditProfile();

    Ref<Label> _playerName, _playerLevel, _playerId;
    Ref<ProfileLook> _look;
    Ref<Image> _glow;
    Ref<Object> _faceBookIndicator, _showHiddenButtonsRect;
    Ref<SocialFriendItemVisibleButtons> _visibleButtons;
    Ref<TabItemToggle> _playerProfileEditToggle;
    Params _params;
    Sequence _highlight;
};
