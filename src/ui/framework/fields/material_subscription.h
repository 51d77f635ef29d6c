#pragma once
#include <functional>

#include "engine/core/event.h"

/// Lets a widget hear of each change in the stock once, however often the widget is filled.
class MaterialSubscription {
public:
    /// `onChange` gets the sid of each material that has changed, until `End` or the owner's end.
    void Begin(const Watched& owner, std::function<void(int)> onChange);
    void End();
    bool IsOn() const { return _subscription != 0; }

private:
    Subscription _subscription = 0;
};
