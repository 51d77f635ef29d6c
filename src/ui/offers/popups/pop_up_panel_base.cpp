/*
 * Runs the common life of a carousel page: it writes the texts and the price, lets the derived
 * page fill in the rest, grows the page to full size and hands a countdown and a cross to the
 * dashboard. `Reinitilize` repeats that whole path with the id kept in `PopUpId`, so the id must
 * be set before it. Growing, shrinking and moving share one sequence, which is killed before the
 * next motion is built. The cross leaves through `Hide`, while an expired countdown and a finished
 * purchase go to `CloseWindow` directly.
 */
#include "ui/offers/popups/pop_up_panel_base.h"

#include "engine/ui/label.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/offers/popups/pop_up_offer_window.h"
#include "ui/offers/sale_informer.h"

namespace {
constexpr float SmallPageScale = 0.7f;
}  // namespace

// The id is stored before `Fill`, so the derived page can already read it. A page without an
// `OfferState` must have no price label in its template, since `Offer()` reads through the state.
void PopUpPanelBase::Initialize(int offerId) {
    PopUpId = offerId;
    Write(_header, WithId(PointerHelper::LoadLocale("flash:1503924343001"), offerId));
    if (_price) _price->SetText(WithId(Checkout::PriceOn(*_price, Offer().PlatformPriceKey, offerId), offerId));
    Fill();
}

void PopUpPanelBase::Reinitilize() {
    Initialize(PopUpId);
    Show();
    if (OfferState) OfferState->SetViewed();
    InitializeDashboard();
}

// The sequence is killed first, so no animation goes on working on a page that is being taken
// down.
void PopUpPanelBase::CleanUp() {
    _sequence.Kill();
    _checkout.Forget();
    if (_saleInformer) _saleInformer->CleanUp();
    if (!_referenceKey.empty()) AddressableManager::Release(_referenceKey);
}

void PopUpPanelBase::PurchaseButtonAction() {
    _checkout.Buy({.ProductKey = Offer().PlatformPriceKey,
                   .OfferId = PopUpId,
                   .Button = _button,
                   .Goods = [this] { return Goods(); },
                   .OnLanded = [this] { PurchaseComplete(); }});
}

// A page without a state counts as ended, so pages that sell no timed offer need their own
// override.
bool PopUpPanelBase::HasEnded() const {
    return !OfferState || OfferState->State() == IntervalState::Done;
}

// ---- the dashboard

void PopUpPanelBase::InitializeDashboard() {
    // The dashboard keeps the callbacks below, so they hold a `Ref` and test it at each call
    // instead of relying on a bare `this`.
    const Ref<PopUpPanelBase> self = this;
    MainDashboardPanel::Params params;
    auto& left = params.TopLeftParams.emplace();
    left.IsExperienceEnable = left.IsHappyEnable = left.IsTechnoEnable = left.IsInteractable = false;
    // A duration of 0 means that there is nothing to count down.
    left.IsTimerActive = NeedDashboardTimer() && OfferState && OfferState->OriginData.Duration != 0;
    if (left.IsTimerActive) left.TimerFunction = [self] { return self ? self->OnTimerUpdate() : ""; };

    auto& right = params.TopRightParams.emplace();
    right.IsNeedAutoRefresh = right.IsIndicatorsButtonActive = false;
    right.IsCoinActive = right.IsBucksActive = right.IsFoodActive = PrefabType != PopUpPrefabType::PiggyBank;
    right.IsCrossButtonActive = true;
    right.CrossButtonCallback = [self] {
        if (self) self->Hide();
    };
    UISystem::MainDashboardPanel()->Initialize(*GetObject().GetAbove<IWindow>(), std::move(params));
}

std::string PopUpPanelBase::OnTimerUpdate() const {
    const std::int64_t seconds = OfferState ? OfferState->SecondsLeft() : 0;
    // At 0 seconds the window closes, yet a text is still returned, because the dashboard expects
    // one from each call. A missing state counts as 0 seconds.
    if (seconds < 1) CloseWindow();
    return PointerHelper::LoadLocale("flash:1496045454917") + " " + CountedWords::TimeLeft(seconds);
}

// ---- coming and going

void PopUpPanelBase::Show() {
    if (_button) _button->SetInteractable(true);
    // Lifts the shield that `Hide` puts up.
    GetObject().GetAbove<IWindow>()->SetShielded(false);
    _sequence.Kill();
    _scalableRoot->SetScale(SmallPageScale);
    _sequence.Append(ScaleTo(_scalableRoot, 1, _showScaleTime));
}

void PopUpPanelBase::Hide(bool delay) {
    GetObject().GetAbove<IWindow>()->SetShielded(true);  // a page that shrinks sells nothing any more
    _sequence.Kill();
    // With the default times the backdrop fades within 0.05 s and the page shrinks from 0.05 to
    // 0.1 s; with `delay` it shrinks from 2 to 2.05 s. The window closes only after that.
    _sequence.Insert(0, FadeTo(GetObject().GetAbove<PopUpOfferWindow>()->Blur(), 0, _hideScaleTime))
        .Insert(delay ? _delayBeforeHide : _hideScaleTime, ScaleTo(_scalableRoot, SmallPageScale, _hideScaleTime))
        .OnComplete(CloserOfWindow(*this));
}

void PopUpPanelBase::SetDefaultScaleAndKillSequence() {
    _sequence.Kill();
    _scalableRoot->SetScale(1);
}

Sequence PopUpPanelBase::DoMoveScalableRoot(const Object& endPos) {
    SetDefaultScaleAndKillSequence();
    // Moves the page itself, not just its scalable root.
    return _sequence.Append(MoveWorldTo(*this, endPos.WorldPosition(), 0.4f));
}

void PopUpPanelBase::CloseWindow() const {
    GetObject().GetAbove<IWindow>()->CleanUp();
}

// ---- for the pages

std::string PopUpPanelBase::WithId(const std::string& text, int offerId) {
    return DebugOptions::Current().ShowSidsInTitles ? fmt::format("{} / Id - {}", text, offerId) : text;
}

void PopUpPanelBase::Write(const Ref<Label>& label, std::string_view text) {
    if (label) label->SetText(text);
}

Routine PopUpPanelBase::LoadInto(Ref<Image> image, std::string sprite) const {
    // The image is tested again after the wait, since it may have been destroyed meanwhile. The
    // arguments are taken by value so that they outlive the suspension.
    if (!image) co_return;
    const Sprite* loaded = co_await AddressableManager::LoadSprite(sprite, _referenceKey);
    if (image) image->SetSprite(loaded);
}

void PopUpPanelBase::Describe(Fields<PopUpPanelBase>& f) {
    using P = PopUpPanelBase;
    f("scalableRoot", &P::_scalableRoot);
    f("button", &P::_button);
    f("header", &P::_header);
    f("price", &P::_price);
    f("saleInformer", &P::_saleInformer);
    f("referenceKey", &P::_referenceKey);
    f("art", &P::_art);
    f("showScaleTime", &P::_showScaleTime);
    f("hideScaleTime", &P::_hideScaleTime);
    f("delayBeforeHide", &P::_delayBeforeHide);
    f.Method("PurchaseButtonAction", &P::PurchaseButtonAction);
}
