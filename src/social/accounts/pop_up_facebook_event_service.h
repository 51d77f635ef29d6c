#pragma once
#include "engine/core/ref.h"

class FbUserSave;

/// Invites players who have never connected the social network to do so, at the end of a load, with a while between
/// invitations.
class PopUpFacebookEventService : public Watched {
public:
    explicit PopUpFacebookEventService(FbUserSave& save) : _save(save) {}

    void Initialize();
    void CleanUp();

private:
    void CheckOpenPopUpFbWindow();

    FbUserSave& _save;
};
