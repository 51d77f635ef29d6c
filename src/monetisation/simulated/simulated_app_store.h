#pragma once
#include <filesystem>

#include "foundation/scene/singletons.h"
#include "monetisation/store/app_store.h"

/// An app store that takes no money and reaches no network. It sells the products in
/// "RuntimeModels/StoreCatalogue.json", and keeps its book of purchases in a file beside the save, to remember them
/// whatever happens to the game. Like a real app store, it reports all unconfirmed purchases whenever the game starts
/// or returns to the screen.
class SimulatedAppStore : public MonoSingleton<SimulatedAppStore>, public IAppStore {
public:
    struct Entry {
        PurchaseRecord Purchase;
        double ReportFrom = 0;  // Unix seconds
        bool IsConfirmed = false;
        static void Describe(Fields<Entry>& f);
    };
    const std::vector<Entry>& Book() const { return _book; }

    // ---- what test scripts choose
    enum class Behaviour {
        Ask,  // shows its sheet
        Pay,  // this and the following ones show no sheet
        Cancel,
        Fail,
        Late,   // takes the money, and reports that only after `Delay`
        Twice,  // reports the payment, and again a second later
        Deaf,   // pays, and hears no confirmation
        Off     // does not start
    };
    Behaviour Mode = Behaviour::Ask;
    double Delay = 0;
    /// What one US dollar costs in the player's currency.
    LocalizedPrice Rate{1, "USD"};
    /// Books a payment and reports it to the game, as if it had been made elsewhere.
    void ReportPayment(const PurchaseOrder& order) { OnPaid.Raise(TakeMoney(order)); }

    void Initialize() override;
    bool IsInitialized() const override { return _isInitialized; }
    const std::vector<IapProduct>& Products() const override { return _products; }
    LocalizedPrice PriceOf(const IapProduct& product) const override;
    void Buy(const PurchaseOrder& order) override { Start(Sell(order)); }
    void Confirm(const std::string& transactionId) override;
    std::optional<std::string> ReceiptOf(const IapProduct& product) const override;

protected:
    void OnCreate() override;

private:
    static std::filesystem::path BookFile();
    void WriteBook() const;
    const IapProduct* FindProduct(const std::string& id) const;

    Routine Sell(PurchaseOrder order);
    Routine Ask(PurchaseOrder order, IapProduct product);
    PurchaseRecord TakeMoney(const PurchaseOrder& order, double delay = 0);
    void ReportUnconfirmed(double dueAfter = -1);

    std::vector<IapProduct> _products;
    std::vector<Entry> _book;
    double _lastLook = 0;  // when it last looked for payments to report
    bool _isInitialized = false;
};

inline auto Names(SimulatedAppStore::Behaviour) {
    using enum SimulatedAppStore::Behaviour;
    return EnumNames<SimulatedAppStore::Behaviour>{{"ask", Ask},   {"pay", Pay},     {"cancel", Cancel}, {"fail", Fail},
                                                   {"late", Late}, {"twice", Twice}, {"deaf", Deaf},     {"off", Off}};
}
