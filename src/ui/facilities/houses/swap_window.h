#pragma once
#include "ui/facilities/facility_windows.h"

class SwapWindowPanel;

/// The window of the barter market. It offers one exchange at a time, until that is made or over, or the player pays
/// for another.
class SwapWindow : public Window<UnitWindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
    void Show() override;

    /// Opens the barter market's upgrade in place of this window, which comes back afterwards, unless the player starts
    /// the upgrade or searches for what they lack.
    void OnUpgradeButtonClick();

    static void Describe(Fields<SwapWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override { return "SwapWindow"; }

private:
    void Reopen();
    void StayClosed();

    Ref<SwapWindowPanel> _panel;
    Ref<UnitBase> _house;
};
