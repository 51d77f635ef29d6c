#pragma once
#include <functional>
#include <vector>

#include "ui/progression/popups/popup_window_panel.h"

class Button;
class IconQuestReward;
class Image;
class Label;

/// Thanks the player with rewards, of which it shows the first three. See `ThanksPanelParams`.
class ThanksPanel : public PopupWindowPanel {
public:
    using Params = ThanksPanelParams;

    bool Shows(const PopupWindowParams& params) const override { return dynamic_cast<const Params*>(&params); }
    Routine LoadDependency() override;
    void Initialize(const PopupWindowParams& params) override;
    void CleanUp() override { StopAll(); }
    std::string AssetKey() const override { return "ThanksPanel"; }

    void OnGetButtonClick();
    static void Describe(Fields<ThanksPanel>& f);

private:
    Routine FlyRewards();

    Ref<Label> _thankText, _headerText, _bottomText, _getText;
    std::vector<Ref<IconQuestReward>> _rewards;
    std::vector<Ref<Image>> _rewardsFly;  // the flying copies, one for each of `_rewards`
    Ref<Image> _personage;
    Ref<CanvasGroup> _panelMain;
    Ref<Button> _button;
    std::vector<ScriptableIntInt> _unpaid;
    std::function<void()> _onTaken;
};
