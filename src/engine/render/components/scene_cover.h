#pragma once
#include "engine/scene/component.h"

/// A component of windows and pictures that fill the whole screen. While it is enabled, nobody sees what the other
/// cameras draw, so no frame waits until their pictures are loaded: missing ones are left out.
/// `Renderer::HasPicturesFor` tells when the cover can be switched off.
class SceneCover : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
};
