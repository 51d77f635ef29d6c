#pragma once
#include "interaction/camera_control.h"
#include "ui/main/collect/collection_confirmation_service.h"

/// The bubble over a tree or a rock that asks before it is cleared away: what that costs and yields. It stands in the
/// world, keeps its size on the screen, and closes when the camera moves away or the player taps something else.
class CollectionConfirmationPanel : public Component {
public:
    void Initialize(UnitBase& unit);
    /// For developers: the unit's numbers instead.
    void InitializeInDebugMode(UnitBase& unit);
    /// It is open for this unit.
    bool IsIdenticalClick(const UnitBase& unit) const { return _service.IsReferenceEquals(unit); }
    /// Whoever taps its unit twice at once does not know yet what that costs, unless an earlier bubble has told him the
    /// same of another one.
    bool HasBeenSeen() const;
    /// Counts as the second tap on the unit.
    void ButtonAction();
    void Hide();
    /// The player has tapped this unit, or none.
    void HideUnlessFor(const UnitBase* unit);
    /// Gone at once.
    void ResetState();
    /// It closes once the window that sells what is missing has.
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
    Ref<RectTransform> _rootRect;  // what pops up
    Ref<RectTransform> _tail;
    Ref<IconFieldPanel> _cost, _income;
    Ref<Label> _name, _debugTextField;
    CollectionConfirmationService _service;
    Sequence _visibilitySequence;
    RoutineHandle _waiting;
    Ref<CameraControlBase> _watchedCamera;
    double _openedAt = 0;
    CollectionConfirmationService::Terms _terms;  // it tells of them
    std::vector<CollectionConfirmationService::Terms> _readTerms;
    bool _isKnown = false;  // by an earlier bubble
};
