#pragma once
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "gamedata/pairs.h"

class IconFieldPanel;
class MultipleRewardTip;
class ProgressBar;

/// A present on the bar that counts delivered orders. A finger on the present shows what is in it.
class OrderTableRewardIcon : public Component {
public:
    struct Params {
        bool IsDone = false;
        std::vector<ScriptableIntInt> Reward;
        std::string Title;
        int Steps = 0, AllSteps = 0;  // the present's place on the bar
    };
    void Initialize(Params params);
    /// Turns the present into a check mark.
    void GetRewardAnimation();
    static void Describe(Fields<OrderTableRewardIcon>& f);

private:
    void ShowTip();
    void HideTip();

    Ref<Image> _check, _presentBox;
    Ref<Label> _steps;
    Ref<MultipleRewardTip> _multipleRewardTip;
    Params _params;
    Sequence _sequence;
};

/// The second page of the post office: how many orders were delivered, and the two presents that they earn.
class OrderTableRewardPanel : public Component {
public:
    void Initialize();
    void OnGetReward();
    static void Describe(Fields<OrderTableRewardPanel>& f);

private:
    void ShowTrack();

    Ref<ProgressBar> _progressSlider;
    Ref<Label> _progressText;
    Ref<IconFieldPanel> _iconFieldPanel;
    Ref<OrderTableRewardIcon> _firstRewardIcon, _secondRewardIcon;
    Ref<Object> _getRewardButton, _nextRewardText, _nextDayRewardText, _rewardNotification;
};
