/*
 * Supplies the pieces that handlers join into parameter lists, such as names, the current map,
 * item lists and balances, and passes trace lines to the crash reports.
 */
#include "services/statistics/handlers/handlers.h"

#include "economy/stock/stock_manager.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "world/world_manager.h"

namespace StatisticHandlers {

std::string NameOfSid(int sid) {
    return AdminDataHelper::GetStatisticName(sid);
}

StatisticParameters MapName() {
    return {{Key::Map::Name, NameOf(WorldManager::CurrentWorldName())}};
}

StatisticParameters ListOfItems(const std::vector<ScriptableIntInt>& items) {
    return {{Key::Base::ListOfItems, SendStatisticBaseService::ToListOfItems(items)}};
}

StatisticParameters Balances() {
    StatisticParameters balances;
    // The key is built from the currency's name: 50 of a currency named `gold` becomes
    // `gold_on_balance` with 50.
    for (const auto& [sid, amount] : StockManager::Data().Currency())
        balances.emplace_back(NameOfSid(sid) + "_on_balance", amount);
    return balances;
}

void LeaveTrace(std::string_view line) {
    CloudServicesManager::CrashReport.Log(line);
}

}  // namespace StatisticHandlers
