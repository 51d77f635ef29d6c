#pragma once
#include <string>

#include "save/save_object.h"

/// What has come and gone, by sid; what is even is not there. It belongs to the player, because the journals of all
/// worlds wait in it.
class TransactionDataContainer final : public SaveRecord<TransactionDataContainer> {
public:
    using Amounts = OrderedMap<int, int>;
    Amounts MainTransaction;                                  // what belongs to all worlds
    OrderedMap<std::string, Amounts> MainTransactionByWorld;  // by the key of the world's stock

    using SaveRecord::SetDirty;
    /// Without worlds in which everything is even.
    std::string ToText() const override;
    std::string GetSaveKey() const override { return SaveKeys::User("TransactionVerificationManager"); }
    static void Describe(auto& f) {
        using C = TransactionDataContainer;
        f("MainTransaction", &C::MainTransaction, RowsOrObject);
        f("MainTransactionByWorld", &C::MainTransactionByWorld, RowsOrObject);
    }
};

/// What a sync tells the server of the stock.
struct TransactionRequest {
    using Amounts = OrderedMap<int, int>;
    Amounts MainTransaction;
    OrderedMap<std::string, Amounts> MainTransactionByWorld;  // only the current world, by its name
    Amounts StockMaterials;                                   // all that there is now

    static void Describe(auto& f) {
        using R = TransactionRequest;
        f("MainTransaction", &R::MainTransaction);
        f("MainTransactionByWorld", &R::MainTransactionByWorld);
        f("StockMaterials", &R::StockMaterials);
    }
};

/// Adds up what comes into the stock and leaves it until the server has confirmed it. A sync goes so:
///
///     payload.transactions = service.GetTransactions();
///     service.RegisterAllCurrentTransactionForDrop();
///     TransactionVerificationManager::SetRequestSent(true);      // and send
///     service.DropAllTransactions();                             // when the server has confirmed it
class TransactionVerificationService {
public:
    explicit TransactionVerificationService(TransactionDataContainer& journal) : _journal(journal) {}

    /// From the end of the first load on. Whoever gives the player something before that would give it unseen.
    bool IsTransactionServiceLoaded() const { return _isLoaded; }
    /// The save is the server's now: the journal begins anew.
    void WorldStartLoad();

    /// Losses are negative.
    void Register(int sid, int amount);

    TransactionRequest GetTransactions() const;
    void RegisterAllCurrentTransactionForDrop();
    void DropAllTransactions();

private:
    /// Under which the current world's changes wait.
    const std::string& WorldKey() const;

    TransactionDataContainer& _journal;
    /// What the sync under way tells the server.
    struct Sent {
        TransactionDataContainer::Amounts MainTransaction, WorldTransaction;
        std::string WorldKey;
    } _sent;
    bool _isLoaded = false;
    mutable WorldName _world = WorldName::Undefined;
    mutable std::string _worldKey;
};
