#pragma once
#include <string>
#include <vector>

#include "engine/render/components/sprite_renderer.h"

/// Clouds that drift over a world. They dissolve over land that the player has opened, where they would hide the city,
/// and leave only their shadows there.
class Clouds : public Component {
public:
    static void Describe(Fields<Clouds>& f);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Cloud {
        SpriteRenderer* Body;
        SpriteRenderer* Shadow;
        float Speed;
        bool IsFading = false;  // true over open land
        float NextLook = 0;     // seconds until the cloud looks at the land again
    };
    SpriteRenderer& Add(const std::string& picture, float scale, Color tint);
    void Drift(Cloud& cloud, float seconds);

    std::vector<std::string> _pictures;
    int _count = 0;
    Vec2 _from{0, 0}, _to{0, 0};  // the corners of the sky
    float _speed = 0.3f;
    float _shadow = 0.4f;  // how dark the shadows are
    std::vector<Cloud> _clouds;
};
