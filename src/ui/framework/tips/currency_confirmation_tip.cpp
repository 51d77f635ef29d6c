#include "ui/framework/tips/currency_confirmation_tip.h"

#include "engine/ui/label.h"
#include "foundation/lookups/pointer_helper.h"

void CurrencyConfirmationTip::Describe(Fields<CurrencyConfirmationTip>& f) {
    f("text", &CurrencyConfirmationTip::_text);
}

void CurrencyConfirmationTip::Initialize(RectTransform& anchor, std::function<void()> callback) {
    constexpr float GrowTime = 0.2f, HoldTime = 2, ShrinkTime = 0.1f;
    CleanUp();
    _text->SetText(PointerHelper::LoadLocale("flash:1565882526"));
    ShowAt(anchor);
    _callback = std::move(callback);
    _sequence = Sequence()
                    .Append(ScaleTo(this, 1, GrowTime).Ease(Ease::OutBack))
                    .Wait(HoldTime)
                    .Append(ScaleTo(this, 0, ShrinkTime))
                    .OnComplete([this] { CleanUp(); });
}

void CurrencyConfirmationTip::CleanUp() {
    _sequence.Kill();
    GetObject().SetScale(0);
    FloatingTip::CleanUp();
    if (const auto callback = std::exchange(_callback, {})) callback();
}

void CurrencyConfirmationTip::SetPosition(const Rect& target) {
    constexpr float Gap = 4;
    Area().SetAnchoredPosition(target.Center() + Vec2(0, target.Size().y + Gap));
}
