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
    /// While the video's button is there, the first block that has a short form takes it.
    void ChooseForms();
    /// The board of a running upgrade stands between the counters and the workers' line, and shrinks to fit there.
    void StandAlone();
    RectTransform& Board() const;

    Ref<Label> _title;
    Ref<Image> _bs;
    Ref<TimePanelWithAdButton> _timePanel;
    Ref<ProfitPanel> _profitPanel;
    Ref<BoostPanel> _boostPanel;
    // The short ones leave room for the video's button.
    Ref<ProgressionIncomePanel> _progressionIncomePanel, _progressionIncomePanelShort;
    Ref<UnlockPanel> _unlockPanel, _unlockPanelShort;
    Ref<UnlockedInfrastructurePanel> _unlockedInfrastructurePanel, _unlockedInfrastructurePanelShort;
    Ref<ZoneSizePanel> _zoneSizePanel, _zoneSizePanelShort;
    Vec2 _infoPanelNormalState{0, 0}, _infoPanelWideState{0, 0};
    Vec2 _previewOnCorner{0, 0}, _previewBeside{0, 0};  // a board that stands alone may reach up to the counters
    float _halfBoostButtonHeight = 25;
    Params _params;
    Sequence _sequenceInfo, _sequenceInfoCenter;
};
