#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/ui/graphic.h"

class Label;

struct DailyRewardDayDataItem {
    enum : int { PastDay, Today, ComingDay };
    int BackImage = ComingDay;
    std::string Day, Reward;  // captions
    bool Done = false;
    Ref<const Sprite> Icon;  // null keeps the last icon
    int PrizeId = 0;         // the prize's sid, for its tip
};

/// What the hub of gifts and offers shows about the daily rewards.
struct DailyPanelData {
    std::vector<DailyRewardDayDataItem> ItemsData;
    std::string TodayText, VipText, DailyBonuxText, GetButtonText, WelcomeText, WasGetText;
    int Reward = 0, Sid = 0, CurencyReward = 0, CurencyDay = 0;
    Ref<const Sprite> IconMain, BoxInside;
    std::function<void()> OnEndAction;
};

/// One day in the calendar of daily rewards. The template is "parts/gifts/daily_reward_day".
class DailyRewardDayItem : public Component {
public:
    void SetFields(const DailyRewardDayDataItem& data);
    /// Animates the check mark as today's reward is taken.
    void SetCheckEnable();
    Image& GetIcon() const { return *_icon; }
    static void Describe(Fields<DailyRewardDayItem>& f);

private:
    Ref<Image> _back, _check, _icon;
    Ref<Label> _day, _reward;
};
