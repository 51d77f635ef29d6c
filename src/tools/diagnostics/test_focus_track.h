#pragma once
#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "engine/ui/rect_transform.h"
#include "ui/framework/guidance/tutorial_focus.h"

// A timeline's track that is meant to move the tutorial's spotlight one day. So far it only reads its clips.

struct TestFocusBehaviour {
    Ref<RectTransform> newExposedReference, newBehaviourVariable;
};

struct TestFocusClip {
    TestFocusBehaviour Template;
    std::string newExposedReference;  // the path of a rectangle, looked for when the clip is played

    TestFocusBehaviour CreatePlayable(const Object& owner) const {
        TestFocusBehaviour behaviour = Template;
        const Object* target = owner.Find(newExposedReference);
        behaviour.newExposedReference = target ? RectTransform::Of(*target) : nullptr;
        return behaviour;
    }
};

struct TestFocusMixerBehaviour {
    struct Input {
        float Weight = 0;
        TestFocusBehaviour Behaviour;
    };
    std::vector<Input> Inputs;

    void ProcessFrame(const TutorialFocus* playerData) const {
        if (!playerData) return;
        for ([[maybe_unused]] const auto& [weight, behaviour] : Inputs) continue;
    }
};

struct TestFocusTrack {
    TestFocusMixerBehaviour CreateTrackMixer(int inputCount) const {
        return {std::vector<TestFocusMixerBehaviour::Input>(std::size_t(inputCount))};
    }
};
