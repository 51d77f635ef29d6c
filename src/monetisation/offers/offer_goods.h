#pragma once
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "monetisation/store/app_store.h"

class OfferSaveData;
struct OffersDataItem;

/// What an offer's design row promises for its products. It needs no running offer, so a payment that is reported
/// after the offer's end is paid out all the same.
namespace OfferGoods {

/// One for each item of the offer, in their order.
std::vector<std::string> ProductsOf(const OffersDataItem& offer);
/// Which of its items that product buys; no value when the offer does not sell it.
std::optional<std::size_t> ItemOf(const OffersDataItem& offer, std::string_view iapProductId);

/// Materials and buildings of all its items.
std::set<int> SidsOf(const OffersDataItem& offer);

/// How many of that building the player has bought in the offer.
int CountBought(const OffersDataItem& offer, const OfferSaveData& record, int sid);

using List = std::vector<OrderedGoods>;
/// What one item gives. Those of a piggy bank are in no design row.
List Of(const OffersDataItem& offer, std::size_t item);

/// No town has a stock of its own for them.
bool AreForAllTowns(const OffersDataItem& offer);
bool AreForAllTowns(const List& goods);

/// Puts an item's goods into the stock, or those that were promised when the design has changed since.
void Add(const OffersDataItem& offer, std::size_t item, const List& promised);
/// For an offer that there is no longer.
void Add(int offerId, const List& promised);
/// What a piggy bank holds.
void AddBucks(const OffersDataItem& offer, int count);

}  // namespace OfferGoods
