/*
 * Registers the guidance component types, then hands Operations two questions and one action for
 * scripts. Each handler reads the live objects when it is called, so an answer shows the state of
 * that moment. Both questions answer in JSON and pass their numbers through one rounding helper,
 * which keeps tiny float differences out of the scripts' comparisons.
 */
#include "ui/framework/guidance/guidance_start.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/perch.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/tutorial_focus.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"
#include "ui/framework/ui_system.h"

namespace {

// For example, 1.23456 becomes 1.23, and -0.001 becomes 0 and not -0.0.
double Hundredths(float value) {
    return std::round(double(value) * 100) / 100 + 0.0;  // adding 0 turns -0 into 0
}

/// Tells where the hand, the finger or an arrow stands in the world or on its canvas.
Json PoseOfGuide(const Words& words) {
    const Object* object = Sight::Find(words.Text(0));
    if (!object) return {{"seen", false}};
    const Image* image = object->Get<Image>();
    const CanvasGroup* group = object->GetAbove<CanvasGroup>();
    // An object without an image or a canvas group above it counts as seen. A perch hides what
    // sits on it through the alpha of its CanvasGroup, which is why the group is asked too.
    return {{"seen", (!image || image->Alpha() > 0) && (!group || group->Alpha() > 0)},
            {"x", Hundredths(object->WorldPosition().x)},
            {"y", Hundredths(object->WorldPosition().y)},
            {"scale", Hundredths(object->Scale().x)}};
}

Json StateOfSpotlight() {
    // The spotlight must already exist here, since the pointer is followed without a check.
    const TutorialFocusV2& focus = *UISystem::TutorialFocus();
    Json state{{"on", focus.IsEnabled()}};
    // Values of other kinds than float are left out of the answer.
    for (const auto& [name, value] : focus.Get<Image>()->GetMaterial()->Values())
        if (const float* number = std::get_if<float>(&value)) state[name] = Hundredths(*number);
    return state;
}

}  // namespace

void StartGuidance() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<Perch>();
    types.Register<PointerElement>();
    types.Register<FingerPointer>();
    types.Register<UiArrow>();
    types.Register<WorldArrow>();
    types.Register<RaycastBlocker>();
    types.Register<TutorialFocus>();
    types.Register<TutorialFocusV2>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("spotlight", StateOfSpotlight);
    operations.AddQuestion("guide OBJECT", PoseOfGuide);
    operations.AddAction("arrows-away", [] {
        UiArrowService::Reset();
        WorldArrowService::Reset();
    });
}
