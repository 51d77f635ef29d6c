#pragma once
class StockSaveContainer;
class TransactionService;
class UnitBase;

/// Why a building adds room, happiness or workers to the stock.
enum class NewCapacity {
    Loaded,   // it stood there before: nobody is told
    Placed,   // it is new: the player sees the gain, and new workers begin
    Upgraded  // as for `Placed`, but only what the latest upgrade has added
};

/// Adds up the room in the stock, the happiness and the workers that buildings provide. The sums are worked out anew
/// whenever a world is loaded.
class CapacityService {
public:
    CapacityService(StockSaveContainer& stock, TransactionService& transaction)
        : _stock(stock), _transaction(transaction) {}

    /// Adds to the stock what a building provides.
    void AddCapacity(const UnitBase& unit, NewCapacity reason);
    void RemoveCapacity(const UnitBase& unit);
    /// Resets the sums of what buildings provide, before a world's buildings are counted.
    void ClearCapacities();

private:
    StockSaveContainer& _stock;
    TransactionService& _transaction;
};
