#pragma once
#include <functional>
#include <string>

#include "engine/ui/controls/button.h"
#include "ui/social/tabs/social_tabs.h"

class SocialFriendsItem;
class TabItemToggle;

/// The further buttons that the three dots on a player's card bring up. All cards of a list share one set.
class SocialFriendItemHiddenButtons : public Component {
public:
    struct ConfigData {
        bool IsCanVisit = false, IsCanViewProfile = false, IsCanRemove = false;
        bool IsCanShareMyProfile = false, IsCanEditProfile = false;
        friend bool operator==(const ConfigData&, const ConfigData&) = default;
    };
    struct Params {
        std::function<void()> BeforeViewProfile{};
        SocialTab TabIdToBack = SocialTab::FriendsTab;  // the tab to which the way back from a profile leads
        std::function<void(const std::string& playerId)> OnRemove{};
    };

    void Initialize(Params params) { _params = std::move(params); }
    void Show(const SocialFriendsItem& card);
    void Hide();
    void CleanUp();
    /// The id of the player on whose card the buttons were last opened.
    const std::string& PlayerId() const { return _playerId; }
    /// Hides the buttons when the list of cards is scrolled.
    void OnScrollValueChange(Vec2 position);

    void ShareProfile();

    static void Describe(Fields<SocialFriendItemHiddenButtons>& f);

private:
    void SetPosition(Object& target);
    void OnFingerMoved();
    void Visit();
    void ViewProfile();
    void Remove();
    void EditProfile();

    Ref<Object> _visit, _viewProfile, _share, _edit;
    Ref<Button> _remove;
    Ref<TabItemToggle> _playerProfileEditToggle;
    float _offsetSensitive = 0.015f, _yOffset = 1;
    Params _params;
    std::string _playerId;  // the player on whose card the buttons were last opened
    Subscription _fingerMoves = 0;
};
