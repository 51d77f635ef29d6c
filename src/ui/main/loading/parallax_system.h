#pragma once
#include <vector>

#include "engine/ui/rect_transform.h"

/// A layer of a picture that follows the device's tilt.
class ParallaxElement : public Component {
public:
    float ScrollSpeed = 1;
    float BorderLeft = 100, BorderRight = 100;        // how far the layer may still move right, and left
    float BorderLeftConst = 0, BorderRightConst = 0;  // how far it may move from its middle position

    static void Describe(Fields<ParallaxElement>& f) {
        using E = ParallaxElement;
        f("scrollSpeed", &E::ScrollSpeed);
        f("borderLeft", &E::BorderLeft);
        f("borderRight", &E::BorderRight);
    }
};

/// Gives a picture depth: its layers slide to the side to which the device is tilted, near ones further.
class ParallaxSystem : public Component {
public:
    static void Describe(Fields<ParallaxSystem>& f);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Move(ParallaxElement& element, float direction) const;

    std::vector<Ref<ParallaxElement>> _parallaxElements;
    float _sensitive = 0.05f, _maxSpeed = 100;
    float _accelerationX = 0, _currentAcceleration = 0;  // the device's tilt now, and when it last counted as changed
    bool _needMoveLeft = true;
};
