/*
 * Keeps the list of unseen profile elements inside the user's stock record, so it is saved along
 * with the amounts. Sids enter when they are added and leave when they are viewed.
 */
#include "economy/stock/custom_profile_elements_service.h"

#include <algorithm>

#include "economy/stock/stock_save_data.h"
#include "foundation/lookups/raw_type_constants.h"

int CustomProfileElementsService::Count(const Predicate& isMeant) const {
    const auto& sids = _stock.UserData.NewCustomProfileElements;
    return int(std::count_if(sids.begin(), sids.end(), isMeant));
}
int CustomProfileElementsService::CountAll() const {
    return int(_stock.UserData.NewCustomProfileElements.size());
}
bool CustomProfileElementsService::IsNew(int sid) const {
    return Count([sid](int other) { return other == sid; }) > 0;
}

// Erases the sids for which the predicate is false, and marks the record as changed only if some
// were erased.
void CustomProfileElementsService::SetAsViewed(const Predicate& isStillNew) {
    if (std::erase_if(_stock.UserData.NewCustomProfileElements, std::not_fn(isStillNew))) _stock.UserData.SetDirty();
}

void CustomProfileElementsService::Add(int sid) {
    const bool isElement =
        RawTypeConstants::isAvatar(sid) || RawTypeConstants::isFrame(sid) || RawTypeConstants::isBanner(sid);
    // Skipping a sid that is already listed keeps repeated gains from counting twice.
    if (!isElement || IsNew(sid)) return;
    _stock.UserData.NewCustomProfileElements.push_back(sid);
    _stock.UserData.SetDirty();
}
