#pragma once

/// By these the shop goes on: its limits, prices and levels.
namespace ShopCount {

/// What the player has of that kind, on the map and in the stock. What he has paid for with real money comes on top,
/// whenever that was.
int Of(int sid, bool isNeedIgnoreFoundations);
/// Whoever has just bought one gets another on the same terms.
bool SellsNextAlike(int sid);

}  // namespace ShopCount
