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

struct BankItemData {
    Ref<const Sprite> Icon{};
    std::string Title{}, Amount{}, OldAmount{}, ButtonText{}, Discount{};
    std::optional<int> Price{};  // in bucks
    std::string ProductKey{};    // the app store's key for a pack that costs real money
    int OfferId = 0;             // the offer to which that pack belongs
    bool IsSale = false;
    /// A tap on the card runs `FlyReward`, set by the bank's panel, with the card's picture, then `BuyButtonAction`.
    std::function<void(Image&)> FlyReward{};
    std::function<void()> BuyButtonAction{};
};

/// Works out the cards of one page of the bank at each call: its packs, and an extra item, free or for a video.
class BankBaseService : public Watched {
public:
    using ActionType = CurrencyWatchAddDataItem::Type;

    /// `OnGoodsCame`: the goods of a purchase or a video are there. `OnVideoSkipped`: the video ended without a reward.
    /// `OnNotStarted`: there was no video, or no food could be bought.
    Event<> OnGoodsCame, OnVideoSkipped, OnNotStarted;

    /// The sid of the page's currency in the current world.
    virtual int Sid() const = 0;
    /// Returns the cards of the page's packs.
    virtual std::vector<BankItemData> GetParamsByDefault() = 0;
    /// The extra item's card and kind: `None` when the page shows no extra item, as during a sale.
    std::optional<BankItemData> GetParams();
    ActionType GetActionType() const;
    /// Returns the sale on this page; null while the permanent prices hold.
    virtual const BankState* Sale() const { return nullptr; }

protected:
    virtual const Sprite* ExtraIcon() const = 0;
    /// True if the page's videos count against the day's limit.
    virtual bool IsBankAds() const = 0;

private:
    const CurrencyWatchAddDataItem* GetAdDataItem() const;
    void RewardedButtonAction();
    void AdsRewardComplete(const CurrencyWatchAddDataItem& item);
    static void AddReward(const CurrencyWatchAddDataItem& item);
};

/// The page for coins or the one for bucks, which the app store sells.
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
    /// How much the pack at this place holds without a sale, for the same price; 0 when unknown.
    int OldAmountAt(std::size_t iterator) const;

    bool _isBucks;
    Checkout _checkout;
};

/// The page for food, which costs bucks.
class BankFoodService final : public BankBaseService {
public:
    int Sid() const override;
    std::vector<BankItemData> GetParamsByDefault() override;

private:
    const Sprite* ExtraIcon() const override;
    bool IsBankAds() const override { return false; }
    BankItemData GetItemData(const AdminBankItemData& data);
    /// Buys the pack of food once the server is known to be in reach. By then the bank may have closed.
    void BuyFoodPack(const AdminBankItemData& pack);
    static bool Exchange(const AdminBankItemData& pack);
};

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
