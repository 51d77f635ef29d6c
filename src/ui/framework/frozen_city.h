#pragma once
#include "engine/render/camera.h"
#include "engine/ui/graphic.h"

/// Stands in for the city while a window covers it: one picture instead of a thousand buildings, since the player still
/// sees it past the window's edges.
class FrozenCity : public Component {
public:
    void Show(const Camera& camera);
    void Hide();

private:
    RenderTarget _picture;
};
