#pragma once
#include <functional>

#include "ui/framework/windows/window.h"

class QuestRewardPanel;

struct QuestRewardWindowParams : IWindowParams {
    int QuestId = 0;
    std::function<void()> GetRewardCallback;  // pays, once however often it is called
};

/// Celebrates a quest that is done. Its one button runs `GetRewardCallback`; the window itself pays nothing.
class QuestRewardWindow : public Window<QuestRewardWindowParams> {
public:
    /// The window stays open when the player changes to another city, since the reward would not be offered again
    /// before the game's next start. Only loading another save drops it.
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsNeedFadeMainThemeOnOpen() const override { return true; }
    bool IsShowDashboard() const override { return true; }
    static void Describe(Fields<QuestRewardWindow>& f);

protected:
    std::string AssetKey() const override { return "QuestRewardWindow"; }
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnClosed() override;

private:
    Ref<QuestRewardPanel> _panel;
};
