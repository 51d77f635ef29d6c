#pragma once
#include <algorithm>
#include <vector>

#include "save/save_object.h"

/// The bucks that the player has spent, and the VIP status that the server has given for them.
class VipDataUser final : public SaveRecord<VipDataUser> {
public:
    int SpentDollars() const { return _spentDollars; }
    void SetSpentDollars(int value) { Change(_spentDollars, value); }
    int CurrentVipStatus() const { return _currentVipStatus; }
    int LastOpenedVipStatusSpentDollars() const { return _lastOpenedVipStatusSpentDollars; }
    void SetLastOpenedVipStatusSpentDollars(int value) { Change(_lastOpenedVipStatusSpentDollars, value); }

    // ---- statuses that are still to be shown; only their number is stored, and it is not read
    void AddVisualizeVipStatuses(int status);
    void ToVisualizeVipStatusesClear();
    bool ToVisualizeVipStatusesContains(int status) const {
        return std::ranges::count(_toVisualizeVipStatuses, status) > 0;
    }

    std::string GetSaveKey() const override { return SaveKeys::User("VipManager"); }
    std::string ToText() const override;
    static void Describe(Fields<VipDataUser>& f);

private:
    int _spentDollars = 0, _currentVipStatus = 0, _lastOpenedVipStatusSpentDollars = 0;
    std::vector<int> _toVisualizeVipStatuses;
    mutable int _storedCount = 0;
};
