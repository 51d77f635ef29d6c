#include "ui/main/column/mid_right_service.h"

#include <gtest/gtest.h>

#include "monetisation/offers/offer_services.h"

TEST(RightColumn, OffersForTheFirstPaymentComeFirstAndTheLastOfThemLeads) {
    using enum OffersDataItem::Type;
    const auto offer = [](int id, OffersDataItem::Type type) {
        OfferState state;
        state.OriginData.Id = id;
        state.OriginData.OfferType = type;
        return state;
    };
    const OfferState pack = offer(1, MaterialsPack), popUp = offer(2, PopUp), first = offer(3, FirstPayment),
                     second = offer(4, FirstPayment);
    OfferState soldOut = offer(5, FirstPayment);
    soldOut.IsSoldOutAll = true;

    std::vector<int> ids;
    for (const auto& icon : MidRightService::GetIconsQueue({.Offers = {&pack, &popUp, &first, &second, &soldOut}}))
        ids.push_back(icon.Id);
    EXPECT_EQ(ids, (std::vector{4, 3, 2}));
}
