#pragma once
#include <functional>

#include "engine/core/ref.h"

class SwapHouseCraftingActivity;
class UnitBase;

/// Makes the exchanges of one barter market, and sells its next offer. Does nothing once the market is gone.
class SwapWindowService : public Watched {
public:
    /// `processSwap` is called when an exchange is about to be made, and shows it to the player.
    SwapWindowService(UnitBase& house, std::function<void()> processSwap, std::function<void()> closeWindow);

    /// True when the barter market has an offer: not while it is being upgraded, nor before the player has seen its new
    /// level.
    static bool HasOffer(const UnitBase& house);
    /// The barter market's activity; null when there is no offer.
    SwapHouseCraftingActivity* Activity() const;
    /// Seconds until the barter market's next offer.
    int SecondsLeft() const;

    /// Makes the barter market's exchange, after the player has bought what they lack for it.
    void OnStart();
    /// Takes the price for another offer, and shows that offer, if the player can pay.
    void OnForcedRefresh();

private:
    void ProcessSwap();

    Ref<UnitBase> _house;
    std::function<void()> _processSwap, _closeWindow;
};
