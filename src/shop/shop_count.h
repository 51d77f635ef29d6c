#pragma once

/// How many units of a kind the player has, by which the shop sets its limits, prices and levels.
namespace ShopCount {

/// The player's units of a kind, on the map and in the stock, without those ever paid for with real money.
int Of(int sid, bool isNeedIgnoreFoundations);
/// True when a player who has just bought a unit of this kind can buy another at the same price.
bool SellsNextAlike(int sid);

}  // namespace ShopCount
