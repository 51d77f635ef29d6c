#pragma once
#include "foundation/scene/singletons.h"
#include "interaction/raycast_system.h"

class UnitBase;

/// Opens the buildings that the player taps. It will also let the player move them.
// TODO: placement mode: lift, move, turn and put down buildings.
class PickUpManager : public MonoSingleton<PickUpManager>, public IRayCastHandler {
public:
    /// Under the finger.
    static UnitBase* ActiveUnitBase() { return Instance()._activeUnitBase.Get(); }
    /// A building is being placed; taps open none then.
    static bool IsReplaceMode() { return Instance()._isReplaceMode; }
    static void SetIsReplaceMode(bool value) { Instance()._isReplaceMode = value; }

    RaycastState ActiveIn() const override { return RaycastState::PickUpManagerActive; }
    void SetUpClickedUnit(Object* mouseDownedObject) override;
    void MouseDown() override { _holdTime = 0; }
    void MouseUp() override;
    void MouseCancel() override { _activeUnitBase = nullptr; }

protected:
    void OnUpdate() override;

private:
    void TryClick();

    Ref<UnitBase> _activeUnitBase;
    float _holdTime = 0;
    bool _isReplaceMode = false;
};
