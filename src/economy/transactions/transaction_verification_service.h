#pragma once
#include <string>

#include "save/save_object.h"

/// The journal of the stock's changes by sid, without sums of 0. It belongs to the player, not to a world, because the
/// journals of all worlds wait in it.
class TransactionDataContainer final : public SaveRecord<TransactionDataContainer> {
public:
    using Amounts = OrderedMap<int, int>;
    Amounts MainTransaction;                                  // materials that belong to all worlds
    OrderedMap<std::string, Amounts> MainTransactionByWorld;  // by the key of the world's stock

    using SaveRecord::SetDirty;
    /// The journal of stock changes as it is stored, without worlds in which all sums are 0.
    std::string ToText() const override;
    std::string GetSaveKey() const override { return SaveKeys::User("TransactionVerificationManager"); }
    static void Describe(auto& f) {
        using C = TransactionDataContainer;
        f("MainTransaction", &C::MainTransaction, RowsOrObject);
        f("MainTransactionByWorld", &C::MainTransactionByWorld, RowsOrObject);
    }
};

/// What a sync tells the server about the player's stock.
struct TransactionRequest {
    using Amounts = OrderedMap<int, int>;
    Amounts MainTransaction;
    OrderedMap<std::string, Amounts> MainTransactionByWorld;  // only the current world, by its name
    Amounts StockMaterials;                                   // all amounts in the stock now

    static void Describe(auto& f) {
        using R = TransactionRequest;
        f("MainTransaction", &R::MainTransaction);
        f("MainTransactionByWorld", &R::MainTransactionByWorld);
        f("StockMaterials", &R::StockMaterials);
    }
};

/// Adds up the stock's changes until the server has confirmed them. A sync uses this class as follows:
///
///     payload.transactions = service.GetTransactions();
///     service.RegisterAllCurrentTransactionForDrop();
///     TransactionVerificationManager::SetRequestSent(true);      // and send
///     service.DropAllTransactions();                             // when the server has confirmed it
class TransactionVerificationService {
public:
    explicit TransactionVerificationService(TransactionDataContainer& journal) : _journal(journal) {}

    /// True when the journal records changes of the stock, from the end of the first load on. Materials that the player
    /// gets earlier would be missing in it.
    bool IsTransactionServiceLoaded() const { return _isLoaded; }
    /// Begins the journal of stock changes anew, because the game and the server now have the same save.
    void WorldStartLoad();

    /// Enters a change of the stock into the journal; losses are negative.
    void Register(int sid, int amount);

    TransactionRequest GetTransactions() const;
    void RegisterAllCurrentTransactionForDrop();
    void DropAllTransactions();

private:
    /// The key under which the journal keeps the current world's changes of the stock.
    const std::string& WorldKey() const;

    TransactionDataContainer& _journal;
    /// What the sync under way has sent of the journal of stock changes, to be dropped when the server confirms it.
    struct Sent {
        TransactionDataContainer::Amounts MainTransaction, WorldTransaction;
        std::string WorldKey;
    } _sent;
    bool _isLoaded = false;
    mutable WorldName _world = WorldName::Undefined;
    mutable std::string _worldKey;
};
