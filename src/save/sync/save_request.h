#pragma once
#include <string>

#include "save/ban_status.h"
#include "save/save_system.h"

/// What the server has decided about the save that it was sent.
enum class SaveRequestState {
    CreatedNewUserFromDefaultSave,
    CreatedNewUserFromFoundDataOnServer,  // the server has found another save: the player chooses
    ReceiveDump,                          // the server has a newer save
    ReceiveLastSaveIsCheaterDetected,
    UserInBan,
    ReceiveMergedUserDataForRewriting,  // the server wants the records of the worlds as well
    ReceiveMergedWorldDataForRewriting,
    DetectedSocialData,  // the account has another save: the player chooses
    LoginInSocialIsSuccessful
};
inline auto Names(SaveRequestState) {
    using enum SaveRequestState;
    return EnumNames<SaveRequestState>{{"CreatedNewUserFromDefaultSave", CreatedNewUserFromDefaultSave},
                                       {"CreatedNewUserFromFoundDataOnServer", CreatedNewUserFromFoundDataOnServer},
                                       {"ReceiveDump", ReceiveDump},
                                       {"ReceiveLastSaveIsCheaterDetected", ReceiveLastSaveIsCheaterDetected},
                                       {"UserInBan", UserInBan},
                                       {"ReceiveMergedUserDataForRewriting", ReceiveMergedUserDataForRewriting},
                                       {"ReceiveMergedWorldDataForRewriting", ReceiveMergedWorldDataForRewriting},
                                       {"DetectedSocialData", DetectedSocialData},
                                       {"LoginInSocialIsSuccessful", LoginInSocialIsSuccessful}};
}

/// The server's answer to a save.
struct SaveRequestContainer {
    SaveTexts userData, worldData;
    ::BanStatus banStatus = ::BanStatus::Null;
    std::string changed;  // JSON for `SaveMergeService`
    SaveRequestState state{};

    /// Reads an answer. Throws without a `state`, or without the records that this state needs: a city must not be
    /// replaced by nothing.
    static SaveRequestContainer Read(const std::string& json);
    SaveTexts Records() const;
};
