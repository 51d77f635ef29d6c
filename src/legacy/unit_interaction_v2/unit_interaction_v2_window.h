#pragma once
#include "ui/facilities/building/building_window_base.h"

class AimHandlerPanel;
class UnitInteractionV2InfoPanel;
class UnitInteractionV2SidePanel;
class UnitInteractionV2TitlePanel;
class UnitInteractionV2UpgradePanel;

/// Slides the content of the older building window in and out.
class UnitInteractionV2MainPanel : public Component {
public:
    void ShowAnimation() { SlideTo(_onAnchorPositionX, 0.4f); }
    void HideAnimation() { SlideTo(_offAnchorPositionX, 0.2f); }
    static void Describe(Fields<UnitInteractionV2MainPanel>& f);

private:
    void SlideTo(float x, float seconds);

    float _onAnchorPositionX = 0, _offAnchorPositionX = 0;
    Sequence _slide;
};

/// The older building window, with tabs on its side. It leaves the city open to touches. No player meets it: only the
/// debug console (without a building) and test scripts (`do older-window 78`) open it.
class UnitInteractionV2Window : public BuildingWindowBase {
public:
    bool IsNeedBlockCameraMovement() const override { return false; }
    bool IsShowDashboard() const override { return true; }
    void Show() override;
    void SetTutorialState(const TutorialParams& params);
    static void Describe(Fields<UnitInteractionV2Window>& f);

protected:
    void InitialInitialize() override;
    void InitializeFor(UnitBase& unit, bool isAnother) override;
    void PanelsCleanUp() override;
    void OnCleanUp() override;
    void HideAnimation(std::function<void()> done) override;

private:
    void CloseWithRestoreCamera() { CleanUpWithRestoreCamera(); }

    Ref<UnitInteractionV2TitlePanel> _titlePanel;
    Ref<UnitInteractionV2UpgradePanel> _upgradePanel;
    Ref<UnitInteractionV2InfoPanel> _infoPanel;
    Ref<UnitInteractionV2SidePanel> _sidePanel;
    Ref<UnitInteractionV2MainPanel> _mainPanel;
    Ref<AimHandlerPanel> _aimHandlerPanel;
};
