#pragma once
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

/// Shows how many frames a second the game draws: `./play --add tools/frame_rate`.
class MobileUtilsScript : public Component {
public:
    static void Describe(Fields<MobileUtilsScript>& f);

protected:
    void OnStart() override;

private:
    static Routine Measure(Ref<MobileUtilsScript> self);

    Ref<Label> _guistyle;  // shows the frame rate
    std::string _fps;
    int _framesPerSec = 0;  // templates may set this and `Frequency`, but nothing reads them
    float Frequency = 0.5f;
};

/// Lets a picture swing in size, to try out how the animation "punch" feels: `./play --add tools/punch_test`.
class DOTHelperTest : public Component {
public:
    static void Describe(Fields<DOTHelperTest>& f);

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override { _seq.Kill(); }

private:
    Sequence Animation() const;
    void ParamsReset();

    Ref<Image> imageTop, _tempImage1;  // `_tempImage1` is a copy behind `imageTop`
    float mainAnimationScale = 0.3f;
    float duration = 1;  // seconds
    int ocelations = 3;  // swings
    Sequence _seq;
};

/// Shows animations side by side: one copy of a model for each set of animations. `./play --add tools/animation_sets`.
class InstancePrefabsByKey : public Component {
public:
    static void Describe(Fields<InstancePrefabsByKey>& f);

protected:
    void OnStart() override;

private:
    Ref<Object> _parent;                                   // the parent of the copies
    std::string _model;                                    // a template whose first child has an animator
    std::vector<std::string> _animatorOverrideController;  // the names of the sets of animations
};
