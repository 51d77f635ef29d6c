#pragma once
#include "engine/core/ref.h"

class FbUserSave;

/// Invites a player who has never connected the social network to do so, at the end of a load; then waits a while
/// before the next invitation.
class PopUpFacebookEventService : public Watched {
public:
    explicit PopUpFacebookEventService(FbUserSave& save) : _save(save) {}

    void Initialize();
    void CleanUp();

private:
    void CheckOpenPopUpFbWindow();

    FbUserSave& _save;
};
