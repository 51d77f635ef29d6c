#pragma once
#include "engine/scene/object.h"
#include "gamedata/common/points.h"
#include "tools/units_constructor/core/input_handler.h"

namespace UnitsConstructor {

/// Something on the stage that the mouse and the arrow shortcuts move.
class IDraggable {
public:
    virtual ~IDraggable() = default;
    /// By a way in the world.
    virtual void OnChangePosition(Vec2 coords) = 0;
};

/// Moves an object, and keeps in its record where it stands now.
inline void MoveWithRecord(Object& object, Vec2 way, PointXY& record) {
    object.SetWorldPosition(object.WorldPosition() + way);
    record = object.Position();
}

/// The arrow shortcuts, for whatever of the stage they move at a time.
class ArrowKeys {
public:
    static constexpr float Step = 0.01f;

    void Subscribe(InputHandler& inputHandler, IDraggable& moved);
    void UnSubscribe();

private:
    Ref<InputHandler> _inputHandler;  // while it is subscribed
};

}  // namespace UnitsConstructor
