#pragma once

/// Where the unit that is being placed comes from: the map, the shop (not paid yet), the stock, or a selection, which
/// nothing uses yet.
enum class UnitCreationType { Default, FromShop, FromStock, FromSelect };
