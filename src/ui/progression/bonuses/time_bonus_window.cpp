/*
 * Keeps the row of timed gifts in step with `DailyRewardManager`. `ShowGifts` fills the cells and
 * remembers the day and the number taken; each tick, `BonusTimerUpdate` compares these with the
 * manager and either refills the cells or just moves the countdown. Taking a gift goes through the
 * same update, so the cells are filled in one place.
 */
#include "ui/progression/bonuses/time_bonus_window.h"

#include "content/addressables/addressable_manager.h"
#include "economy/audio/audio_manager.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "gamedata/offers/reward_models.h"
#include "progression/daily_reward_manager.h"
#include "server/time/timer.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/elements/next_day_label.h"
#include "ui/progression/bonuses/time_bonus_cell.h"

namespace {

// A negative count means that there is no gift to wait for now; the words then depend on whether
// time bonuses go on the next day.
const char* HelloKey(int secondsLeft) {
    if (secondsLeft > 0) return "flash:1555402341";
    if (secondsLeft == 0) return "flash:1579511643";
    return DailyRewardManager::NextDayTimeBonusActive() ? "flash:1588321178" : "flash:1588321223";
}

}  // namespace

Routine TimeBonusWindow::LoadDependency(Ref<Params>) {
    const std::string personage = PersonageSeasonService::GetPersonageByTheme("Ziziz_Full");
    _personage->SetSprite(co_await AddressableManager::LoadSprite(personage, AssetKey()));
    co_await WindowPicture::LoadAll(&_art, AssetKey());
}

void TimeBonusWindow::Initialize(Params*) {
    _getText->SetText(PointerHelper::LoadLocale("flash:1491399820574"));
    ShowGifts();
    // Keeps a repeated `Initialize` from leaving two subscriptions.
    Timer::OnTick().Unsubscribe(this);
    Timer::OnTick().Subscribe(this, [this] { BonusTimerUpdate(); });
}

void TimeBonusWindow::OnCleanUp() {
    Timer::OnTick().Unsubscribe(this);
    // Jumps to the end, so that the mark is not left half drawn.
    _taking.Complete();
}

void TimeBonusWindow::ShowGifts() {
    using enum TimeBonusCell::Stage;
    // A running animation would otherwise go on writing to cells that are filled anew below.
    _taking.Complete();
    // Both must be set before `BonusTimerUpdate` is called below: it calls back here while they
    // differ from the manager's values.
    _shownDay = DailyRewardManager::TimeBonusDay();
    _shownTaken = DailyRewardManager::TimeBonusReward();
    const std::span<const TimeBonusItem> gifts = DailyRewardManager::TimeBonusGifts();
    for (std::size_t i = 0; i < _rewards.size(); ++i) {
        _rewards[i]->GetObject().SetActive(i < gifts.size());
        if (i >= gifts.size()) continue;
        _rewards[i]->Initialize(gifts[i]);
        // With 2 gifts taken, cells 0 and 1 are taken, 2 is current and the rest are coming.
        _rewards[i]->SetStage(int(i) < _shownTaken ? Taken : int(i) == _shownTaken ? Current : Coming);
    }
    BonusTimerUpdate();
}

void TimeBonusWindow::BonusTimerUpdate() {
    if (_shownDay != DailyRewardManager::TimeBonusDay() || _shownTaken != DailyRewardManager::TimeBonusReward())
        // A new day that begins under the open window may be past the last one with time bonuses.
        return DailyRewardManager::TimeBonusGifts().empty() ? CleanUp() : ShowGifts();
    const int left = DailyRewardManager::GetTimeBonusTime();
    // Once all gifts are taken, the number taken equals the number of cells and no cell has a
    // countdown.
    if (left >= 0 && std::size_t(_shownTaken) < _rewards.size()) _rewards[std::size_t(_shownTaken)]->ShowTimeLeft(left);
    // At 0 the button shows, above 0 the clock note, and below 0 neither.
    _getButton->SetActive(left == 0);
    _clockNote->SetActive(left > 0);
    _helloText->SetText(NextDayLabel::Text(HelloKey(left)));
}

void TimeBonusWindow::GetButtonAction() {
    // Remembered now, because the update below overwrites `_shownTaken`.
    const auto taken = std::size_t(_shownTaken);
    if (!DailyRewardManager::TakeTimeBonus() || taken >= _rewards.size()) return;
    AudioManager::SfxPlayer.Play("Gift");
    // Lets the gift fly before the cells are filled anew: after a gift left over from yesterday, they show today's.
    _rewards[taken]->LetGiftFly();
    _shownTaken = -1;  // so that the cells are filled anew
    BonusTimerUpdate();
    // After cell 1 is taken, a count of 2 means that it still shows the same gift, now ticked.
    // Another count means that the cells have moved on to a new day, or that the window has
    // cleaned up and the count is still -1; then nothing is animated.
    if (_shownTaken == int(taken) + 1) _taking = _rewards[taken]->PlayTaking();
}

void TimeBonusWindow::Describe(Fields<TimeBonusWindow>& f) {
    using W = TimeBonusWindow;
    f.Base<IWindow>();
    f("helloText", &W::_helloText);
    f("getText", &W::_getText);
    f("rewards", &W::_rewards);
    f("getButton", &W::_getButton);
    f("clockNote", &W::_clockNote);
    f("personage", &W::_personage);
    f("art", &W::_art);
    f.Method("GetButtonAction", &W::GetButtonAction);
}
