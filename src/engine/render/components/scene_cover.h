#pragma once
#include "engine/scene/component.h"

/// Stands on what fills the screen. While it works, nobody sees what the other cameras draw, so no frame waits for
/// their pictures: those that are still to be read are left out. `Renderer::HasPicturesFor` tells when it can be
/// switched off.
class SceneCover : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
};
