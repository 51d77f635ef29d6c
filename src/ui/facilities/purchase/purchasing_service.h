#pragma once
#include <functional>
#include <string>
#include <vector>

#include "economy/transactions/transaction.h"
#include "ui/framework/windows/window.h"

class Sprite;

/// Sells the player, for bucks, the materials that they lack. A window describes the need in `ExternalParams`, and
/// hands these to a buy panel or to the `PurchasingWindow`.
class PurchasingService {
public:
    using Action = std::function<void()>;

    /// A request to buy what is missing. It ends with either `OnCompleted` or `OnCanceled`.
    struct ExternalParams : IWindowParams {
        std::vector<ScriptableIntInt> Requirements;         // all that is needed, not only what is missing
        std::vector<ScriptableIntInt> SpecialRequirements;  // only carried for the caller
        Action OnCompleted;                                 // called when the last missing material was bought
        Action OnPurchaseSingle;                            // called when one was bought and others are still missing
        Action OnCanceled;                                  // may be called twice: at the cancel, and at the clean-up
        Action OnSearch;                                    // called when the player asks where to get a material
        bool IsFreeProcess = false;
        ::TransactionContext TransactionContext;
    };

    /// A row of the buy panel: one material that the player needs.
    struct PurchaseItemParam {
        int Sid = 0;
        const Sprite* PreviewSprite = nullptr;
        bool IsNotEnough = false;  // when false, all that follows is empty
        std::string AmountText{};
        int Price = 0;  // in bucks
        Action SearchAction{}, BuyAction{};
        std::function<bool()> BuyCheckAvailability{};
    };
    struct EverythingParams {
        std::string DiscountText, ButtonText;
        std::function<bool()> PurchasingEverythingCheckAvailability;
        Action PurchasingEverythingAction;
        int Price = 0;  // in bucks
    };
    struct Params {
        std::vector<PurchaseItemParam> ItemParams;
        bool IsNeedShowPurchaseAllButton = false;
        EverythingParams PurchaseEverythingParams;
    };
    struct ParamsByDefault {
        std::string TitleText;
    };

    /// `cleanUpWindow` takes panel and window away when the player asks where to get a material, so that they see the
    /// place.
    explicit PurchasingService(Action cleanUpWindow = {}) : _cleanUpWindow(std::move(cleanUpWindow)) {}
    void Initialize(Action onSearch) { _onSearch = std::move(onSearch); }

    static ParamsByDefault GetParamsByDefault();
    /// Takes up a request to buy missing materials, and returns what the buy panel shows. The actions in the answer
    /// call this service.
    Params GetParams(const ExternalParams& request);
    /// Ends the request to buy, and cancels it if not all was bought.
    void Clear();

    /// False when bucks are required and the stock lacks something. Bucks cannot be bought with bucks, so the bank
    /// opens.
    static bool CheckDollarInRequirements(const std::vector<ScriptableIntInt>& requirements);
    static int CalculatePriceInDollarsSingle(int sid, int missingQuantity);
    int PriceInDollarsAllWithDiscount() const;

    // `PurchaseSingle` and its check take the sid of what goes into the stock: for workers, the world's temporary
    // workers. The checks open the bank when the player has too few bucks.
    bool PurchasingSingleCheckAvailability(int sid) const;
    bool PurchasingEverythingCheckAvailability() const;
    void PurchaseSingle(int sid);
    void PurchaseAll();

    bool IsAnythingMissing() const { return !_purchasingData.empty(); }
    /// True while a purchase is put into the stock and causes its changes.
    bool IsPurchasing() const { return _isPurchasing; }

private:
    struct PurchasingData {
        int Sid = 0;
        ScriptableIntInt Requirement;
        int DesiredAmount = 0, Price = 0;
    };

    void FindMissing();
    const PurchasingData* Missing(int sid) const;
    PurchaseItemParam GetItemParam(int requiredSid);
    EverythingParams PurchaseEverythingParams();
    void Search(int sid) const;
    void Purchase(std::vector<ScriptableIntInt> materials, int price);
    void AfterPurchase();

    ExternalParams _request;
    std::vector<PurchasingData> _purchasingData;
    Action _cleanUpWindow, _onSearch;
    bool _isPurchasing = false;
};
