#pragma once
#include "economy/account/user_save_data.h"

/// Acts on what the server says of the account. Null says nothing.
class BanService {
public:
    explicit BanService(UserSaveData& save) : _save(save) {}
    void SetBanStatus(BanStatus status);

private:
    void CheckBan() const;
    UserSaveData& _save;
};
