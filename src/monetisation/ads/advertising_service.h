#pragma once

struct CurrencyWatchAddDataItem;

namespace AdvertisingService {

/// What the bank gives of that currency for a video now; null for nothing. `isBankLimit`: today's limit counts.
// TODO: bank: its free gifts, and the waits between two of them.
const CurrencyWatchAddDataItem* GetCurrencyWatchAddData(int sid, bool isBankLimit);

}  // namespace AdvertisingService
