#pragma once
#include <string>

#include "ui/framework/windows/window.h"

struct SocialWindowParams : IWindowParams {
    enum class Tab {
        FriendsTab,
        FriendsAll,
        FriendsRequest,
        FriendsSearch,
        PlayerProfile,
        PlayerProfileEdit,
        PlayerProfileStatistics,
        PlayerProfileEditAvatar,
        PlayerProfileEditFrame,
        PlayerProfileEditBanner
    };
    explicit SocialWindowParams(Tab tab, std::string playerId = {}) : TabId(tab), PlayerId(std::move(playerId)) {}
    Tab TabId;
    std::string PlayerId;  // who is in focus
};

/// Friends, their requests and the player's profile. It has no template yet, so it does not open.
// TODO: friends: the window and its template.
class SocialWindow : public Window<SocialWindowParams> {
public:
    using Tab = SocialWindowParams::Tab;
};
