#pragma once
#include "engine/ui/pointers.h"
#include "ui/facilities/building/rules/recipe_cards.h"

class CameraControlBase;
class DragCraftSideBarItem;
class UnitBase;

/// The card of a recipe. A touch chooses it, and a card with a `DragCraftSideBarItem` can be dragged.
class CraftSideBarItem : public Component {
public:
    using Params = RecipeCardParams;

    /// Sets the function that is called when this recipe card is chosen.
    void InitializeByDefault(std::function<void()> selectionElementAction);
    void Initialize(const Params& params);
    void CleanUp();

    /// Called by a tap on the card: chooses its recipe. A locked card also shakes its lock.
    void SelectButtonAction();
    void SelectCraft() const;
    void StartCraft() const;
    void SetSelected(bool isSelected) { _selection->SetActive(isSelected); }
    bool IsSelected() const { return _selection->IsActiveSelf(); }
    void PunchScale();

    int FormulaId() const { return _params.FormulaId; }
    bool IsLocked() const { return _params.IsLocked; }
    const RecipeInfoParams& RecipeParams() const { return _params.Recipe; }
    const Params& CardParams() const { return _params; }
    Image& Icon() const { return *_icon; }
    DragCraftSideBarItem& Drag() const;

    static void Describe(Fields<CraftSideBarItem>& f);

private:
    Ref<Label> _amount, _requiredLevel;
    Ref<Image> _icon;
    Ref<Object> _lock, _selection;
    Ref<QuestMarker> _questMarker;

    Params _params;
    std::function<void()> _selectionElementAction;
    Sequence _sequencePreview, _sequenceLock;
};

/// Lets the player drag a recipe's card onto the building, which starts the recipe. A finger shows an idle player how.
class DragCraftSideBarItem : public Component, public PointerHandler {
public:
    /// Allows or forbids dragging the recipe card.
    void SetActive(bool isActive);
    /// Sets where the card can be dropped: on `area`, the middle of the screen, while it is active, and on the building
    /// itself. The camera may still be on its way, and cannot bring a building at the map's edge to the middle.
    void SetupTargetArea(RectTransform& area, const UnitBase* building) {
        _target = &area;
        _building = building;
    }
    bool IsInDropArea() const;

    void StartDragAnimation(int delay);
    void StopDragAnimation();
    /// Begins the tutorial's step in which the player drags this card. The finger that shows how comes back right after
    /// each drop.
    void SetTutorialState(int fingerDelay);
    void CleanUpTutorialState() { _isTutorialStateActive = false; }

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;

protected:
    void OnDisable() override;

private:
    static constexpr int IdleSeconds = 10;

    CraftSideBarItem& Card() const { return *Get<CraftSideBarItem>(); }
    /// True while this recipe card or one beside it is dragged.
    bool IsItemDragging() const;
    bool IsCovered() const;
    bool IsBesideBuilding(Vec2 place) const;
    bool IsOnBuilding(Vec2 place) const;
    void OnBeginDrag(int finger);
    void OnDrop(bool isOnBuilding);
    void PutBack();
    Routine ShowFinger(int delay);

    Ref<RectTransform> _target;
    Ref<const UnitBase> _building;
    Ref<CameraControlBase> _camera;  // the camera, which stands still during a drag
    RoutineHandle _fingerDelayCoroutine;
    std::optional<int> _draggingFinger;
    Vec2 _startPos{0, 0};
    bool _isActive = true, _isTutorialStateActive = false;
};
