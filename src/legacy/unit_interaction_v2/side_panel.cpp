/*
 * Fills the title and runs the three tabs for recipes, upgrade and info, keeping at most one of
 * them selected. Initialize asks the side service which tabs the building needs and which one
 * opens first, and a search can override that choice. A tab that gets selected calls the shared
 * function from InitialInitialize, which deselects the other two. Collapse asks the service again
 * later and removes the tabs that are no longer needed.
 */
#include "legacy/unit_interaction_v2/side_panel.h"

#include "engine/motion/motion.h"

// ---- title and info

void UnitInteractionV2TitlePanel::Describe(Fields<UnitInteractionV2TitlePanel>& f) {
    f("title", &UnitInteractionV2TitlePanel::_title);
    f("icon", &UnitInteractionV2TitlePanel::_icon);
}

void UnitInteractionV2TitlePanel::Initialize(const UnitBase& unit) {
    const auto params = UnitInteractionV2TitleService::GetParams(unit);
    _title->SetText(params.Title);
    _icon->SetSprite(params.Icon);
    // The icon's parent is switched, so whatever frames the icon disappears along with it when
    // there is none.
    _icon->GetObject().Parent()->SetActive(params.Icon);
}

void UnitInteractionV2InfoPanel::Describe(Fields<UnitInteractionV2InfoPanel>& f) {
    f.Base<BuildingInfoPanel>();
    f.Method("Show", &UnitInteractionV2InfoPanel::Show);
    f.Method("Hide", &UnitInteractionV2InfoPanel::Hide);
}

// ---- a tab

void SideBarItem::Describe(Fields<SideBarItem>& f) {
    f("back", &SideBarItem::_back);
    f.Event("show", &SideBarItem::_showItem);
    f.Event("hide", &SideBarItem::_hideItem);
    f.Method("SelectButtonAction", &SideBarItem::SelectButtonAction);
}

void SideBarItem::Initialize(bool isActive, bool isShowFromStart) {
    // A fade left over from Hide would go on lowering the alpha that is set to 1 below.
    _fade.Kill();
    GetObject().SetActive(isActive);
    Get<CanvasGroup>()->SetAlpha(1);
    _isInteractable = Get<CanvasGroup>()->BlocksPointers = isActive;
    _back->SetActive(isShowFromStart);
    if (isShowFromStart) _showItem.Raise();
}

// The tab stays active and raises no "hide" event, so a panel that it has opened is left alone.
void SideBarItem::Hide() {
    _isInteractable = Get<CanvasGroup>()->BlocksPointers = false;  // touches go to the city behind the tab
    _fade.Kill();
    _fade = Motion::Play(FadeTo(Get<CanvasGroup>(), 0, 0.3f));
}

void SideBarItem::SelectButtonAction() {
    if (!_isInteractable) return;
    _back->SetActive(true);
    // The others are deselected first, so their "hide" events come before this tab's "show".
    DeselectAllExceptMe(*this);
    _showItem.Raise();
}

void SideBarItem::Deselect() {
    _back->SetActive(false);
    _hideItem.Raise();
}

// ---- all tabs

void UnitInteractionV2SidePanel::Describe(Fields<UnitInteractionV2SidePanel>& f) {
    using P = UnitInteractionV2SidePanel;
    f("craft", &P::_craftSideBar);
    f("upgrade", &P::_upgradeItem);
    f("info", &P::_infoItem);
    f.Method("Collapse", &P::Collapse);
    f.Method("SelectUpgrade", &P::SelectUpgrade);
}

void UnitInteractionV2SidePanel::InitialInitialize(const BuildingService::Host& host) {
    _craftSideBar->SupplyExternalDependency(host);
    // One function is copied to all three tabs. It has to be set before a tab is selected, because
    // calling an empty std::function throws.
    _craftSideBar->DeselectAllExceptMe = _upgradeItem->DeselectAllExceptMe =
        _infoItem->DeselectAllExceptMe = [this](const IDeselect& tab) { DeselectExcept(tab); };
}

void UnitInteractionV2SidePanel::Initialize(UnitBase& unit,
                                            const std::optional<UnitInteractionParams::Search>& search) {
    using enum ActivePanelFromStart;
    _unit = &unit;
    auto params = UnitInteractionV2SideService::GetParams(unit);
    // The search replaces the first tab only where the service has named one; Default is kept.
    if (search && params.FromStart != Default) params.FromStart = search->PanelFromStart;
    // The recipe bar reads its parameters through this unit, so it is set before the bar is
    // initialized.
    _craftSideBar->SetUnitBase(unit);
    _craftSideBar->SetActive(params.IsNeedCraft);
    if (params.IsNeedCraft)
        _craftSideBar->Initialize(params.FromStart == Crafting, search ? search->CraftFormulaId : 0);
    _upgradeItem->Initialize(params.IsNeedUpgrade, params.IsNeedUpgrade && params.FromStart == Upgrade);
    _infoItem->Initialize(params.IsNeedInfo, params.IsNeedInfo && params.FromStart == Info);
    // Comes last, since the button to highlight depends on the state that selecting a recipe gives
    // the craft panel.
    if (search && search->PanelFromStart == Crafting) _craftSideBar->HighlightCraftPanelButton(*search);
}

void UnitInteractionV2SidePanel::DeselectExcept(const IDeselect& exception) {
    // The tabs are compared as IDeselect pointers, the same base that a tab passes in, so the
    // addresses match despite multiple inheritance.
    for (IDeselect* tab : std::initializer_list<IDeselect*>{_craftSideBar.Get(), _upgradeItem.Get(), _infoItem.Get()})
        if (tab != &exception) tab->Deselect();
}

void UnitInteractionV2SidePanel::Collapse() {
    if (!_unit) return;
    const auto params = UnitInteractionV2SideService::GetParams(*_unit);
    if (!params.IsNeedCraft) _craftSideBar->GetObject().SetActive(false);
    if (!params.IsNeedUpgrade) _upgradeItem->Hide();
    if (!params.IsNeedInfo) _infoItem->Hide();
}

void UnitInteractionV2SidePanel::CleanUp() {
    _unit = nullptr;
    // The other two tabs need no reset here, as their Initialize sets their whole state again.
    _craftSideBar->CleanUp();
}
