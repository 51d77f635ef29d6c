#pragma once
#include "engine/core/ref.h"

class UserSaveData;
struct CurrencyWatchAddDataItem;

/// Knows which gifts of the bank (the shop for currencies), free or for a video, can be given again: each waits for a
/// time after it was taken. The player's account keeps the times.
class AdvertisingService {
public:
    /// The gift of this currency that the bank offers now; null for none. With `isBankLimit`, also null when today's
    /// limit of videos is reached.
    static const CurrencyWatchAddDataItem* GetCurrencyWatchAddData(int sid, bool isBankLimit);
    /// Notes that the bank has given a gift, to offer it again only after a time. Throws `std::invalid_argument` for a
    /// gift that was never offered.
    static void SetBankAdvertisingRewardCooldown(int id, int sid);

    /// Sets the saved account that keeps the times of the bank's gifts. `UserManager` calls this as it loads.
    static void SetDependency(UserSaveData& save);

private:
    static Ref<UserSaveData> _save;
};
