#pragma once
#include <functional>
#include <string>

#include "engine/core/ref.h"

class SocialDataUserSave;
struct DynamicLinkComponents;

/// Makes and receives the short links through which friends invite each other: `DynamicLinkService::Get()`.
class DynamicLinkService : public Watched {
public:
    static DynamicLinkService& Get();
    explicit DynamicLinkService(SocialDataUserSave& save) : _save(save) {}

    /// Hands an invite link to `callback`, at once or later: a short one, or the long form when none can be made.
    void CreateAndSaveInviteLink(std::function<void(const std::string& link)> callback);
    static DynamicLinkComponents CreateInviteDynamicLinkComponents();
    static void OnDynamicLink(const std::string& address);

private:
    SocialDataUserSave& _save;
    std::string _dynamicLink, _playerOfLink;  // signing in can give the player another id
};
