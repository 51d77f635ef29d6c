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
    /// Of the purchase under way; 0 without one.
    int LastOfferId() const { return _lastOfferId; }
    void SetLastOfferId(int value) { Change(_lastOfferId, value); }
    /// To which orders belong that do not name theirs: where the game was when it learnt to ask.
    WorldName TownOfOlderOrders() const { return _townOfOlderOrders; }
    void SetTownOfOlderOrders(WorldName value) { Change(_townOfOlderOrders, value); }
    bool IsPaidOut(const std::string& transactionId) const;
    void AddPaidOut(std::string transactionId);
    /// Orders whose payment was put off.
    const std::vector<PurchaseOrder>& PutOff() const { return _putOff; }
    void AddPutOff(const PurchaseOrder& order);
    /// False when it was not.
    bool RemovePutOff(const PurchaseOrder& order);

    std::string GetSaveKey() const override { return SaveKeys::User("IapManager"); }
    static void Describe(Fields<IapSaveContainerUser>& f);

private:
    int _lastOfferId = 0;
    WorldName _townOfOlderOrders = WorldName::Undefined;
    std::vector<std::string> _transactionIds;
    std::vector<PurchaseOrder> _putOff;
};

/// Whom one purchase answers, as long as `Owner` lives. One that is put off answers nobody.
struct PurchaseListener {
    Ref<const Watched> Owner{};
    std::function<void()> OnPurchaseComplete{};  // the goods are there
    std::function<void()> OnNotPaid{};           // it has not reached the app store, has failed or was cancelled
};

/// Sells offers for money, and pays each purchase out exactly once:
///
/// 1. The app store reports a payment until it is confirmed. Reports wait here until the main tutorial is complete, and
///    the town is loaded in which it was bought; goods that all towns share come to any of the player's own.
/// 2. The goods and the transaction's id are written in one frame, so the device has both or neither.
/// 3. Only when that frame is on the disk and on the server is the purchase confirmed: a newer city from another device
///    may still replace this one, and then gets the goods too. A report of a known id is only confirmed.
///
/// Buy buttons use `Checkout`. A tap on one that does not say that it costs real money buys nothing.
class IapManager final : public SingleSavableRepresentative<IapManager, IapSaveContainerUser>, public IManager {
public:
    /// The price key of an offer for which designers have chosen none.
    static constexpr const char* NoPrice = "-1";

    /// The app store is ready.
    static bool IsInitialized();
    static const std::vector<IapProduct>& ProductsList();
    /// For a price label; it says so when there is no price.
    static std::string GetPriceText(const std::string& iapProductKey, bool returnDollarsOnly = false);

    /// Opens the wait window and asks the app store. False when that fails at once, as for what is not for sale any
    /// more, and while another purchase is under way: then the call is ignored.
    static bool PurchaseAction(const std::string& iapProductKey, int offerId, PurchaseListener listener = {});
    /// The wait window stands for so long.
    static bool IsPurchasing() { return Instance() && Instance()->_asked; }

    /// Its payment was put off a short while ago, or is paid and waits for its city.
    static bool IsOnItsWay(int offerId, const std::string& iapProductKey);

    struct StatisticData {
        std::optional<std::string> OrderId;
        std::string TransactionId;
        float Price = 0, PriceInUsd = 0;
        std::string IsoCurrencyCode;
    };
    /// Of the purchase that is being paid out, for those who hear its event. No value at any other time.
    static std::optional<StatisticData> GetStatisticData();

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    static const IapProduct* FindProduct(const std::string& productId);
    void Connect();
    Routine Purchase(PurchaseOrder order);
    /// Ends the wait if it is for that order, and hands over who has waited.
    PurchaseListener EndWait(const PurchaseOrder& order);

    struct Report {
        PurchaseRecord Record;
        WorldName Town = WorldName::Undefined;  // to which the goods belong; Undefined for all
    };
    /// The one that is paid out for it, which may be gone from the design when the order keeps its goods.
    int OfferOf(const PurchaseOrder& order) const;
    WorldName TownOf(const PurchaseOrder& order) const;
    /// As soon as the city stands.
    bool CanHaveGoods(const Report& report) const;
    void OnPaid(const PurchaseRecord& record);
    Routine PayOutReports();
    void PurchaseCompletedHandler(const PurchaseRecord& record);
    bool PayOut(const PurchaseRecord& record);
    void PurchaseFailedHandler(const PurchaseOrder& order);
    void PurchaseDeferredHandler(const PurchaseOrder& order);
    void ConfirmWhatIsStored();
    /// False between the arrival of another save and its load, when nothing that changes is stored any more.
    bool HoldsPresentSave() const { return _saveNumber == SaveSystem::SaveNumber(); }

    IAppStore* _store = nullptr;  // null in a build that has none
    std::optional<PurchaseOrder> _asked;
    PurchaseListener _listener;
    int _orders = 0;
    std::deque<Report> _reports;
    std::optional<PurchaseRecord> _currentProduct;
    std::map<std::string, PurchaseRecord> _toConfirm;  // by transaction; the present save has their goods
    bool _isAtHome = false;
    int _saveNumber = 0;
    RoutineHost _routines;
    RoutineHandle _payingOut;
};
