#pragma once
#include "engine/scene/component.h"

/// A component of windows and pictures that fill the whole screen. While it is enabled, nobody sees what the other
/// cameras draw, so no frame waits for their pictures: those that are still to be read are left out.
/// `Renderer::HasPicturesFor` tells when the cover can be switched off.
class SceneCover : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
};
