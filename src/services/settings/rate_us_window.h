#pragma once
#include <functional>

#include "ui/framework/windows/window.h"

struct RateUsWindowParams : IWindowParams {
    RateUsWindowParams(bool isWindowWasShown, std::function<void()> userClickedAction)
        : IsWindowWasShown(isWindowWasShown), UserClickedAction(std::move(userClickedAction)) {}
    bool IsWindowWasShown;                    // earlier: then the player may ask never to see it again
    std::function<void()> UserClickedAction;  // called when the player asks for that
};
/// Asks for a rating. It has no template yet, so it does not open.
// TODO: rating: the window and its template; closing it sets `RateUsService::IsShowRateUse`.
class RateUsWindow : public Window<RateUsWindowParams> {};
