#pragma once
#include <functional>
#include <string>
#include <vector>

#include "economy/transactions/transaction.h"
#include "ui/framework/windows/window.h"

class Sprite;

/// Sells the player, for bucks, what he lacks for something that he wants to do. Whoever is short of materials
/// describes his need in `ExternalParams`, and hands that to a buy panel or to the `PurchasingWindow`.
class PurchasingService {
public:
    using Action = std::function<void()>;

    /// The request. It ends with `OnCompleted` or with `OnCanceled`, never with both.
    struct ExternalParams : IWindowParams {
        std::vector<ScriptableIntInt> Requirements;         // in full, not only what is missing
        std::vector<ScriptableIntInt> SpecialRequirements;  // only carried for the caller
        Action OnCompleted;                                 // the last missing material was bought
        Action OnPurchaseSingle;                            // one was bought, and others are still missing
        Action OnCanceled;                                  // may come twice: at the cancel, and at the clean-up
        Action OnSearch;                                    // the player asks where to get a material
        bool IsFreeProcess = false;
        ::TransactionContext TransactionContext;
    };

    /// One row.
    struct PurchaseItemParam {
        int Sid = 0;
        const Sprite* PreviewSprite = nullptr;
        bool IsNotEnough = false;  // without it, all that follows is empty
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

    /// `cleanUpWindow` takes panel and window away, so that the player sees what a search has found.
    explicit PurchasingService(Action cleanUpWindow = {}) : _cleanUpWindow(std::move(cleanUpWindow)) {}
    void Initialize(Action onSearch) { _onSearch = std::move(onSearch); }

    static ParamsByDefault GetParamsByDefault();
    /// Takes the request up. The actions in the answer are this service's.
    Params GetParams(const ExternalParams& request);
    /// The request is over: one that was not completed is cancelled.
    void Clear();

    /// Bucks cannot be bought here. False, after opening the bank, when they are among needs that the stock does not
    /// cover.
    static bool CheckDollarInRequirements(const std::vector<ScriptableIntInt>& requirements);
    static int CalculatePriceInDollarsSingle(int sid, int missingQuantity);
    int PriceInDollarsAllWithDiscount() const;

    // `sid` is what goes into the stock: for workers the world's temporary ones. The checks open the bank when the
    // bucks are short.
    bool PurchasingSingleCheckAvailability(int sid) const;
    bool PurchasingEverythingCheckAvailability() const;
    void PurchaseSingle(int sid);
    void PurchaseAll();

    bool IsAnythingMissing() const { return !_purchasingData.empty(); }
    /// The changes that the stock announces meanwhile are those of a purchase.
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
