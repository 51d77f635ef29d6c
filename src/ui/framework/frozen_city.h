#pragma once
#include "engine/render/camera.h"
#include "engine/ui/graphic.h"

/// A still picture of the city, shown past the edges of a window that covers it: one picture is drawn instead of a
/// thousand buildings. It also hides the loading of the buildings' pictures after a change of the camera.
class FrozenCity : public Component {
public:
    void Show(const Camera& camera);
    /// Takes the still picture of the city away once the pictures of all that the camera sees are loaded.
    void Hide();

private:
    Routine HideWhenPossible();

    RenderTarget _picture;
    RoutineHandle _hiding;
};
