#pragma once
#include "economy/transactions/transaction.h"
#include "foundation/failures/guarded_event.h"

class StockSaveContainer;

/// Changes the stock. Nothing else does, so that quests, the server and the screen hear of everything.
class TransactionService {
public:
    explicit TransactionService(StockSaveContainer& stock) : _stock(stock) {}

    /// Limited materials only find room up to the stock's volume. A sid of a building puts a new one into the stock of
    /// buildings.
    void Add(const Transaction& transaction);
    /// Takes all, or nothing when something is missing. Answers whether it was paid: give the goods only then.
    [[nodiscard]] bool Remove(const Transaction& transaction);

    /// An amount on the screen is out of date. With icons that fly to it, it is raised when they arrive.
    GuardedEvent<int>& OnMaterialChange() { return _onMaterialChange; }
    void ForceRefreshMaterial(int sid) { _onMaterialChange.Raise(sid); }

    /// Room for each limited material.
    int Volume() const;
    /// How much of `count` can come in.
    int ClampToStockLimit(int sid, int count, bool isUnlimited) const;

private:
    bool CanPay(const std::vector<ScriptableIntInt>& materials) const;
    void Change(int sid, int amount, const Transaction& transaction);

    StockSaveContainer& _stock;
    GuardedEvent<int> _onMaterialChange;
};
