#pragma once
#include "engine/scene/component.h"

class UnitBase;

/// Asks before a tree or a rock is cleared away. So far it only lights the unit up until the second tap.
// TODO: clearing resources: the bubble with cost, yield and a button, and the developers' view.
class CollectionConfirmationPanel : public Component {
public:
    /// It lasts until the camera moves away.
    void Initialize(UnitBase& unit);
    void InitializeInDebugMode(const UnitBase& unit);
    bool IsIdenticalClick(const UnitBase& unit) const;
    void ResetState();

private:
    Ref<UnitBase> _unit;
    Subscription _cameraMovement = 0;
};
