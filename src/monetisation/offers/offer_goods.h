#pragma once
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "monetisation/store/app_store.h"

class OfferSaveData;
struct OffersDataItem;

/// Tells what an offer's design data promises for its products, and pays that out, even after the offer's end, when a
/// payment may still be reported.
namespace OfferGoods {

/// The app store's products for an offer, one for each item, in their order.
std::vector<std::string> ProductsOf(const OffersDataItem& offer);
/// The offer's item that this product buys; no value when the offer does not sell it.
std::optional<std::size_t> ItemOf(const OffersDataItem& offer, std::string_view iapProductId);

std::set<int> SidsOf(const OffersDataItem& offer);

/// How many buildings of one kind the player has bought in the offer.
int CountBought(const OffersDataItem& offer, const OfferSaveData& record, int sid);

using List = std::vector<OrderedGoods>;
/// The goods that one item of an offer gives. Those of a piggy bank are not in the design data.
List Of(const OffersDataItem& offer, std::size_t item);

bool AreForAllTowns(const OffersDataItem& offer);
bool AreForAllTowns(const List& goods);

/// Puts the goods of an offer's item into the stock: those promised at the order, even if the design data has changed
/// since.
void Add(const OffersDataItem& offer, std::size_t item, const List& promised);
/// Puts the promised goods of an offer that no longer exists into the stock.
void Add(int offerId, const List& promised);
void AddBucks(const OffersDataItem& offer, int count);

}  // namespace OfferGoods
