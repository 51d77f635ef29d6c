#pragma once
#include "foundation/lookups/admin_data_helper.h"
#include "ui/framework/windows/window.h"

// The windows that sell. They have no templates yet, so they do not open; each gets its own file when it does.

enum class BankPage { Coins, Bucks, Food };
struct BankV2WindowParams : IWindowParams {
    BankV2WindowParams() = default;
    /// The page of that currency.
    explicit BankV2WindowParams(int sid)
        : Page(AdminDataHelper::isBuck(sid)   ? BankPage::Bucks
               : AdminDataHelper::IsFood(sid) ? BankPage::Food
                                              : BankPage::Coins) {}
    BankPage Page = BankPage::Coins;
};
// TODO: bank: the window and its template.
class BankV2Window : public Window<BankV2WindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
};

struct PopUpOfferWindowParams : IWindowParams {
    explicit PopUpOfferWindowParams(int offerId) : OfferId(offerId) {}
    int OfferId;
};
// TODO: offer pop-ups: the window and its template.
class PopUpOfferWindow : public Window<PopUpOfferWindowParams> {};

// TODO: rewarded videos: the window that offers food for one, and its template.
class FoodAdsVideoWindow : public Window<> {};
