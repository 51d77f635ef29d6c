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
    /// Notes that the player has looked at all new avatars, frames and banners but those for which `isStillNew` holds.
    void SetAsViewed(const Predicate& isStillNew);
    /// Marks as new an avatar, frame or banner that has come into the stock. Other materials are ignored.
    void Add(int sid);

private:
    StockSaveContainer& _stock;
};
