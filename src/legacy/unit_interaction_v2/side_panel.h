#pragma once
#include "legacy/unit_interaction_v2/craft_side_bar.h"
#include "ui/facilities/building/frame_panels.h"

class UnitInteractionV2TitlePanel : public Component {
public:
    void Initialize(const UnitBase& unit);
    static void Describe(Fields<UnitInteractionV2TitlePanel>& f);

private:
    Ref<Label> _title;
    Ref<Image> _icon;
};

class UnitInteractionV2InfoPanel : public BuildingInfoPanel {
public:
    void Initialize() override { Fill(UnitInteractionV2InfoService::GetParams(Service)); }
    void Show() { ShowAnimation(); }
    void Hide() { HideAnimation(); }
    static void Describe(Fields<UnitInteractionV2InfoPanel>& f);
};

/// The tab of a panel, which the template shows and hides by "show" and "hide".
class SideBarItem : public Component, public IDeselect {
public:
    /// One that is not active is not there.
    void Initialize(bool isActive, bool isShowFromStart);
    /// Fades away.
    void Hide();
    void SelectButtonAction();
    void Deselect() override;
    static void Describe(Fields<SideBarItem>& f);

private:
    Ref<Object> _back;
    Event<> _showItem, _hideItem;
    Sequence _fade;
    bool _isInteractable = false;
};

/// The tabs of the older building window: the recipes, which are a tab of their own, the upgrade and the info. One of
/// them is selected.
class UnitInteractionV2SidePanel : public Component {
public:
    void InitialInitialize(const BuildingService::Host& host);
    void Initialize(UnitBase& unit, const std::optional<UnitInteractionParams::Search>& search);
    void SetTutorialState(const BuildingTutorialParams& params) { _craftSideBar->SetTutorialState(params); }
    void CleanUp();

    /// Something has begun: hides the tabs that make no sense meanwhile.
    void Collapse();
    void SelectUpgrade() { _upgradeItem->SelectButtonAction(); }
    static void Describe(Fields<UnitInteractionV2SidePanel>& f);

private:
    void DeselectExcept(const IDeselect& exception);

    Ref<CraftSideBar> _craftSideBar;
    Ref<SideBarItem> _upgradeItem, _infoItem;
    Ref<UnitBase> _unit;
};
