/*
 * Shows the state of one booker's house: its rewards, the payments left and a running clock to the
 * next one. Initialize draws everything once; after that, building changes renew only the texts,
 * and timer ticks renew only the clock and its bar. `_house` and `_period` carry the state between
 * these calls, and OnCleanUp ends the ticking.
 */
#include "ui/facilities/houses/booker_interaction_window.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/units/facility_kinds.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "ui/facilities/houses/building_promise.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/main_dashboard_panel.h"
#include "world/world_manager.h"

void BookerInteractionWindow::Initialize(Params* params) {
    _house = params ? params->UnitBase : nullptr;
    // The window closes both without a house and when the unit's data is not that of a booker's
    // house, so the steps below can rely on `model`.
    const auto* model = _house ? _house->UnitAdminData->AdminDataByCast<BookerHouseAdminItem>() : nullptr;
    if (!model) return CleanUp();
    _period = model->Time;
    ShowPictures(_house->UnitData.SId());
    ShowTexts(*model, _house->UnitData.Capacity());
    ShowsWorld(*this, {Shown::Buildings}, [this, model] {
        if (_house) ShowTexts(*model, _house->UnitData.Capacity());
    });
    // Draws the clock at once, so that it does not show old values until the first tick.
    OnTimerTick();
    Timer::OnTick().Unsubscribe(this);  // the window may have been hidden instead of closed
    Timer::OnTick().Subscribe(this, [this] { OnTimerTick(); });
}

void BookerInteractionWindow::Show() {
    // Leaves only the closing cross in the dashboard's top right corner, and ties it to this
    // window's CleanUp.
    UISystem::MainDashboardPanel()->Initialize(*this,
                                               {.TopRightParams = {{.IsIndicatorsButtonActive = false,
                                                                    .IsCoinActive = false,
                                                                    .IsFoodActive = false,
                                                                    .IsCrossButtonActive = true,
                                                                    .CrossButtonCallback = [this] { CleanUp(); }}}});
}

void BookerInteractionWindow::OnCleanUp() {
    Timer::OnTick().Unsubscribe(this);
}

void BookerInteractionWindow::ShowPictures(int sid) {
    _bigBS->SetSprite(IconHelper::LoadSprite(sid));
    // Reuses the sprite just loaded, so both pictures of the house match.
    _smallBS->SetSprite(_bigBS->Sprite());
    _smallBucks->SetSprite(IconHelper::LoadIcon(StockManager::Bucks));
    _happy->SetSprite(IconHelper::LoadIcon(WorldManager::WorldData().Constant.Happiness));
}

void BookerInteractionWindow::ShowTexts(const BookerHouseAdminItem& model, int paymentsMade) {
    using PointerHelper::LoadLocale;
    const BookerPromise promise(model);
    // Only the first reward is shown, and an empty list counts as 0 bucks.
    const int bucks = model.Reward.empty() ? 0 : model.Reward.front().Value;

    _header->SetText(LoadLocale(model.Title));
    _countBucks->SetText(fmt::format("x{}", bucks));
    _countBucksSmall->SetText(_countBucks->Text());
    _countHappy->SetText(fmt::format("x{}", model.HappinessAmount));
    _labelB->SetText(promise.Payments);
    _labelC->SetText(promise.Afterwards);
    _daysLeftLable->SetText(LoadLocale("flash:1496045454917"));
    // The house's Capacity arrives here as the number of payments made: with 3 rewards in all and
    // 1 paid, the label counts 2 days.
    _daysLeft->SetText(CountedWords::Days(model.NumberOfReward - paymentsMade));
    _timeLeftLable->SetText(LoadLocale("flash:1493974923932"));
}

/// Shows the time until the next payment; 0 while a payment waits to be collected, since that has no deadline.
void BookerInteractionWindow::OnTimerTick() {
    if (!_house) return;
    // Clamped at 0, because the time of a payment that waits to be collected may already have
    // passed.
    const std::int64_t left =
        std::max<std::int64_t>(0, UnixTime::GetRemainingTimeProcess(_house->UnitData.CraftingTime()));
    _timeLeft->SetText(CountedWords::TimeLeft(left));
    // With 900 of 3600 seconds left the bar stands at 0.75. A period of 0 gives a full bar instead
    // of a division by zero.
    _timeLeftFill->SetValue(_period > 0 ? 1 - float(left) / float(_period) : 1);
}

void BookerInteractionWindow::Describe(Fields<BookerInteractionWindow>& f) {
    using W = BookerInteractionWindow;
    f.Base<IWindow>();
    f("header", &W::_header);
    f("bigHouse", &W::_bigBS);
    f("smallHouse", &W::_smallBS);
    f("smallBucks", &W::_smallBucks);
    f("happy", &W::_happy);
    f("paymentsText", &W::_labelB);
    f("afterwardsText", &W::_labelC);
    f("countBucks", &W::_countBucks);
    f("countBucksSmall", &W::_countBucksSmall);
    f("countHappy", &W::_countHappy);
    f("daysLeftTitle", &W::_daysLeftLable);
    f("daysLeft", &W::_daysLeft);
    f("timeLeftTitle", &W::_timeLeftLable);
    f("timeLeft", &W::_timeLeft);
    f("timeLeftFill", &W::_timeLeftFill);
    f("art", &W::_art);
}
