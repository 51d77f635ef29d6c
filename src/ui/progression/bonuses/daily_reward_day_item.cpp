/*
 * Fills one cell of the daily rewards calendar from a data record, and plays the tick when its
 * reward is taken. The record's state picks both the tint of the background and whether the check
 * mark shows.
 */
#include "ui/progression/bonuses/daily_reward_day_item.h"

#include "engine/core/log.h"
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "ui/framework/tips/tip_handler.h"

void DailyRewardDayItem::SetFields(const DailyRewardDayDataItem& data) {
    using Data = DailyRewardDayDataItem;
    constexpr Color OtherDayColor{0.701f, 0.87f, 1}, TodayColor{0.537f, 0.796f, 0.992f};
    _day->SetText(data.Day);
    _reward->SetText(data.Reward);
    ImagePointerHelper::TipInitialize(*_icon, data.PrizeId, data.Icon ? data.Icon.Get() : _icon->Sprite());
    // The texts and the icon are already set here; a state out of range leaves the tint and the
    // tick as they were.
    if (data.BackImage < Data::PastDay || data.BackImage > Data::ComingDay) return Log::Error("Incorrect value");
    _back->SetColor(data.BackImage == Data::Today ? TodayColor : OtherDayColor);
    // `Done` ticks a cell in any state, so a taken reward of today has the tick and still keeps
    // today's tint.
    _check->GetObject().SetActive(data.BackImage == Data::PastDay || data.Done);
}

void DailyRewardDayItem::SetCheckEnable() {
    _check->GetObject().SetActive(true);
    // Emptied first, so that the mark is drawn from 0 to 1.
    _check->SetFill(0);
    Sequence()
        .Append(Change<&Image::Fill, &Image::SetFill>(_check, 1, 0.5f))
        .Join(PunchScale(_check, Vec2(0.2f), 0.3f, {.Vibrato = 1, .Elasticity = 0}));
}

void DailyRewardDayItem::Describe(Fields<DailyRewardDayItem>& f) {
    using D = DailyRewardDayItem;
    f("back", &D::_back);
    f("check", &D::_check);
    f("icon", &D::_icon);
    f("day", &D::_day);
    f("reward", &D::_reward);
}
