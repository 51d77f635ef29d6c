#pragma once
#include <span>

#include "ui/facilities/building/building_guidance.h"
#include "ui/facilities/building/rules/craft_service.h"

/// The parts of the craft panel: the cards, the chosen recipe and the running craft.

class ArrowRotate;
class CraftSideBarItem;

/// The recipe cards, on an arc beside the building.
class UnitInteractionV3CraftChoosePanel : public Component {
public:
    void PlaceElementsByArc(std::span<const Ref<CraftSideBarItem>> cards) const;
    /// Turns the arrow that leads from the recipe's card to the building, and hides it for a locked recipe.
    void SetTarget(const CraftSideBarItem& card) const;
    /// Shows or hides the arrow from the recipe's card to the building. It stays hidden until the camera has brought
    /// the building there.
    void ShowArrow(bool isShown) const { _arrow->SetActive(isShown); }
    static void Describe(Fields<UnitInteractionV3CraftChoosePanel>& f);

private:
    float _startAngle = 0, _endAngle = 0;  // degrees, clockwise from the top
    Ref<ArrowRotate> _arrowRotate;
    Ref<Object> _arrow, _arrowCenter, _radiusPoint, _cards;
};

/// Shows what the chosen recipe yields, what it costs and how long it takes.
class UnitInteractionV3CraftInfoPanel : public Component {
public:
    using Params = RecipeInfoParams;
    void Initialize(const Params& params);
    void NotEnoughTechnoAnimation();
    void CleanUp();
    static void Describe(Fields<UnitInteractionV3CraftInfoPanel>& f);

private:
    void UpdateTechnoResources();
    void SetPanelGrayColor(bool isGray);

    Ref<Label> _title, _technoResourcesText, _time;
    Ref<IconFieldPanel> _income;
    Ref<CostFieldPanel> _costPanel;
    Ref<Image> _technoResources, _gradientImage;
    Ref<Object> _lock;
    Color _normalGradient, _lockedGradient;

    int _requiredTechno = 0;
    MaterialSubscription _subscription;
    Sequence _notEnough;
};

/// Shows the running craft, with its countdown and speed-ups.
class UnitInteractionV3CraftProcessPanel : public Component {
public:
    using Params = CraftProcessParams;
    bool IsNeedSetHelpArrow = false;

    void Initialize(const Params& params);
    void CleanUp();
    void HighlightButton() const { HighlightBuildingButton(*_boostButton, IsNeedSetHelpArrow); }
    /// Lets the player tap only the speed-up and the close button, for a tutorial's step about the running craft.
    void SetTutorialState(const BuildingTutorialParams& params) const;
    static void Describe(Fields<UnitInteractionV3CraftProcessPanel>& f);

private:
    Ref<IconFieldPanel> _income;
    Ref<IconField> _craftIcon;
    Ref<TimePanelWithAdButton> _timePanel;
    Ref<Object> _boostButton, _closeButton;
};
