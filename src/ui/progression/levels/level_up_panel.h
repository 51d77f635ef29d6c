#pragma once
#include "engine/motion/sequence.h"
#include "ui/framework/panel_base.h"
#include "ui/progression/levels/level_up_service.h"

class CanvasGroup;
class IconFieldPanel;
class Image;
class Label;
class LevelUpBottomPanel;

/// The content of the level-up window: the level, its reward, which a video may double, and the new buildings.
class LevelUpPanel : public PanelBase {
public:
    Routine LoadDependency(std::string assetKey);
    void Initialize() override;
    /// Shows the next level and its reward, when the player reaches it while the window is open.
    void Reinitialize() override;
    void CleanUp() override;

    void OnGetButtonClick();
    void OnDoubleButtonClick();
    /// Takes the reward when the player taps beside the buttons, unless they can still double it.
    void OnInvisibleGetButtonClick();
    static void Describe(Fields<LevelUpPanel>& f);

private:
    void PanelsInitialize();
    void RewardInitialize();
    void PanelShow();
    void StartButtonsAnimationCycle();
    void OnRewardedADSComplete();

    Ref<LevelUpBottomPanel> _bottomPanel;
    Ref<IconFieldPanel> _rewardPanel;
    Ref<Label> _ribbonText, _levelText, _rewardText, _getRewardButtonText, _doubleRewardButtonText;
    Ref<Object> _ribbon, _text, _particles, _glowText;
    Ref<CanvasGroup> _rewards, _getRewardButton, _doubleRewardButton;
    Ref<Image> _fadeBg, _background;
    Color _defaultColor, _doubledColor;

    LevelUpService::Params _levelUpData;
    Sequence _sequence, _pulse, _glow;
    bool _isNeedDuplicateReward = false, _isOffered = false;
};
