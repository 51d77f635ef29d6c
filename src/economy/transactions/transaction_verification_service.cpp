/*
 * Sums the stock's changes per material until a sync is confirmed, in one list for materials of
 * all worlds and one list per world. `GetTransactions` copies the current sums into a request,
 * `RegisterAllCurrentTransactionForDrop` remembers them, and `DropAllTransactions` subtracts what
 * was remembered. No change may be registered between the first two calls, or the sums dropped
 * would differ from those sent.
 */
#include "economy/transactions/transaction_verification_service.h"

#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/core/log.h"
#include "foundation/logging/debug_logger.h"
#include "foundation/lookups/admin_data_helper.h"
#include "save/save_system.h"

namespace {

using Amounts = TransactionDataContainer::Amounts;

/// Adds an amount to a material's total in the journal, and answers the new total. A total of 0 is removed.
int Add(Amounts& amounts, int sid, std::int64_t amount) {
    int& entry = amounts[sid];
    // The sum is kept in a local variable because `entry` refers into the map and must not be read
    // once `Remove` has taken the row out.
    const int total = entry = Saturated(entry + amount);
    if (total == 0) amounts.Remove(sid);
    return total;
}
void Subtract(Amounts& from, const Amounts& amounts) {
    // Widens before negating, since the lowest int has no positive counterpart in int.
    for (const auto& [sid, amount] : amounts) Add(from, sid, -std::int64_t(amount));
}

}  // namespace

std::string TransactionDataContainer::ToText() const {
    TransactionDataContainer written;
    written.MainTransaction = MainTransaction;
    for (const auto& [world, amounts] : MainTransactionByWorld)
        if (!amounts.IsEmpty()) written.MainTransactionByWorld[world] = amounts;
    return ToJson(written);
}

const std::string& TransactionVerificationService::WorldKey() const {
    // The key is built again only when the world changes. The check for an empty key covers a
    // first call in which the current world equals the initial `_world`.
    if (const WorldName world = SaveSystem::CurrentWorld(); world != _world || _worldKey.empty()) {
        _world = world;
        _worldKey = SaveKeys::World("StockManager", world);
    }
    return _worldKey;
}

void TransactionVerificationService::WorldStartLoad() {
    _journal.MainTransaction.Clear();
    _journal.MainTransactionByWorld.Clear();
    // Forgets the sync under way as well, so that a late confirmation subtracts nothing from the
    // new journal.
    _sent = {};
    _isLoaded = true;
    _journal.SetDirty();
}

void TransactionVerificationService::Register(int sid, int amount) {
    if (!_isLoaded) return Log::Error("Transaction can be dropped in OnWorldLoaded be careful");
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    if (!material || amount == 0) return;
    Amounts& amounts =
        material->ForGlobalStock ? _journal.MainTransaction : _journal.MainTransactionByWorld[WorldKey()];
    const int total = Add(amounts, sid, amount);
    _journal.SetDirty();
    if (DebugLogger::IsDebugBuildNow()) Log::Info("Register transaction sid:{} value:{} total:{}", sid, amount, total);
}

TransactionRequest TransactionVerificationService::GetTransactions() const {
    TransactionRequest request;
    request.MainTransaction = _journal.MainTransaction;
    // `WorldKey()` also brings `_world` up to date, and the name used in the request is taken from
    // `_world`, so this call has to come first.
    if (const Amounts* world = _journal.MainTransactionByWorld.Find(WorldKey()); world && !world->IsEmpty())
        request.MainTransactionByWorld[std::string(NameOf(_world))] = *world;
    // Without a stock manager, the amounts are read from the saved stock instead.
    if (StockManager::Exists()) {
        request.StockMaterials = StockManager::Data().All();
    } else {
        StockSaveContainer stored;
        stored.LoadUserData();
        stored.LoadWorldData();
        request.StockMaterials = stored.All();
    }
    if (DebugLogger::IsDebugBuildNow()) Log::Info("sync data {}", ToJson(request));
    return request;
}

void TransactionVerificationService::RegisterAllCurrentTransactionForDrop() {
    // Keeps the world's key with the sums, so that a confirmation reaches the right world even if
    // the player has moved to another meanwhile.
    _sent = {_journal.MainTransaction, {}, WorldKey()};
    if (const Amounts* world = _journal.MainTransactionByWorld.Find(WorldKey())) _sent.WorldTransaction = *world;
}

void TransactionVerificationService::DropAllTransactions() {
    // Subtracts instead of clearing, so that changes made during the sync survive: if 5 were sent
    // and 3 came in later, the journal holds 8 and keeps 3.
    Subtract(_journal.MainTransaction, _sent.MainTransaction);
    if (!_sent.WorldTransaction.IsEmpty())
        Subtract(_journal.MainTransactionByWorld[_sent.WorldKey], _sent.WorldTransaction);
    // With nothing remembered, a second call leaves the sums as they are.
    _sent = {};
    TransactionVerificationManager::SetRequestSent(false);
    _journal.SetDirty();
}
