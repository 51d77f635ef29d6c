#pragma once
#include "engine/core/ref.h"

class FbUserSave;

/// At the end of a load, reminds a player who has never connected the social network; then it keeps a pause.
class PopUpFacebookEventService : public Watched {
public:
    explicit PopUpFacebookEventService(FbUserSave& save) : _save(save) {}

    void Initialize();
    void CleanUp();

private:
    void CheckOpenPopUpFbWindow();

    FbUserSave& _save;
};
