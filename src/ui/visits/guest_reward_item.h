#pragma once
#include <functional>

#include "engine/scene/scene.h"

class Image;
class Label;
struct GuestRewardDataItem;

/// One of the rewards for a week's help in friends' cities: how much help it needs, and what it pays.
class GuestRewardItem : public Component {
public:
    /// `step` is the reward's number, from 1.
    void SetReward(int step, const GuestRewardDataItem& reward, bool isCheck);
    /// Ticks the reward off, and lets `flySprite` carry its picture to the dashboard.
    void PlayGetAnimation(Image& flySprite, std::function<void()> callBack);
    static void Describe(Fields<GuestRewardItem>& f);

private:
    Routine FlyAnimation(float time, Ref<Image> flySprite, std::function<void()> callBack);

    Ref<Label> _step, _need, _count;
    Ref<Image> _icon, _check;
};
