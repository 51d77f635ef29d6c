/*
 * Shows the offer of one barter market and hands the player's taps to a service that lives from
 * Initialize to CleanUp. For an exchange the service calls back ProcessSwap, which lets the goods
 * fly. Until they land, _animationInProgress blocks the buttons and holds back Refresh; then the
 * next offer turns into view. Outside an exchange, the activity itself asks for a Refresh when its
 * offer changes, and the timer's tick updates the time left.
 */
#include "ui/facilities/houses/swap_window_panel.h"

#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "server/time/timer.h"
#include "ui/facilities/building/widgets/speed_up_button.h"
#include "ui/facilities/houses/swap_window_item.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/windows/purpose.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window_manager.h"
#include "units/activities/swap_house_crafting_activity.h"
#include "units/unit_base.h"

void SwapWindowPanel::Initialize(UnitBase& house, std::function<void()> closeWindow) {
    // The panel may still serve an earlier house; this drops that service and its callbacks before
    // new ones are made.
    CleanUp();
    _service.emplace(
        house, [this] { ProcessSwap(); }, std::move(closeWindow));
    SwapHouseCraftingActivity& activity = *_service->Activity();
    // The activity belongs to the house and can outlast the panel, so the callback checks a Ref
    // before it uses the panel.
    activity.OnRefresh = [self = Ref<SwapWindowPanel>(this)] {
        if (self) self->Refresh();
    };
    Timer::OnTick().Subscribe(this, [this] { OnTimerTick(); });
    // With a single swap in the list there is no other offer to buy, so the button is hidden.
    _buttonRefresh->GetObject().SetActive(activity.SwapList().size() > 1);
    _upgradeButtonBack->SetActive(house.UnitAdminData->IsCanUpgrade());
    InitText(house);
    ShowOffer(true);
    ShowsWorld(*this, {Shown::Stock}, [this] { _itemA->Refresh(); });
}

void SwapWindowPanel::CleanUp() {
    if (!_service) return;
    Timer::OnTick().Unsubscribe(this);
    // Activity() is null once the house has no offer, for example after its upgrade has begun.
    if (SwapHouseCraftingActivity* activity = _service->Activity()) activity->OnRefresh = {};
    _buttonRefresh->CleanUp();
    _service.reset();
    // If goods are still flying, their callback finds the service gone and returns early, so the
    // flag has to be cleared here.
    SetAnimationInProgress(false);
}

void SwapWindowPanel::InitText(const UnitBase& house) {
    using PointerHelper::LoadLocale;
    _headerText->SetText(PointerHelper::LoadTitle(house.UnitData.SId()));
    _bottomLabelText->SetText(LoadLocale("flash:1602594849"));
    _stopwatchLabelText->SetText(LoadLocale("flash:1602591894"));
    _buttonSwapText->SetText(LoadLocale("flash:1500972554560"));
    _upgradeButtonText->SetText(LoadLocale("flash:1495555231739"));
}

void SwapWindowPanel::OnTimerTick() {
    if (_service) _stopwatchCounterText->SetText(CountedWords::TimeLeft(_service->SecondsLeft()));
}

void SwapWindowPanel::ShowOffer(bool instantly) {
    // There must be an offer here: Initialize relies on its caller for that, and Refresh checks
    // it.
    const SwapItem& offer = *_service->Activity()->CurrentSwap();
    const auto &given = offer.ResourceGive, &got = offer.ResourceGot;
    Purpose::Say(GetObject(), given.Key, given.Value, got.Key, got.Value);
    _itemA->SetUp(offer.ResourceGive, instantly);
    _itemB->SetUp(offer.ResourceGot, instantly);
    // Sets up anew the button that buys another offer. It needs two taps, and a first tap at the old offer's price must
    // not count for the new offer.
    _buttonRefresh->Initialize([this] { return _service->SecondsLeft(); }, [this] { OnForcedRefresh(); },
                               PointerHelper::LoadLocale("flash:1602594744"));
    OnTimerTick();
}

void SwapWindowPanel::Refresh() {
    // A refresh that comes while goods are flying is dropped, not stored; the callback in
    // ProcessSwap calls Refresh again when they have landed.
    if (_animationInProgress || !_service || !_service->Activity()) return;
    ShowOffer(false);
    // An open purchase window was filled with the needs of the old offer, so it closes together
    // with that offer.
    if (WindowManager::IsWindowOpen<PurchasingWindow>()) WindowManager::Get<PurchasingWindow>()->CleanUp();
}

// ---- the buttons

bool SwapWindowPanel::IsChanging() const {
    // One side is enough to ask, since ShowOffer turns both sides at the same moment and for the
    // same time.
    return _animationInProgress || _itemA->IsChanging();
}

void SwapWindowPanel::OnStartButton() {
    if (_service && !IsChanging()) _service->OnStart();
}

void SwapWindowPanel::OnForcedRefresh() {
    if (!IsChanging()) _service->OnForcedRefresh();
}

void SwapWindowPanel::ProcessSwap() {
    SetAnimationInProgress(true);
    // The callback watches this service and not just the panel, because the panel can be closed,
    // and even opened for another house, before the goods land.
    UiRewardV2FxSystem::Play(_itemB->Sid(), _itemB->ItemIcon(), false,
                             [service = Ref<SwapWindowService>(&*_service), this] {
                                 if (!service) return;  // the window has closed meanwhile
                                 // The flag must be cleared first, or Refresh would return without
                                 // showing the new offer.
                                 SetAnimationInProgress(false);
                                 Refresh();
                             });
}

void SwapWindowPanel::SetAnimationInProgress(bool value) {
    _animationInProgress = value;
    _buttonRefresh->Get<DoubleClickEventHandler>()->SetEnabled(!value);
}

void SwapWindowPanel::Describe(Fields<SwapWindowPanel>& f) {
    using P = SwapWindowPanel;
    f("itemA", &P::_itemA);
    f("itemB", &P::_itemB);
    f("header", &P::_headerText);
    f("motto", &P::_bottomLabelText);
    f("stopwatchTitle", &P::_stopwatchLabelText);
    f("stopwatch", &P::_stopwatchCounterText);
    f("swapText", &P::_buttonSwapText);
    f("refresh", &P::_buttonRefresh);
    f("upgradeButton", &P::_upgradeButtonBack);
    f("upgradeText", &P::_upgradeButtonText);
    f("art", &P::_art);
    f.Method("OnStartButton", &P::OnStartButton);
}
