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

/// A tab of the older building window. Its events "show" and "hide" show and hide the panel that the template connects
/// to it.
class SideBarItem : public Component, public IDeselect {
public:
    /// Prepares the tab for a building. A tab that is not active is hidden.
    void Initialize(bool isActive, bool isShowFromStart);
    /// Fades the tab out, and lets touches through.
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

/// The tabs of the older building window, for recipes, upgrade and info. One of them is selected.
class UnitInteractionV2SidePanel : public Component {
public:
    void InitialInitialize(const BuildingService::Host& host);
    void Initialize(UnitBase& unit, const std::optional<UnitInteractionParams::Search>& search);
    void SetTutorialState(const BuildingTutorialParams& params) { _craftSideBar->SetTutorialState(params); }
    void CleanUp();

    /// Hides the tabs that make no sense while a recipe or an upgrade runs.
    void Collapse();
    void SelectUpgrade() { _upgradeItem->SelectButtonAction(); }
    static void Describe(Fields<UnitInteractionV2SidePanel>& f);

private:
    void DeselectExcept(const IDeselect& exception);

    Ref<CraftSideBar> _craftSideBar;
    Ref<SideBarItem> _upgradeItem, _infoItem;
    Ref<UnitBase> _unit;
};
