#pragma once
#include "engine/scene/object.h"
#include "gamedata/common/points.h"
#include "tools/units_constructor/core/input_handler.h"

namespace UnitsConstructor {

/// Something on the stage that the mouse and the arrow shortcuts move.
class IDraggable {
public:
    virtual ~IDraggable() = default;
    /// Moves the thing by `coords`, in the world's units.
    virtual void OnChangePosition(Vec2 coords) = 0;
};

/// Moves an object by `way`, and writes its new position into its record.
inline void MoveWithRecord(Object& object, Vec2 way, PointXY& record) {
    object.SetWorldPosition(object.WorldPosition() + way);
    record = object.Position();
}

/// Lets the arrow shortcuts move one thing on the stage at a time.
class ArrowKeys {
public:
    static constexpr float Step = 0.01f;

    void Subscribe(InputHandler& inputHandler, IDraggable& moved);
    void UnSubscribe();

private:
    Ref<InputHandler> _inputHandler;  // null while the shortcuts are not subscribed
};

}  // namespace UnitsConstructor
