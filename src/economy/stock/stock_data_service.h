#pragma once
#include "engine/core/ordered_map.h"

class StockSaveContainer;

/// Tells how much of each material the player has.
class StockDataService {
public:
    explicit StockDataService(StockSaveContainer& stock) : _stock(stock) {}

    int Count(int sid) const;
    /// How much of each limited material the stock can hold.
    int Volume() const;
    OrderedMap<int, int> All() const;
    /// The player's bucks, and the coins of all worlds.
    OrderedMap<int, int> Currency() const;
    /// Workers without a job, temporary ones included.
    int WorkersAvailableCount() const;

    /// The number of cells in the stock for buildings that the player has put away.
    int CountAvailableCells() const;
    void SetCountAvailableCells(int cells);

    /// Whether the player wants a material at the top of the stock's window.
    bool IsFavorite(int sid) const;
    void SetFavoriteState(int sid, bool value);

private:
    StockSaveContainer& _stock;
};
