#pragma once
#include "ui/framework/windows/window.h"

class LevelUpPanel;

/// Celebrates the levels that the player has reached and not been paid for, and pays their reward when it is taken.
/// Without such levels the window does not open.
class LevelUpWindow : public Window<> {
public:
    bool IsNeedFadeMainThemeOnOpen() const override { return true; }
    /// Called when the player reaches another level while the window is open.
    void Refresh() override;
    static void Describe(Fields<LevelUpWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override { return "LevelUpWindow"; }

private:
    Ref<LevelUpPanel> _panel;
};
