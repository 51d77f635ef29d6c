#pragma once
#include "economy/account/user_save_data.h"

/// Stores the ban status that the server reports for the account, and tells players of a ban. `Null` changes nothing.
class BanService {
public:
    explicit BanService(UserSaveData& save) : _save(save) {}
    void SetBanStatus(BanStatus status);

private:
    void CheckBan() const;
    UserSaveData& _save;
};
