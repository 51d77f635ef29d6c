#pragma once
#include <string>

#include "engine/ui/graphic.h"

class Label;

struct RewardElementParam {
    int Sid = 0, Amount = 0;
    const ::Sprite* Sprite = nullptr;
};

/// One reward in a window: its picture with a tip, and its amount, such as "x15". The template is "parts/gifts/reward".
class IconQuestReward : public Component {
public:
    void Initialize(const RewardElementParam& param);
    void Clear();
    int Sid() const { return _sid; }
    Image& Icon() const { return *_icon; }
    static void Describe(Fields<IconQuestReward>& f);

private:
    Ref<Image> _icon;
    Ref<Label> _amountText;
    int _sid = 0;
};

/// The picture of a gift: a building's large picture, a cart for coins, the named sprite for bucks, or else the icon.
const Sprite* GiftSprite(int sid, const std::string& bucksSprite);
