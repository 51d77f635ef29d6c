/*
 * Stores the mark of an unconfirmed sync as an integer in the device's store, and hands the
 * manager to `Initialize` when it is loaded.
 */
#include "economy/transactions/transaction_verification_manager.h"

#include "engine/store/store.h"

namespace {
constexpr const char* SyncSent = "TransactionManagerSyncSent";
}

bool TransactionVerificationManager::IsRequestSent() {
    return Store::Get().GetInt(SyncSent) == 1;
}
void TransactionVerificationManager::SetRequestSent(bool value) {
    Store::Get().SetInt(SyncSent, value);
}

Routine TransactionVerificationManager::Load(GameState) {
    Initialize(this);
    co_return;
}
