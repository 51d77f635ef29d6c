#pragma once
#include "engine/render/camera.h"
#include "engine/ui/graphic.h"

/// Stands in for the city while a window covers it: one picture instead of a thousand buildings, since the player still
/// sees it past the window's edges. Also hides the moment in which another camera's pictures are read.
class FrozenCity : public Component {
public:
    void Show(const Camera& camera);
    /// As soon as the camera in charge can show all that it sees.
    void Hide();

private:
    Routine HideWhenPossible();

    RenderTarget _picture;
    RoutineHandle _hiding;
};
