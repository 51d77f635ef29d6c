#pragma once
#include "economy/transactions/transaction.h"
#include "foundation/failures/guarded_event.h"

class StockSaveContainer;

/// Changes the stock. All changes go through this service, so that quests, the server and the screen hear of them.
class TransactionService {
public:
    explicit TransactionService(StockSaveContainer& stock) : _stock(stock) {}

    /// Adds materials to the stock; of limited ones, only what finds room. A building's sid puts a new building into
    /// the stock of buildings.
    void Add(const Transaction& transaction);
    /// Takes all the materials from the stock, or none when something is missing. Returns whether they were paid: give
    /// the goods only then.
    [[nodiscard]] bool Remove(const Transaction& transaction);

    /// Raised when a material's amount on the screen is out of date; if icons fly to the amount, when they arrive.
    GuardedEvent<int>& OnMaterialChange() { return _onMaterialChange; }
    void ForceRefreshMaterial(int sid) { _onMaterialChange.Raise(sid); }

    /// How much of each limited material the stock can hold.
    int Volume() const;
    /// How much of `count` finds room in the stock.
    int ClampToStockLimit(int sid, int count, bool isUnlimited) const;

private:
    bool CanPay(const std::vector<ScriptableIntInt>& materials) const;
    void Change(int sid, int amount, const Transaction& transaction);

    StockSaveContainer& _stock;
    GuardedEvent<int> _onMaterialChange;
};
