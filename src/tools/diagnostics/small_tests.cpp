/*
 * Holds three small components that start their work from OnStart or OnEnable. One runs a
 * coroutine that keeps writing the measured frame rate into a label, one plays a size punch on an
 * image whenever it is enabled, and one fills its own object with model copies that differ in
 * their set of animations. They share no state, and each takes its inputs from the fields bound in
 * its Describe.
 */
#include "tools/diagnostics/small_tests.h"

#include <cmath>

#include "engine/core/clock.h"
#include "engine/motion/animator.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

// ---- frames in a second

void MobileUtilsScript::OnStart() {
    Start(Measure(this));
}

// Divides the frames counted by the real time that passed, since a wait can last longer than a
// second: 62 frames in 1.03 seconds give 60. The object may be gone after the wait, so `self` is
// tested again before it is used.
Routine MobileUtilsScript::Measure(Ref<MobileUtilsScript> self) {
    while (self) {
        const std::int64_t frame = Clock::Get().Frame();
        const double time = Clock::Get().RealTime();
        co_await Seconds(1);
        if (!self) co_return;
        const double frames = double(Clock::Get().Frame() - frame);
        self->_fps = fmt::format("FPS: {}", std::lround(frames / (Clock::Get().RealTime() - time)));
        self->_guistyle->SetText(self->_fps);
    }
}

void MobileUtilsScript::Describe(Fields<MobileUtilsScript>& f) {
    f.Base<Component>();
    f("_guistyle", &MobileUtilsScript::_guistyle);
    f("_framesPerSec", &MobileUtilsScript::_framesPerSec);
    f("Frequency", &MobileUtilsScript::Frequency);
}

// ---- a punch

void DOTHelperTest::OnStart() {
    // Anchors and position are relative to a parent, so the copy covers the image exactly when
    // both have equal parent rectangles.
    const RectTransform& area = imageTop->Area();
    Object& copy = GetObject().AddChild(imageTop->GetObject().Name + " copy");
    auto& place = copy.GetOrAdd<RectTransform>();
    place.SetAnchors(area.GetAnchors());
    place.SetPivot(area.Pivot());
    place.SetSizeDelta(area.SizeDelta());
    place.SetAnchoredPosition(area.AnchoredPosition());
    _tempImage1 = &copy.Add<Image>();
    _tempImage1->SetSprite(imageTop->Sprite());
    _tempImage1->SetColor(imageTop->Color());
    copy.SetFirst();
}

void DOTHelperTest::OnEnable() {
    // Ends the last run first, so that two punches never scale the image at once.
    _seq.Kill();
    _seq = Sequence().Append(Animation());
}

Sequence DOTHelperTest::Animation() const {
    // Two vibrations make one swing, spread over the duration: 3 swings in 1 second give 6, and in
    // 4 seconds 1.5, cut to 1.
    const float vibrato = std::trunc(2 * float(ocelations) / duration);
    return Sequence().Append(
        PunchScale(*imageTop, Vec2(mainAnimationScale), duration, {.Vibrato = vibrato}).Ease(Ease::OutCubic));
}

// Needs the copy that OnStart makes.
void DOTHelperTest::ParamsReset() {
    _tempImage1->GetObject().SetScale(1);
    _tempImage1->SetColor({});
    _tempImage1->GetObject().SetActive(false);
}

void DOTHelperTest::Describe(Fields<DOTHelperTest>& f) {
    f.Base<Component>();
    f("imageTop", &DOTHelperTest::imageTop);
    f("mainAnimationScale", &DOTHelperTest::mainAnimationScale);
    f("duration", &DOTHelperTest::duration);
    f("ocelations", &DOTHelperTest::ocelations);
    f.Method("ParamsReset", &DOTHelperTest::ParamsReset);
}

// ---- sets of animations

void InstancePrefabsByKey::OnStart() {
    // Overrides any parent that a template has set.
    _parent = &GetObject();
    for (const std::string& animations : _animatorOverrideController) {
        Object* copy = Templates::Get().Create(_model, _parent.Get());
        // A failure ends the whole loop: earlier copies stay, and later sets get none.
        if (!copy) return;
        copy->Name = animations;
        Animator* animator = copy->Children().empty() ? nullptr : copy->Children().front()->Get<Animator>();
        if (!animator) return Log::Error("template {}: its first child has no animator", _model);
        animator->SetController(animations);
    }
}

void InstancePrefabsByKey::Describe(Fields<InstancePrefabsByKey>& f) {
    f.Base<Component>();
    f("_parent", &InstancePrefabsByKey::_parent);
    f("_model", &InstancePrefabsByKey::_model);
    f("_animatorOverrideController", &InstancePrefabsByKey::_animatorOverrideController);
}
