#pragma once
#include <functional>
#include <string>

#include "engine/core/ordered_map.h"
#include "gamedata/offers/reward_models.h"
#include "ui/framework/windows/window.h"

class PopupWindowPanel;
class RewardOnTimerState;

/// Chooses the pop-up that `PopupWindow` shows. Those for signing in and for notifications need no other parameters.
struct PopupWindowParams : IWindowParams {
    explicit PopupWindowParams(WindowType type) : Type(type) {}
    WindowType Type;
};

/// `ThanksPanel` shows these rewards, and pays them only with `IsNeedGetReward`.
struct ThanksPanelParams : PopupWindowParams {
    explicit ThanksPanelParams(OrderedMap<int, int> reward = {})
        : PopupWindowParams(WindowType::SorryBonus), Reward(std::move(reward)) {}
    OrderedMap<int, int> Reward;  // amounts by sid
    std::string Title, Message;   // text keys; empty ones mean the usual words
    bool IsNeedGetReward = false;
    std::function<void()> OnTaken;  // called in the frame in which the player takes the rewards
};

struct RewardOnTimerPanelParams : PopupWindowParams {
    explicit RewardOnTimerPanelParams(Ref<RewardOnTimerState> state)
        : PopupWindowParams(WindowType::RewardOnTime), State(std::move(state)) {}
    Ref<RewardOnTimerState> State;
};

/// Hosts the small pop-ups, one at a time, under the dashboard's close cross. Each is a `PopupWindowPanel`, which knows
/// the parameters that are for it:
///
///     WindowManager::AddQueue<PopupWindow>(WindowPriority::High, ThanksPanelParams({{5, 10}}));
class PopupWindow : public Window<PopupWindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
    static void Describe(Fields<PopupWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    void OnClosed() override;

private:
    std::vector<Ref<PopupWindowPanel>> _panels;
    Ref<PopupWindowPanel> _panel;  // the panel that is shown
};
