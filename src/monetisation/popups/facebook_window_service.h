#pragma once
#include <optional>
#include <vector>

#include "gamedata/offers/reward_models.h"

/// Knows from the design data when the player may be invited to connect to the social network.
class FacebookWindowService {
public:
    void SetDependency(const std::vector<PopupWindowItem>& model);

    /// True while the invitation must NOT appear: the player's level is too low, or the design data has no invitation.
    bool CheckOpenConnectFbWindow() const;
    /// Seconds between two invitations to connect to the social network.
    int GetConnectTime() const { return _data ? _data->Duration : 0; }

private:
    std::optional<PopupWindowItem> _data;
};
