#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "gamedata/economy/bank_data_model.h"
#include "monetisation/store/checkout.h"
#include "ui/offers/bank/bank_v2_window.h"

class BankState;
struct BankOfferItemData;

/// One card of the bank.
struct BankItemData {
    Ref<const Sprite> Icon{};
    std::string Title{}, Amount{}, OldAmount{}, ButtonText{}, Discount{};
    std::optional<int> Price{};  // in bucks
    std::string ProductKey{};    // of what is sold for real money,
    int OfferId = 0;             // by this offer
    bool IsSale = false;
    /// A tap runs these two in their order. The first is the panel's, and gets the card's picture.
    std::function<void(Image&)> FlyReward{};
    std::function<void()> BuyButtonAction{};
};

/// Works out the cards of one page, afresh at each call: its packs, and one extra item that is free or costs a video.
class BankBaseService : public Watched {
public:
    using ActionType = CurrencyWatchAddDataItem::Type;

    /// The goods of a purchase or a video are there; the video has ended without them; there was no video to show, or
    /// no server to buy from.
    Event<> OnGoodsCame, OnVideoSkipped, OnNotStarted;

    /// The page's currency in this world.
    virtual int Sid() const = 0;
    /// The packs.
    virtual std::vector<BankItemData> GetParamsByDefault() = 0;
    /// The extra item, and its kind: `None` when there is none.
    std::optional<BankItemData> GetParams();
    ActionType GetActionType() const;
    /// Null while the permanent prices hold.
    virtual const BankState* Sale() const { return nullptr; }

protected:
    virtual const Sprite* ExtraIcon() const = 0;
    /// Its videos count against the day's limit.
    virtual bool IsBankAds() const = 0;

private:
    const CurrencyWatchAddDataItem* GetAdDataItem() const;
    void RewardedButtonAction();
    void AdsRewardComplete(const CurrencyWatchAddDataItem& item);
    static void AddReward(const CurrencyWatchAddDataItem& item);
};

/// Coins or bucks, which the app store sells.
class BankCurrencyService final : public BankBaseService {
public:
    explicit BankCurrencyService(BankPage page) : _isBucks(page == BankPage::Bucks) {}

    int Sid() const override;
    std::vector<BankItemData> GetParamsByDefault() override;
    const BankState* Sale() const override;

private:
    const Sprite* ExtraIcon() const override;
    bool IsBankAds() const override { return true; }
    const BankState* Permanent() const;
    BankItemData GetBankItemData(const BankOfferItemData& data, int offerId, bool isSale, std::size_t iterator);
    /// What the same price buys without a sale; 0 when nobody knows.
    int OldAmountAt(std::size_t iterator) const;

    bool _isBucks;
    Checkout _checkout;
};

/// Food, which costs bucks.
class BankFoodService final : public BankBaseService {
public:
    int Sid() const override;
    std::vector<BankItemData> GetParamsByDefault() override;

private:
    const Sprite* ExtraIcon() const override;
    bool IsBankAds() const override { return false; }
    BankItemData GetItemData(const AdminBankItemData& data);
    /// Once the server has answered, which may take until after the bank has closed.
    void BuyFoodPack(const AdminBankItemData& pack);
    static bool Exchange(const AdminBankItemData& pack);
};

/// The services of all pages.
class BankV2PanelService {
public:
    BankBaseService& Of(BankPage page) {
        if (page == BankPage::Food) return _foodService;
        return page == BankPage::Bucks ? _bucksService : _coinsService;
    }

private:
    BankCurrencyService _coinsService{BankPage::Coins}, _bucksService{BankPage::Bucks};
    BankFoodService _foodService;
};
