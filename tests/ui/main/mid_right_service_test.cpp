/*
 * Feeds five offers straight into the icon queue and checks which of them get an icon and in what
 * order.
 */
#include "ui/main/column/mid_right_service.h"

#include <gtest/gtest.h>

#include <list>

#include "monetisation/offers/offer_states.h"

TEST(RightColumn, OffersForTheFirstPaymentComeFirstAndTheLastOfThemLeads) {
    using enum OffersDataItem::Type;
    // Lists keep earlier elements in place as more are added, so references to them stay valid.
    std::list<OffersDataItem> items;
    std::list<OfferSaveData> records;
    const auto offer = [&](int id, OffersDataItem::Type type) {
        OffersDataItem& item = items.emplace_back();
        item.Id = id;
        item.OfferType = type;
        item.FirstPayment.FirstPaymentItem.resize(1);
        return OfferState(item, records.emplace_back());
    };
    OfferState pack = offer(1, MaterialsPack), popUp = offer(2, PopUp), first = offer(3, FirstPayment),
               second = offer(4, FirstPayment), soldOut = offer(5, FirstPayment);
    soldOut.SaveData.SetSoldOut(0);

    std::vector<int> ids;
    for (const auto& icon : MidRightService::GetIconsQueue({.Offers = {&pack, &popUp, &first, &second, &soldOut}}))
        ids.push_back(icon.Id);
    // 4 leads although it was made after 3. The materials pack 1 and the sold out 5 get no icon.
    EXPECT_EQ(ids, (std::vector{4, 3, 2}));
}
