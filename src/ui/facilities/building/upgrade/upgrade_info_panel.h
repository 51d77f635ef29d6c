#pragma once
#include "ui/facilities/building/rules/upgrade_gains.h"

/// The upgrade panel's left column: what the next level brings, and the countdown while it is built.
class UnitInteractionV3UpgradeInfoPanel : public Component {
public:
    using Params = UpgradeInfoParams;

    /// Moves the info column to make room for a wide cost column, or moves it back.
    void SetWideState(bool isWide);
    /// Fills the info column; to be called after `SetWideState`. While the upgrade runs, the column stands alone in the
    /// middle.
    void Initialize(const Params& params);
    void ShowAnimation();
    /// Makes the info column as high as its blocks, and at least as high as `least`. Returns the height.
    float FitHeight(float least);
    /// Changes to the view of the running upgrade, without playing the panel's opening again.
    void StartCraft(Params params);
    void CleanUp();

    static void Describe(Fields<UnitInteractionV3UpgradeInfoPanel>& f);

private:
    void ShowBlocks(const Params& params);
    /// Chooses the long or the short form of each block of the column. The first block is short while a button that
    /// offers a video needs the room.
    void ChooseForms();
    /// Places the column of a running upgrade between the counters and the workers' line, and shrinks it to fit there.
    void StandAlone();
    RectTransform& Board() const;

    Ref<Label> _title;
    Ref<Image> _bs;
    Ref<TimePanelWithAdButton> _timePanel;
    Ref<ProfitPanel> _profitPanel;
    Ref<BoostPanel> _boostPanel;
    // Each block of the column has a short form, too, which leaves room for the button that offers a video.
    Ref<ProgressionIncomePanel> _progressionIncomePanel, _progressionIncomePanelShort;
    Ref<UnlockPanel> _unlockPanel, _unlockPanelShort;
    Ref<UnlockedInfrastructurePanel> _unlockedInfrastructurePanel, _unlockedInfrastructurePanelShort;
    Ref<ZoneSizePanel> _zoneSizePanel, _zoneSizePanelShort;
    Vec2 _infoPanelNormalState{0, 0}, _infoPanelWideState{0, 0};
    Vec2 _previewOnCorner{0, 0}, _previewBeside{0, 0};  // a column that stands alone may reach up to the counters
    float _halfBoostButtonHeight = 25;
    Params _params;
    Sequence _sequenceInfo, _sequenceInfoCenter;
};
