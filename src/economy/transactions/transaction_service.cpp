/*
 * Applies transactions, which are lists of material ids with counts, to the stock that the service
 * holds by reference. For a material whose amount changes, `Add` and `Remove` first send the
 * event, then let `Change` write the new amount and enter it in the verification journal, and only
 * then refresh the screen. `Add` cuts each gain to the room left, row by row, while `Remove`
 * checks the whole list with `CanPay` before it touches anything. Rows of a transaction with
 * reward parameters are gathered and shown together at the end.
 */
#include "economy/transactions/transaction_service.h"

#include <algorithm>
#include <limits>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/core/log.h"
#include "foundation/logging/debug_logger.h"
#include "foundation/lookups/admin_data_helper.h"
#include "ui/framework/rewards/reward_service.h"
#include "units/units_manager.h"

namespace {

const ::TransactionContext* ContextOf(const Transaction& transaction) {
    return transaction.TransactionContext ? &*transaction.TransactionContext : nullptr;
}

void Tell(StockEventData&& event, const Transaction& transaction) {
    event.RewardVisualizationParams = transaction.RewardParams;
    EventListener::OnDataUpdate(event);
}

void LogChange(const char* what, int sid, int count, int total) {
    if (DebugLogger::IsDebugBuildNow()) Log::Info("{} stock sid:{} value:{} total:{}", what, sid, count, total);
}

}  // namespace

int TransactionService::Volume() const {
    return _stock[StockManager::Volume];
}

int TransactionService::ClampToStockLimit(int sid, int count, bool isUnlimited) const {
    // Counts in 64 bits, because `current + count` may go past the range of int. With room for
    // 100, 95 in stock and a count of 10, the sum 105 is cut to 100 and the answer is 5; with 120
    // already in stock, the limit is 120 and the answer 0.
    const std::int64_t current = _stock[sid];
    // Adding goods never takes away what is in the stock already, even when the stock's room has shrunk.
    const std::int64_t limit =
        isUnlimited ? std::numeric_limits<int>::max() : std::max<std::int64_t>(Volume(), current);
    return int(std::clamp<std::int64_t>(current + count, 0, limit) - current);
}

void TransactionService::Add(const Transaction& transaction) {
    std::vector<ScriptableIntInt> shown;
    for (const auto& [sid, count] : transaction.Materials) {
        if (sid == 0 || count == 0) continue;
        // `Register` refuses entries until the journal is loaded, so going on here would change
        // the stock without a trace in the journal.
        if (transaction.IsNeedVerificate && !TransactionVerificationManager::Service().IsTransactionServiceLoaded()) {
            Log::Error(
                "Transaction break, because transaction manager will drop after managers load. You need add to "
                "Stock in OnWorldLoaded ");
            continue;
        }
        // Units do not go through `Change`: each becomes an entry of its own, without a limit, a
        // stock event or a journal entry from this method.
        if (AdminDataHelper::IsUnit(sid)) {
            UnitData unit(sid);
            unit.SetIsNew(true);
            for (int i = 0; i < count; ++i) UnitsManager::PushToStock(unit);
            continue;
        }
        const bool isUnlimited = transaction.IsUnlimited || !AdminDataHelper::IsLimitedByStock(sid);
        const int amount = ClampToStockLimit(sid, count, isUnlimited);
        // The amount is 0 when the stock is full and negative when the count is, so `Add` never
        // lowers the stock.
        if (amount < 1) continue;

        Tell(StockAddEventData(sid, amount, ContextOf(transaction)), transaction);
        Change(sid, amount, transaction);
        LogChange("Add on", sid, count, _stock[sid]);
        StockManager::CustomProfileElements().Add(sid);
        // While icons fly, the amount on the screen must stay as it is until they arrive, so the
        // refresh is not raised here.
        const bool isFlying = transaction.RewardParams && transaction.RewardParams->IsNeedFlyReward;
        if (transaction.IsNeedToRefresh && !isFlying) ForceRefreshMaterial(sid);
        if (transaction.RewardParams) shown.push_back({sid, amount});
    }
    // `shown` gets rows only when `RewardParams` is set, so it can be dereferenced here.
    if (!shown.empty()) StockManager::Reward().Visualize(shown, *transaction.RewardParams);
}

bool TransactionService::CanPay(const std::vector<ScriptableIntInt>& materials) const {
    // Counts only workers of the exact kind, unlike `CheckService`, which accepts a temporary worker in place of
    // another.
    return std::all_of(materials.begin(), materials.end(), [&](const ScriptableIntInt& need) {
        // A negative need is refused, since `Remove` would turn it into a gain. Each row is
        // compared with the sum for its sid over the list: two rows of 5 need 10 in stock, though
        // each alone would pass with 5.
        return need.Value >= 0 && _stock[need.Key] >= CheckService::Sum(materials, need.Key);
    });
}

bool TransactionService::Remove(const Transaction& transaction) {
    if (!CanPay(transaction.Materials)) return false;
    std::vector<ScriptableIntInt> shown;
    for (const auto& [sid, count] : transaction.Materials) {
        Tell(StockRemoveEventData(sid, count, ContextOf(transaction)), transaction);
        Change(sid, -count, transaction);
        LogChange("Remove from", sid, count, _stock[sid]);
        if (transaction.IsNeedToRefresh) ForceRefreshMaterial(sid);
        if (transaction.RewardParams) shown.push_back({sid, -count});
    }
    if (!shown.empty()) StockManager::Reward().Visualize(shown, *transaction.RewardParams);
    return true;
}

void TransactionService::Change(int sid, int amount, const Transaction& transaction) {
    // Reads the material's amount after the event that announces the change: a handler may have changed the stock.
    const int before = _stock[sid];
    // The total stays between 0 and the largest int. If a handler has lowered the stock to 3 since
    // `CanPay`, taking 5 leaves 0 and not -2.
    const int total = std::max(0, Saturated(std::int64_t(before) + amount));
    // The journal gets the change that really happened, -3 in that case and not -5, so that its
    // sums keep matching the stock.
    if (transaction.IsNeedVerificate) TransactionVerificationManager::Service().Register(sid, total - before);
    total == 0 ? _stock.Remove(sid) : _stock.Set(sid, total);
}
