#pragma once
#include "engine/ui/pointers.h"
#include "ui/facilities/building/rules/recipe_cards.h"

class CameraControlBase;
class DragCraftSideBarItem;
class UnitBase;

/// A recipe's card. A touch chooses it; one with a `DragCraftSideBarItem` can be dragged.
class CraftSideBarItem : public Component {
public:
    using Params = RecipeCardParams;

    /// Tells the panel that this card was chosen.
    void InitializeByDefault(std::function<void()> selectionElementAction);
    void Initialize(const Params& params);
    void CleanUp();

    /// A tap: a locked card also shakes its lock.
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

/// Lets the card on its object be dragged onto the building, which starts the recipe. To an idle player a finger shows
/// how.
class DragCraftSideBarItem : public Component, public PointerHandler {
public:
    /// A card that is not active stays where it is.
    void SetActive(bool isActive);
    /// The middle of the screen, which counts while it is active, and the building itself: the camera may still be on
    /// its way there, and at the map's edge it cannot bring it to the middle.
    void SetupTargetArea(RectTransform& area, const UnitBase* building) {
        _target = &area;
        _building = building;
    }
    bool IsInDropArea() const;

    void StartDragAnimation(int delay);
    void StopDragAnimation();
    /// The finger then comes back right after each drop.
    void SetTutorialState(int fingerDelay);
    void CleanUpTutorialState() { _isTutorialStateActive = false; }

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;

protected:
    void OnDisable() override;

private:
    static constexpr int IdleSeconds = 10;

    CraftSideBarItem& Card() const { return *Get<CraftSideBarItem>(); }
    /// This one, or one beside it.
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
    Ref<CameraControlBase> _camera;  // which stands still during a drag
    RoutineHandle _fingerDelayCoroutine;
    std::optional<int> _draggingFinger;
    Vec2 _startPos{0, 0};
    bool _isActive = true, _isTutorialStateActive = false;
};
