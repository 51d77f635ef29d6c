#pragma once
class StockSaveContainer;
class TransactionService;
class UnitBase;

/// Why a building begins to count.
enum class NewCapacity {
    Loaded,   // it has stood there before: nobody is told
    Placed,   // the player sees it, and new workers begin
    Upgraded  // the same, but only with what the latest upgrade has added
};

/// Turns buildings into what they make possible: storehouses into room, decorations into happiness, dwellings into
/// workers. It is reckoned anew from the buildings whenever a world is loaded.
class CapacityService {
public:
    CapacityService(StockSaveContainer& stock, TransactionService& transaction)
        : _stock(stock), _transaction(transaction) {}

    /// The building counts from now on.
    void AddCapacity(const UnitBase& unit, NewCapacity reason);
    void RemoveCapacity(const UnitBase& unit);
    /// The buildings of a world are about to be counted.
    void ClearCapacities();

private:
    StockSaveContainer& _stock;
    TransactionService& _transaction;
};
