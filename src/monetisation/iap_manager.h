#pragma once
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "monetisation/store/app_store.h"
#include "save/savable.h"
#include "save/save_system.h"

class IapSaveContainerUser final : public SaveRecord<IapSaveContainerUser> {
public:
    /// The offer of the purchase under way; 0 without one.
    int LastOfferId() const { return _lastOfferId; }
    void SetLastOfferId(int value) { Change(_lastOfferId, value); }
    /// The town for the goods of orders from older releases, which name none: where the player was when the game began
    /// to record towns.
    WorldName TownOfOlderOrders() const { return _townOfOlderOrders; }
    void SetTownOfOlderOrders(WorldName value) { Change(_townOfOlderOrders, value); }
    bool IsPaidOut(const std::string& transactionId) const;
    void AddPaidOut(std::string transactionId);
    /// The orders whose payment was put off.
    const std::vector<PurchaseOrder>& PutOff() const { return _putOff; }
    void AddPutOff(const PurchaseOrder& order);
    /// Removes an order whose payment was put off. False when there is none.
    bool RemovePutOff(const PurchaseOrder& order);

    std::string GetSaveKey() const override { return SaveKeys::User("IapManager"); }
    static void Describe(Fields<IapSaveContainerUser>& f);

private:
    int _lastOfferId = 0;
    WorldName _townOfOlderOrders = WorldName::Undefined;
    std::vector<std::string> _transactionIds;
    std::vector<PurchaseOrder> _putOff;
};

/// Hears the outcome of one purchase, as long as `Owner` lives. A payment that is put off calls neither function.
struct PurchaseListener {
    Ref<const Watched> Owner{};
    std::function<void()> OnPurchaseComplete{};  // the player has the goods
    std::function<void()> OnNotPaid{};           // the order has not reached the app store, has failed or was cancelled
};

/// Sells offers for money, and pays each purchase out exactly once:
///
/// 1. The app store reports a payment until it is confirmed. Reports wait here until the main tutorial is complete, and
///    the town is loaded in which the player bought; goods that all towns share come to any of the player's own.
/// 2. The goods and the transaction's id are written in one frame, so the device has both or neither.
/// 3. Only when that frame is on the disk and on the server is the purchase confirmed: a newer city from another device
///    may still replace this one, and then gets the goods too. A report of a known id is only confirmed.
///
/// Buy buttons use `Checkout`. A tap on a button that does not say that it costs real money buys nothing.
class IapManager final : public SingleSavableRepresentative<IapManager, IapSaveContainerUser>, public IManager {
public:
    /// The product key of an offer for which designers have chosen no price.
    static constexpr const char* NoPrice = "-1";

    /// Whether the app store is ready.
    static bool IsInitialized();
    static const std::vector<IapProduct>& ProductsList();
    /// The text for a price label, which says so when there is no price.
    static std::string GetPriceText(const std::string& iapProductKey, bool returnDollarsOnly = false);

    /// Begins a purchase: opens the wait window and asks the app store. False when that fails at once, as for an offer
    /// no longer for sale. Does nothing and returns false while another purchase is under way.
    static bool PurchaseAction(const std::string& iapProductKey, int offerId, PurchaseListener listener = {});
    /// Whether a purchase is under way, with the wait window open.
    static bool IsPurchasing() { return Instance() && Instance()->_asked; }

    /// Whether a purchase of this offer's product is on its way: its payment was put off a short while ago, or its
    /// goods wait for their city to be loaded.
    static bool IsOnItsWay(int offerId, const std::string& iapProductKey);

    struct StatisticData {
        std::optional<std::string> OrderId;
        std::string TransactionId;
        float Price = 0, PriceInUsd = 0;
        std::string IsoCurrencyCode;
    };
    /// What analytics want to know of the purchase being paid out, for the listeners of its event; no value at other
    /// times.
    static std::optional<StatisticData> GetStatisticData();

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    static const IapProduct* FindProduct(const std::string& productId);
    void Connect();
    Routine Purchase(PurchaseOrder order);
    /// Ends the wait for this order's purchase, if there is one, and returns its listener.
    PurchaseListener EndWait(const PurchaseOrder& order);

    struct Report {
        PurchaseRecord Record;
        WorldName Town = WorldName::Undefined;  // the goods' own town; Undefined when all towns share them
    };
    /// The offer that is paid out for an order. The design data may lack this offer if the order names its goods
    /// itself.
    int OfferOf(const PurchaseOrder& order) const;
    WorldName TownOf(const PurchaseOrder& order) const;
    /// Whether the goods of a reported payment can be paid out as soon as the city is loaded.
    bool CanHaveGoods(const Report& report) const;
    void OnPaid(const PurchaseRecord& record);
    Routine PayOutReports();
    void PurchaseCompletedHandler(const PurchaseRecord& record);
    bool PayOut(const PurchaseRecord& record);
    void PurchaseFailedHandler(const PurchaseOrder& order);
    void PurchaseDeferredHandler(const PurchaseOrder& order);
    void ConfirmWhatIsStored();
    /// Whether this manager has loaded the current save. False between another save's arrival and its load, when no
    /// change is stored any more.
    bool HoldsPresentSave() const { return _saveNumber == SaveSystem::SaveNumber(); }

    IAppStore* _store = nullptr;  // null in a build without an app store
    std::optional<PurchaseOrder> _asked;
    PurchaseListener _listener;
    int _orders = 0;
    std::deque<Report> _reports;
    std::optional<PurchaseRecord> _currentProduct;
    std::map<std::string, PurchaseRecord> _toConfirm;  // by transaction id; the goods are in the present save
    bool _isAtHome = false;
    int _saveNumber = 0;
    RoutineHost _routines;
    RoutineHandle _payingOut;
};
