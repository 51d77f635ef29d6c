#pragma once
#include "gamedata/offers/offers_data_model.h"

class ConsoleOptions;

/// Makes up offers, bank sales and banners that last two minutes, for the category "Offer" of the developers' console.
/// Their products are in the store's catalogue, and can be bought.
class TestOffers {
public:
    enum class TestOfferStartParams { Event, NowTime };
    enum class TestBankSale { Coins = 3, Bucks = 5 };

    /// Adds the actions and settings for test offers to the console.
    void AddTo(ConsoleOptions& options);

    /// Adds an offer as it is set in the console. Throws `std::out_of_range` for an offer type without a test offer,
    /// and for a pop-up layout without a test reward.
    void AddOfferForTest() const;
    void AddBannerForTest() const;
    static void IncrementPiggyBank();
    /// Hides one more of the main screen's offer bubbles with each call; once all are hidden, shows them again.
    static void HideVisibleOffers();

private:
    StartParamsData GetStartParams() const;
    OffersDataItem GetTestOffer(OffersDataItem::Type type, StartParamsData startParams, bool isOneTime) const;
    BankOfferData GetBankSale() const;

    int _offerType = 0;  // an `OffersDataItem::Type`
    TestOfferStartParams _offerStartParams = TestOfferStartParams::Event;
    bool _isOneTime = false;
    TestBankSale _bankSale{};
    ::PopUpPrefabType _popUpPrefabType = ::PopUpPrefabType::Default;
    int _offerId = 0;  // the console shows it, but nothing reads it
};

inline auto Names(TestOffers::TestOfferStartParams) {
    using enum TestOffers::TestOfferStartParams;
    return EnumNames<TestOffers::TestOfferStartParams>{{"Event", Event}, {"NowTime", NowTime}};
}
inline auto Names(TestOffers::TestBankSale) {
    using enum TestOffers::TestBankSale;
    return EnumNames<TestOffers::TestBankSale>{{"Coins", Coins}, {"Bucks", Bucks}};
}
