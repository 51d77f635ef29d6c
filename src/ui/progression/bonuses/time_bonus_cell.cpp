/*
 * Draws one timed gift and its state for `TimeBonusWindow`. `Initialize` sets the gift, `SetStage`
 * its look, and `ShowTimeLeft` then replaces the time under the current one on each update. The
 * order matters, as `SetStage` turns off taps that `ShowTimeLeft` may turn on.
 */
#include "ui/progression/bonuses/time_bonus_cell.h"

#include "engine/ui/label.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "gamedata/offers/reward_models.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/progression/rewards/icon_quest_reward.h"

namespace {
constexpr Color WaitingTitleColor{0.227f, 0.447f, 0.678f}, CurrentTitleColor{0.89f, 0.364f, 0.321f};
}

void TimeBonusCell::Initialize(const TimeBonusItem& gift) {
    _reward->Initialize({gift.Key, gift.Value, GiftSprite(gift.Key, "QX_money_1_0")});
    _reward->Icon().TakesPointers = !TutorialManager::IsTutorialActive();
    // The full wait, not what is left of it: 300 is shown as 5 with the localized word after it.
    _timeText->SetText(fmt::format("{} {}", gift.Time / 60, PointerHelper::LoadLocale("flash:1555582327")));
}

void TimeBonusCell::SetStage(Stage stage) {
    _check->GetObject().SetActive(stage == Stage::Taken);
    // Restores a mark that `PlayTaking` has emptied.
    _check->SetFill(1);
    _timer->SetActive(stage != Stage::Current);
    _activeBack->SetActive(stage == Stage::Current);
    _title->SetColor(stage == Stage::Current ? CurrentTitleColor : WaitingTitleColor);
    (stage == Stage::Current ? _activeFont : _inactiveFont).ApplyTo(*_timeText);
    // Off in every stage; only a countdown that has reached 0 turns it on.
    _getReward->TakesPointers = false;
}

void TimeBonusCell::ShowTimeLeft(int seconds) {
    _timeText->SetText(seconds > 0 ? CountedWords::TimeLeft(seconds)
                                   : PointerHelper::LoadLocale("flash:1491399820574"));
    // Exactly 0 means ready. A negative value would show the same words but take no taps.
    _getReward->TakesPointers = seconds == 0;
}

void TimeBonusCell::LetGiftFly() const {
    UiRewardV2FxSystem::Play(_reward->Sid(), _reward->Icon(), true);
}

// Expects a cell that `SetStage` has already made `Taken`. The mark is then full and the title has
// its waiting colour, so both are set back to their earlier look and animated forward. The caller
// keeps the sequence, to be able to complete it early.
Sequence TimeBonusCell::PlayTaking() {
    constexpr float Duration = 0.6f;
    _check->SetFill(0);
    return Sequence()
        .Append(Change<&Image::Fill, &Image::SetFill>(_check, 1, Duration))
        .Join(PunchScale(_reward->Icon(), Vec2(0.2f), Duration, {.Vibrato = 0, .Elasticity = 0}))
        .Join(TintTo(_title, WaitingTitleColor, Duration).From(CurrentTitleColor));
}

void TimeBonusCell::Describe(Fields<TimeBonusCell>& f) {
    using C = TimeBonusCell;
    f("reward", &C::_reward);
    f("timeText", &C::_timeText);
    f("check", &C::_check);
    f("title", &C::_title);
    f("getReward", &C::_getReward);
    f("activeBack", &C::_activeBack);
    f("timer", &C::_timer);
    f("activeFont", &C::_activeFont);
    f("inactiveFont", &C::_inactiveFont);
}
