#pragma once
#include "engine/scene/component.h"

/// Marks windows and pictures that fill the whole screen. While this component is enabled, nobody sees what the other
/// cameras draw, so no frame waits for their pictures: missing ones are left out. `Renderer::HasPicturesFor` tells when
/// the cover can be switched off.
class SceneCover : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
};
