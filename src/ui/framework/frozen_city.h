#pragma once
#include "engine/render/camera.h"
#include "engine/ui/graphic.h"

/// A still picture that stands in for the city while a window covers it, since the player still sees the city past the
/// window's edges: one picture is drawn instead of a thousand buildings. It also hides the moment in which the
/// buildings' pictures are loaded after a change of the camera.
class FrozenCity : public Component {
public:
    void Show(const Camera& camera);
    /// Takes the still picture of the city away as soon as the pictures of all that the camera sees are loaded.
    void Hide();

private:
    Routine HideWhenPossible();

    RenderTarget _picture;
    RoutineHandle _hiding;
};
