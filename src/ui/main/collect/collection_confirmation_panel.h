#pragma once
#include "interaction/camera_control.h"
#include "ui/main/collect/collection_confirmation_service.h"

/// The bubble over a tree or rock that asks whether to clear it away, and tells what that costs and yields. It stands
/// in the world, keeps its size on the screen, and closes when the camera moves away or the player taps elsewhere.
class CollectionConfirmationPanel : public Component {
public:
    void Initialize(UnitBase& unit);
    /// Opens the bubble with a tree's or rock's internal numbers, for developers.
    void InitializeInDebugMode(UnitBase& unit);
    /// Whether the bubble is open for this tree or rock.
    bool IsIdenticalClick(const UnitBase& unit) const { return _service.IsReferenceEquals(unit); }
    /// Whether the player has had time to read the bubble. Someone who taps a tree twice at once does not know what it
    /// costs, unless an earlier bubble has told them the same about another tree.
    bool HasBeenSeen() const;
    /// Called for a tap on the bubble, which clears the tree or rock away like a second tap on it.
    void ButtonAction();
    void Hide();
    /// Closes the bubble unless it is about the tapped tree or rock; `unit` is null if the player tapped none.
    void HideUnlessFor(const UnitBase* unit);
    /// Takes the bubble away without shrinking it first.
    void ResetState();
    /// Closes the bubble after three seconds, but never while the window that sells missing materials is open.
    void StartWaitingProcess();

    static void Describe(Fields<CollectionConfirmationPanel>& f);

protected:
    void OnLateUpdate() override;

private:
    CollectionConfirmationService::Params Open(UnitBase& unit, bool isForDevelopers);
    void KeepOnScreen();
    void UpdateScale(float distance);
    Routine WaitingProcess();

    Ref<Object> _panel, _details;
    Ref<RectTransform> _rootRect;  // the part that pops up
    Ref<RectTransform> _tail;
    Ref<IconFieldPanel> _cost, _income;
    Ref<Label> _name, _debugTextField;
    CollectionConfirmationService _service;
    Sequence _visibilitySequence;
    RoutineHandle _waiting;
    Ref<CameraControlBase> _watchedCamera;
    double _openedAt = 0;
    CollectionConfirmationService::Terms _terms;  // what the bubble tells now
    std::vector<CollectionConfirmationService::Terms> _readTerms;
    bool _isKnown = false;  // true when an earlier bubble has told the same terms
};
