#pragma once
#include "ui/facilities/building/rules/upgrade_gains.h"

/// The upgrade panel's left column: what the next level brings, and the countdown while it is built.
class UnitInteractionV3UpgradeInfoPanel : public Component {
public:
    using Params = UpgradeInfoParams;

    /// It makes room for a wide cost column.
    void SetWideState(bool isWide);
    /// After `SetWideState`: while the upgrade runs, it stands alone in the middle.
    void Initialize(const Params& params);
    void ShowAnimation();
    /// Makes the board as high as its blocks and at least `least`, and answers how high that is.
    float FitHeight(float least);
    /// Turns into the view of the running upgrade without a new opening.
    void StartCraft(Params params);
    void CleanUp();

    static void Describe(Fields<UnitInteractionV3UpgradeInfoPanel>& f);

private:
    void ShowBlocks(const Params& params);
    RectTransform& Board() const;

    Ref<Label> _title;
    Ref<Image> _bs;
    Ref<TimePanelWithAdButton> _timePanel;
    Ref<ProfitPanel> _profitPanel;
    Ref<BoostPanel> _boostPanel;
    Ref<ProgressionIncomePanel> _progressionIncomePanel;
    // The short ones leave room for the video's button.
    Ref<UnlockPanel> _unlockPanel, _unlockPanelShort;
    Ref<UnlockedInfrastructurePanel> _unlockedInfrastructurePanel, _unlockedInfrastructurePanelShort;
    Ref<ZoneSizePanel> _zoneSizePanel, _zoneSizePanelShort;
    Vec2 _infoPanelNormalState{0, 0}, _infoPanelWideState{0, 0};
    float _halfBoostButtonHeight = 25;
    Sequence _sequenceInfo, _sequenceInfoCenter;
};
