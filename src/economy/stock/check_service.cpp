/*
 * Compares the current amounts in the stock with what is asked, and changes nothing. The checks of
 * payment share one way of counting, in which workers are pooled.
 */
#include "economy/stock/check_service.h"

#include "economy/stock/stock_data_service.h"
#include "foundation/lookups/admin_data_helper.h"

int CheckService::Available(int sid) const {
    return AdminDataHelper::IsTechno(sid) ? _data.WorkersAvailableCount() : _data.Count(sid);
}

// Adds in 64 bits, since two needs of 2,000,000,000 would overflow an `int`.
std::int64_t CheckService::Sum(const std::vector<ScriptableIntInt>& needs, int sid) {
    std::int64_t sum = 0;
    for (const auto& [other, amount] : needs)
        if (other == sid) sum += amount;
    return sum;
}

bool CheckService::IsEnough(const std::vector<ScriptableIntInt>& needs) const {
    // Compares with the sum per material: needs of 3 and 4 fail against a stock of 5, though each
    // alone would pass.
    return std::all_of(needs.begin(), needs.end(),
                       [&](const ScriptableIntInt& need) { return Available(need.Key) >= Sum(needs, need.Key); });
}

bool CheckService::IsEnough(const OrderedMap<int, int>& needs) const {
    return std::all_of(needs.begin(), needs.end(), [&](const auto& need) { return IsEnough(need.first, need.second); });
}

bool CheckService::IsContains(int sid) const {
    return _data.Count(sid) != 0;
}

bool CheckService::IsInLimit(int sid, int count) const {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    if (material && material->ForGlobalStock) return false;
    // With 95 in stock and a volume of 100, 5 more still fit, but 6 do not.
    return std::int64_t(_data.Count(sid)) + count > _data.Volume();
}
