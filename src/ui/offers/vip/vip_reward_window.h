#pragma once
#include <functional>
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class Label;
class VipRewardDailyItem;

/// Shows the player's VIP status and what it adds to the daily gifts. If the status gives a building, a present flies
/// in and turns into the building, which a tap sends to the stock. A tap elsewhere skips one stage of the animation.
class VipRewardPanel : public Component {
public:
    void Initialize();
    void CloseWindow();
    void NextAnimationBlockButtonAction();
    void BuildingAddButtonAction();
    static void Describe(Fields<VipRewardPanel>& f);

private:
    enum class AnimationState { AppearIncrement, PresentFlyTo, HidePresentShowBuilding, RewardFlyAway };

    void ShowStatus(int status);
    void Clear();
    void SetupAppearIncrementSequence();
    void SetupPresentFlySequence();
    void SetupShowBuildingHidePresentSequence();

    std::vector<Ref<VipRewardDailyItem>> _rewardDailyItems;
    Ref<Label> _title, _hint, _buttonText, _vipStatusText;
    Ref<Image> _firstVipStatusNumberImage, _secondVipStatusNumberImage, _building, _backImage, _topFaderImage;
    Ref<Object> _fakePresent, _present, _topGlow;
    Ref<CanvasGroup> _vipRewardGroup, _vipBankSubpanelGroup;
    std::vector<Vec2> _presentPath, _buildingPath;  // the points that the present and the building fly through

    std::function<void()> _buildingRewardAction;  // gives the building; empty once that is done
    bool _isNeedPresent = false;
    AnimationState _animationState = AnimationState::AppearIncrement;
    Sequence _appear, _presentFly, _hidePresent, _rewardFlyAway;
};

/// Celebrates the player's VIP status. Only the developers' tools open it.
class VipRewardWindow : public Window<> {
public:
    bool IsNeedFadeMainThemeOnOpen() const override { return true; }
    static void Describe(Fields<VipRewardWindow>& f);

protected:
    Routine LoadDependency(Ref<Params>) override { return WindowPicture::LoadAll(&_art, AssetKey()); }
    void Initialize(Params*) override { _panel->Initialize(); }
    void OnCleanUp() override { _panel->CloseWindow(); }
    std::string AssetKey() const override { return "VipRewardWindow"; }

private:
    Ref<VipRewardPanel> _panel;
    std::vector<WindowPicture> _art;
};
