#pragma once
#include <functional>

#include "engine/core/ref.h"

class SwapHouseCraftingActivity;
class UnitBase;

/// Makes the exchanges of one barter market, and sells its next offer. Once that is gone, it does nothing.
class SwapWindowService : public Watched {
public:
    /// `processSwap` shows an exchange that is about to be made.
    SwapWindowService(UnitBase& house, std::function<void()> processSwap, std::function<void()> closeWindow);

    /// Not while it is being upgraded, nor before the player has seen the new level.
    static bool HasOffer(const UnitBase& house);
    /// Null without an offer.
    SwapHouseCraftingActivity* Activity() const;
    /// Until the next offer.
    int SecondsLeft() const;

    /// Makes the exchange, after the player has bought what he lacks for it.
    void OnStart();
    /// Nothing happens when it cannot be paid.
    void OnForcedRefresh();

private:
    void ProcessSwap();

    Ref<UnitBase> _house;
    std::function<void()> _processSwap, _closeWindow;
};
