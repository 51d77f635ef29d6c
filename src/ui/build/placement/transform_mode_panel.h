#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/ordered_map.h"
#include "ui/framework/fields/material_field.h"

class Button;
class DoubleClickEventHandler;
class RoadSelectItem;
class TransformRoadDeleteButton;
enum class TutorialEditModeState;

/// The controls of edit mode: its three modes, the switch between city and plan, the choice of roads with their price,
/// and the button that deletes marked roads.
class TransformModePanel : public Component {
public:
    void InitialInitialize();
    void Initialize();
    void Hide(float time, std::function<void()> callback);
    /// Goes back to the mode that moves buildings, with which edit mode begins at the next opening.
    void OnClose();

    void MoveBackToTransform();
    void MoveBackToRoad();
    /// Changes to the road mode, with a road that the player has chosen in the shop.
    void ContinueWithRoad(int sid);
    void MoveBackToDelete();
    /// Turns the road tool on with the kind of road that was chosen last, at first asphalt.
    void InitializeRoadMode();
    void OnDeleteRoad();
    /// Called by a tap on the price of the new roads. A price in bucks asks for a second tap, as everywhere in the
    /// game.
    void CheckRoadPrice();
    void OnSchemeEnable();

    /// Shows what the new roads cost, by material; 0 coins for an empty `cost`.
    void SetRoadCostText(const OrderedMap<int, int>& cost);
    /// Lets the player tap only the control that this step of the tutorial asks for.
    void SetTutorialStep(TutorialEditModeState step, std::function<void()> nextStep);

    static void Describe(Fields<TransformModePanel>& f);

protected:
    void OnUpdate() override;

private:
    void SelectRoadItem(RoadSelectItem* item);
    void DeleteModeSet(bool isActive);
    void BackModeMoveTo(const Object& target);
    void ShowHideBottomRoadPanel(bool isShown);
    void ShowSchemeState();
    /// The key of the hint that tells how to lay roads, or that the bucks in their price clear the ground; empty for no
    /// hint.
    std::string_view HintKey() const;
    Object* TutorialTarget(TutorialEditModeState step) const;

    Ref<Object> _selectedModeBack, _transformMode, _roadMode, _deleteMode;
    Ref<Object> _iconSchemeUp, _iconSchemeDown, _roadHint;
    Ref<RectTransform> _layoutGroup, _changeModeButton, _bottomRoad;
    Ref<Label> _schemeText, _hintText;
    Ref<Button> _roadBuildButton;
    Ref<DoubleClickEventHandler> _confirmation;
    Ref<RoadSelectItem> _groundItem, _asfItem, _currentSelectedItem;
    Ref<TransformRoadDeleteButton> _deleteButton;
    std::vector<Ref<IconField>> _iconFields;
    MaterialFieldBase::InitialParams _costLook;
    Sequence _modeBackSeq, _bottomRoadSeq;
    std::string_view _shownHint;
    int _bucks = 0;  // what the new roads cost in bucks
};
