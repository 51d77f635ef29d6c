#pragma once
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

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

/// No town has a stock of its own for them.
bool AreForAllTowns(const OffersDataItem& offer);

/// Puts an item's goods into the stock. Those of a piggy bank are in no design row: see `AddBucks`.
void Add(const OffersDataItem& offer, std::size_t item);
void AddBucks(const OffersDataItem& offer, int count);

}  // namespace OfferGoods
