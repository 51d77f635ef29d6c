/*
 * Declares a pop-up that keeps a shared gift state from opening to collecting, together with the
 * end time and reward sid read from it.
 */
#pragma once
#include <vector>

#include "ui/progression/popups/popup_window_panel.h"

class Button;
class Image;
class Label;
class TimeIncomePanel;

/// The pop-up of a timed gift: first with a countdown and what the gift will yield, then ready to be taken.
class RewardOnTimerPanel : public PopupWindowPanel {
public:
    using Params = RewardOnTimerPanelParams;

    // The pointer cast gives null for other params, so the answer is false where the reference
    // cast in Initialize would throw.
    bool Shows(const PopupWindowParams& params) const override { return dynamic_cast<const Params*>(&params); }
    Routine LoadDependency() override;
    void Initialize(const PopupWindowParams& params) override;
    void CleanUp() override;
    std::string AssetKey() const override { return "RewardOnTimerPanel"; }

    void OnGrabButtonClick();
    static void Describe(Fields<RewardOnTimerPanel>& f);

private:
    void SetState(bool isActive);
    void OnTick();

    Ref<Image> _stand, _beautyShot;
    std::vector<Ref<Image>> _timerBacks, _blueBalloons, _yellowBalloons, _timerIcons;
    Ref<Label> _amount, _timerText, _activeStateMessage, _completeStateMessage, _incomeTitle, _grabButtonText;
    Ref<Object> _activeState, _completeState;
    Ref<TimeIncomePanel> _income;
    Ref<Button> _grabButton;

    Ref<RewardOnTimerState> _state;
    // In the same unit as UnixTime::NowTime, with which it is compared.
    std::int64_t _endTime = 0;
    int _rewardSid = 0;
};
