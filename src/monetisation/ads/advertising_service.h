#pragma once
#include "engine/core/ref.h"

class UserSaveData;
struct CurrencyWatchAddDataItem;

/// Knows which of the bank's gifts, free or for a video, has rested long enough. The times lie in the player's account.
class AdvertisingService {
public:
    /// What the bank gives of that currency now; null for nothing. `isBankLimit`: today's limit of videos counts.
    static const CurrencyWatchAddDataItem* GetCurrencyWatchAddData(int sid, bool isBankLimit);
    /// It was given, and rests from now on. Throws `std::invalid_argument` for one that was never handed out.
    static void SetBankAdvertisingRewardCooldown(int id, int sid);

    /// `UserManager` calls it as it loads.
    static void SetDependency(UserSaveData& save);

private:
    static Ref<UserSaveData> _save;
};
