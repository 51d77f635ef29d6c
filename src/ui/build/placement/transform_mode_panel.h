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

/// The controls of edit mode: a column of its three modes, the switch of the plan, the choice of roads with their
/// price, and the button that deletes marked roads.
class TransformModePanel : public Component {
public:
    void InitialInitialize();
    void Initialize();
    /// Slides off the screen.
    void Hide(float time, std::function<void()> callback);
    /// Back to moving buildings, for the next opening.
    void OnClose();

    void MoveBackToTransform();
    void MoveBackToRoad();
    /// The same with a road that the player has chosen in the shop.
    void ContinueWithRoad(int sid);
    void MoveBackToDelete();
    /// Takes up the road tool with the chosen kind of road, at first asphalt.
    void InitializeRoadMode();
    void OnDeleteRoad();
    /// Bucks are asked for, as everywhere.
    void CheckRoadPrice();
    void OnSchemeEnable();

    /// Nothing is shown as no coins.
    void SetRoadCostText(const OrderedMap<int, int>& cost);
    /// Lets only the control of that step be tapped.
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
    /// The text that tells how to go on, or what the bucks are for; empty when there is nothing to tell.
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
    int _bucks = 0;  // of the price
};
