#pragma once
#include <vector>

#include "ui/framework/lists/item_pool.h"
#include "ui/framework/windows/window.h"
#include "ui/progression/bonuses/day_item.h"

class Button;
class Image;
class Label;

/// The calendar of gifts for a world's first three weeks. Today's gift is taken here: a building at once, a material
/// through the reward box, where a video may double it.
class StartBonusPopupWindow : public Window<> {
public:
    void GetReward();
    static void Describe(Fields<StartBonusPopupWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    std::string AssetKey() const override { return "StartBonusPopupWindow"; }

private:
    void ShowDays();
    void ShowOffer(bool isOffered);

    Ref<Image> _character;
    Ref<Label> _headerText, _topText, _bottomText, _getButtonText;
    std::vector<Ref<Label>> _weekTexts;
    Ref<Button> _getButton;
    std::string _characterName;
    ItemPool<DayItem> _days;
};
