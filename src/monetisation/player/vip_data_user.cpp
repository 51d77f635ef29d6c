#include "monetisation/player/vip_data_user.h"

void VipDataUser::AddVisualizeVipStatuses(int status) {
    _toVisualizeVipStatuses.push_back(status);
    SetDirty();
}

void VipDataUser::ToVisualizeVipStatusesClear() {
    _toVisualizeVipStatuses.clear();
    SetDirty();
}

std::string VipDataUser::ToText() const {
    _storedCount = int(_toVisualizeVipStatuses.size());
    return SaveRecord::ToText();
}

/// Describes the record of the VIP status. Two numbers are stored under two keys each, of which the later one counts.
void VipDataUser::Describe(Fields<VipDataUser>& f) {
    using V = VipDataUser;
    f("_currentVipStatus", &V::_currentVipStatus);
    f("_lastOpenedVipStatusSpentDollars", &V::_lastOpenedVipStatusSpentDollars);
    f("SpentDollars", &V::_spentDollars);
    f("CurrentVipStatus", &V::_currentVipStatus);
    f("LastOpenedVipStatusSpentDollars", &V::_lastOpenedVipStatusSpentDollars);
    f("ToVisualizeVipStatusesCount", &V::_storedCount);
}
