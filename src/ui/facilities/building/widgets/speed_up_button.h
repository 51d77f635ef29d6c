#pragma once
#include <functional>
#include <string>

#include "engine/core/event.h"
#include "engine/scene/component.h"

class Label;

/// The button with which the player pays bucks to end a wait ("parts/building/speed_up_button"). The button shows the
/// price as it falls, leads to the bank when the bucks are short, and asks for a second tap unless it is free. The
/// button's owner takes the payment:
///
///     _speedUp->Initialize([this] { return SecondsLeft(); }, [this] { PayAndFinish(); });
class SpeedUpButton : public Component {
public:
    /// Sets up the button. `text` stands before the price; without `text` the button says "Finish for". `secondsLeft`
    /// and `onConfirmed` are kept until `CleanUp`.
    void Initialize(std::function<int()> secondsLeft, std::function<void()> onConfirmed, std::string text = {});
    void CleanUp();

    static void Describe(Fields<SpeedUpButton>& f);

private:
    void ShowPrice();
    void CheckAvailability();
    void Confirm();

    Ref<Label> _label;
    std::function<int()> _secondsLeft;
    std::function<void()> _onConfirmed;
    std::string _text;
    Subscription _tick = 0;
};
