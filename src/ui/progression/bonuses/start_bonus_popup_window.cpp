/*
 * Shows the start bonus calendar and lets the player take today's gift. `CalendarDays` turns the
 * manager's day counter into cell params, and `ShowDays` fills the pooled cells and decides
 * between the button and the bottom text. `GetReward` finds today's cell by its place in that
 * pool, so the cells must stay in day order without gaps. A unit is paid here; any other gift is
 * left to `RewardDuplicateWindow`.
 */
#include "ui/progression/bonuses/start_bonus_popup_window.h"

#include "content/addressables/addressable_manager.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/offers/reward_models.h"
#include "progression/daily_reward_manager.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/bonuses/reward_duplicate_window.h"

namespace {

// A unit prefers its large sprite and falls back to the atlas picture found by its sprite name.
// Other gifts use their plain icon.
const Sprite* CalendarPicture(int sid) {
    if (!AdminDataHelper::IsUnit(sid)) return IconHelper::LoadIcon(sid);
    const Sprite* large = IconHelper::LoadSprite(sid);
    return large ? large : PointerHelper::LoadSprite(IconHelper::GetSpriteName(sid), AtlasPackingTag::IM);
}

/// The days of the current world's calendar, up to the first one that the design data lacks.
std::vector<DayItem::Params> CalendarDays() {
    // The day of the next gift: tomorrow's, once the player has taken today's.
    const int next = DailyRewardManager::StartBonusDayCounter();
    // With day 4 on offer, days 1 to 3 are collected, 4 is today and 5 onwards are to come. Once
    // it is taken, the counter is 5: days 1 to 4 are collected, and 5 is to come without being
    // today.
    const bool isOffered = !DailyRewardManager::StartBonusCollected();
    std::vector<DayItem::Params> days;
    for (int day = 1; day <= DailyRewardManager::StartBonusDays; ++day) {
        const RewardItem* gift = DailyRewardManager::StartBonusOf(day);
        // Stopping, rather than skipping the day, keeps day N at index N - 1, which `GetReward`
        // relies on.
        if (!gift) break;
        days.push_back({.Reward = {gift->Sid, gift->Count},
                        .RewardIcon = CalendarPicture(gift->Sid),
                        .Day = day,
                        .Today = day == next && isOffered,
                        .Collected = day < next});
    }
    return days;
}

}  // namespace

Routine StartBonusPopupWindow::LoadDependency(Ref<Params>) {
    _character->SetSprite(co_await AddressableManager::LoadSprite(_characterName, AssetKey()));
}

void StartBonusPopupWindow::Initialize(Params*) {
    _headerText->SetText(PointerHelper::LoadLocale("flash:1572355574"));
    _topText->SetText(PointerHelper::LoadLocale("flash:1541155894"));
    _bottomText->SetText(PointerHelper::LoadLocale("flash:1560162896"));
    _getButtonText->SetText(PointerHelper::LoadLocale("flash:1541155789"));
    for (std::size_t week = 0; week < _weekTexts.size(); ++week)
        _weekTexts[week]->SetText(fmt::format("{} {}", PointerHelper::LoadLocale("flash:1560180185"), week + 1));
    ShowDays();
    // `ShowDays` rereads everything from the manager, so it can serve as the callback for a change
    // of the gifts or of the day.
    ShowsWorld(*this, {Shown::Gifts, Shown::Day}, [this] { ShowDays(); });
}

void StartBonusPopupWindow::ShowDays() {
    // Returned before any are taken, so that `InUse` holds only the cells of this pass.
    _days.ReturnAll();
    for (const DayItem::Params& day : CalendarDays()) _days.Take(day.Day).Initialize(day);
    ShowOffer(!DailyRewardManager::StartBonusCollected() && DailyRewardManager::IsEnableStartBonus() &&
              DailyRewardManager::GetStartBonusReward());
}

void StartBonusPopupWindow::ShowOffer(bool isOffered) {
    _getButton->GetObject().SetActive(isOffered);
    _bottomText->GetObject().SetActive(!isOffered);
}

void StartBonusPopupWindow::GetReward() {
    // The counter starts at 1 and the cells at 0: day 4 is cell 3. A counter of 0 wraps round to a
    // huge index, which the check below turns away, as it does a day past the last cell.
    const auto day = std::size_t(DailyRewardManager::StartBonusDayCounter() - 1);
    if (day >= _days.InUse().size()) return;
    DayItem& today = *_days.InUse()[day];
    // Hides the button before anything is paid or opened, so that it cannot be tapped twice.
    ShowOffer(false);
    today.RunAnimation();
    if (today.IsUnit()) {
        // Only a unit is paid at this point. For other gifts nothing is given until the player
        // chooses in the reward box, because the choice decides between the single and the double
        // amount.
        DailyRewardManager::TakeStartBonusReward();
        return UiRewardV2FxSystem::Play(today.GetSid(), today.GetIcon(), true, CloserOfWindow(*this));
    }
    RewardDuplicateWindowParams box;
    // The picture that `RewardFXBox` flies from.
    box.Box = &today.GetBoxIcon();
    WindowManager::AddUnique<RewardDuplicateWindow>(WindowPriority::OverOtherWindows, std::move(box));
    CleanUp();
}

void StartBonusPopupWindow::Describe(Fields<StartBonusPopupWindow>& f) {
    using W = StartBonusPopupWindow;
    f.Base<IWindow>();
    f("character", &W::_character);
    f("characterName", &W::_characterName);
    f("headerText", &W::_headerText);
    f("topText", &W::_topText);
    f("bottomText", &W::_bottomText);
    f("getButtonText", &W::_getButtonText);
    f("weekTexts", &W::_weekTexts);
    f("getButton", &W::_getButton);
    f("days", &W::_days);
    f.Method("GetReward", &W::GetReward);
}
