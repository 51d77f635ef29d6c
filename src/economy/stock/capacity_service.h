#pragma once
class StockSaveContainer;
class TransactionService;
class UnitBase;

/// Turns buildings into what they make possible: storehouses into room, decorations into happiness, dwellings into
/// workers. It is reckoned anew from the buildings whenever a world is loaded.
class CapacityService {
public:
    CapacityService(StockSaveContainer& stock, TransactionService& transaction)
        : _stock(stock), _transaction(transaction) {}

    /// The building counts from now on; with `isNeedDelta` only what its latest upgrade has added. With
    /// `isNeedUpdateTechno` the player sees it, and new workers begin.
    void AddCapacity(const UnitBase& unit, bool isNeedDelta, bool isNeedUpdateTechno);
    void RemoveCapacity(const UnitBase& unit);
    /// The buildings of a world are about to be counted.
    void ClearCapacities();

private:
    StockSaveContainer& _stock;
    TransactionService& _transaction;
};
