#pragma once
#include "ui/facilities/facility_windows.h"

class SwapWindowPanel;

/// The barter market: one exchange at a time, until it is made, its time is over, or the player pays for another.
class SwapWindow : public Window<UnitWindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
    void Show() override;

    /// Makes room for the building's upgrade, and comes back unless that is started, or the player looks for what he
    /// lacks.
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
