#pragma once
#include "ui/framework/windows/window.h"

class LevelUpPanel;

/// Celebrates the levels that are reached and not yet paid, and pays them when the player takes their reward. With
/// nothing unpaid it does not open.
class LevelUpWindow : public Window<> {
public:
    bool IsNeedFadeMainThemeOnOpen() const override { return true; }
    /// Another level has come while it is open.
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
