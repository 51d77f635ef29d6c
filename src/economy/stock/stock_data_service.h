#pragma once
#include "engine/core/ordered_map.h"

class StockSaveContainer;

/// Tells what the player has.
class StockDataService {
public:
    explicit StockDataService(StockSaveContainer& stock) : _stock(stock) {}

    int Count(int sid) const;
    /// Room for each limited material.
    int Volume() const;
    OrderedMap<int, int> All() const;
    /// Bucks, and the coins of all worlds.
    OrderedMap<int, int> Currency() const;
    /// Workers without a job, temporary ones included.
    int WorkersAvailableCount() const;

    /// Places for buildings.
    int CountAvailableCells() const;
    void SetCountAvailableCells(int cells);

    /// Materials that the player wants at the top.
    bool IsFavorite(int sid) const;
    void SetFavoriteState(int sid, bool value);

private:
    StockSaveContainer& _stock;
};
