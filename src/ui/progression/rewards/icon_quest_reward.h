#pragma once
#include <string>

#include "engine/ui/graphic.h"

class Label;

struct RewardElementParam {
    int Sid = 0, Amount = 0;
    const ::Sprite* Sprite = nullptr;
};

/// One reward in a window: its picture with a tip, and "x15". The template is "parts/gifts/reward".
class IconQuestReward : public Component {
public:
    void Initialize(const RewardElementParam& param);
    /// Empties and hides it.
    void Clear();
    int Sid() const { return _sid; }
    Image& Icon() const { return *_icon; }
    static void Describe(Fields<IconQuestReward>& f);

private:
    Ref<Image> _icon;
    Ref<Label> _amountText;
    int _sid = 0;
};

/// What a gift of this sid looks like: a building is its large picture, coins come in a cart, bucks as the named
/// sprite, and all else as its icon.
const Sprite* GiftSprite(int sid, const std::string& bucksSprite);
