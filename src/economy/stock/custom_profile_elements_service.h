#pragma once
#include <functional>

class StockSaveContainer;

/// Remembers which avatars, frames and banners are new to the player.
class CustomProfileElementsService {
public:
    using Predicate = std::function<bool(int sid)>;

    explicit CustomProfileElementsService(StockSaveContainer& stock) : _stock(stock) {}

    int Count(const Predicate& isMeant) const;
    int CountAll() const;
    bool IsNew(int sid) const;
    /// The player has looked at all but those for which the predicate holds.
    void SetAsViewed(const Predicate& isStillNew);
    /// It has come into the stock. Other materials are ignored.
    void Add(int sid);

private:
    StockSaveContainer& _stock;
};
