#pragma once
#include "engine/scene/object.h"

class ParticleSystem;
class SpriteRenderer;
class TerritoryViewComponent;

/// Shows three seconds of fireworks, confetti and sparks over new land. The scene's one controller is in
/// `SceneNavigator`.
class CelebrationController : public Component {
public:
    /// Celebrates a zone of the city that has been opened.
    void Initialize(const TerritoryViewComponent& territory);
    /// Celebrates a new world on the travel map.
    void Initialize(const SpriteRenderer& tile);

    static void Describe(Fields<CelebrationController>& f);

private:
    void Begin(Vec2 position, float size, int sid);
    Routine Celebrate(Vec2 position, int sid);
    void End();

    Ref<ParticleSystem> _fireworks, _confetti, _sparks;
    float _scaleMultiplier = 1;
    int _count = 0;  // celebrations so far
};
