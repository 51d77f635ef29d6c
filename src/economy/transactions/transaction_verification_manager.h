#pragma once
#include "economy/transactions/transaction_verification_service.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

/// Keeps the journal of changes of the stock, with which the server checks what the game reports.
class TransactionVerificationManager final
    : public SingleSavableRepresentative<TransactionVerificationManager, TransactionDataContainer>,
      public IManager {
public:
    static TransactionVerificationService& Service() { return Instance()->_service; }
    static bool Exists() { return Instance(); }

    /// True from sending the journal of the stock's changes until the server confirms it. Stored on the device.
    static bool IsRequestSent();
    static void SetRequestSent(bool value);

    Routine Load(GameState state) override;
    /// Returns no records: a sync sends the journal of the stock's changes among the changed records and in the
    /// request's field "transactions".
    SaveTexts GetSaveDataForSync() const override { return {}; }

private:
    TransactionVerificationService _service{SaveContainer};
};
