#pragma once
#include "gamedata/offers/offers_data_model.h"

class ConsoleOptions;

/// Made-up offers, bank sales and banners of two minutes, for the console's category "Offer". Their products are in the
/// store's catalogue, so that they can be bought.
class TestOffers {
public:
    enum class TestOfferStartParams { Event, NowTime };
    enum class TestBankSale { Coins = 3, Bucks = 5 };

    /// With the settings, which the actions go by.
    void AddTo(ConsoleOptions& options);

    /// Throws `std::out_of_range` for a type that is not offered here, and for a pop-up layout without a reward.
    void AddOfferForTest() const;
    void AddBannerForTest() const;
    static void IncrementPiggyBank();
    /// One more bubble of the main screen with each call, until none is left; then all are back.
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
    int _offerId = 0;  // nothing reads it
};

inline auto Names(TestOffers::TestOfferStartParams) {
    using enum TestOffers::TestOfferStartParams;
    return EnumNames<TestOffers::TestOfferStartParams>{{"Event", Event}, {"NowTime", NowTime}};
}
inline auto Names(TestOffers::TestBankSale) {
    using enum TestOffers::TestBankSale;
    return EnumNames<TestOffers::TestBankSale>{{"Coins", Coins}, {"Bucks", Bucks}};
}
