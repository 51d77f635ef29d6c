#include "ui/facilities/building/widgets/speed_up_button.h"

#include <utility>

#include "economy/formulas/formula_keeper.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "server/time/timer.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/windows/window_manager_helper.h"

void SpeedUpButton::Describe(Fields<SpeedUpButton>& f) {
    f("label", &SpeedUpButton::_label);
    f.Method("CheckAvailability", &SpeedUpButton::CheckAvailability);
    f.Method("Confirm", &SpeedUpButton::Confirm);
}

void SpeedUpButton::Initialize(std::function<int()> secondsLeft, std::function<void()> onConfirmed, std::string text) {
    CleanUp();
    _secondsLeft = std::move(secondsLeft);
    _onConfirmed = std::move(onConfirmed);
    _text = text.empty() ? PointerHelper::LoadLocale("flash:1499358606646") : std::move(text);
    _tick = Timer::OnTick().Subscribe(this, [this] {
        // Leaves the last price on the button when nothing is left to speed up, since the window may still be fading
        // out.
        if (_secondsLeft && _secondsLeft() > 0) ShowPrice();
    });
    ShowPrice();
}

void SpeedUpButton::CleanUp() {
    if (_tick) Timer::OnTick().Unsubscribe(std::exchange(_tick, 0));
    _secondsLeft = {};
    _onConfirmed = {};
    if (auto* taps = Get<DoubleClickEventHandler>(); taps->isClicked) taps->CleanUp();
}

void SpeedUpButton::ShowPrice() {
    const int price = FormulaKeeper::GetPriceForSpeedUp(_secondsLeft());
    Get<DoubleClickEventHandler>()->SetPrice(price);
    _label->SetText(price ? fmt::format("{} {} <sprite=bucks>", _text, price)
                          : PointerHelper::LoadLocale("flash:1508404470646"));
}

void SpeedUpButton::CheckAvailability() {
    if (!_secondsLeft) return;
    auto& taps = *Get<DoubleClickEventHandler>();
    const int price = FormulaKeeper::GetPriceForSpeedUp(_secondsLeft());
    if (price == 0) taps.isClicked = true;
    if (WindowManagerHelper::CheckBucks(price)) taps.OnPointerClickEvent();
}

void SpeedUpButton::Confirm() {
    // Calls a copy of the function, since the button's owner usually cleans the button up during the call.
    if (const auto confirmed = _onConfirmed) confirmed();
}
