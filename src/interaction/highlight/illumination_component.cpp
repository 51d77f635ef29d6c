/*
 * Three ways to highlight an object, each begun by `Start` and ended by `Stop`. The glow moves the
 * object to another layer and shares one fade with all glowing objects, so its `Stop` depends on
 * who else is lit. The other two play a clip on the object's animator, which stays disabled until
 * the first `Start`.
 */
#include "interaction/highlight/illumination_component.h"

#include "engine/motion/animator.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/scene.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/effects/outline_renderer.h"
#include "interaction/interaction_system.h"

// ---- the glow

OutlineIlluminationComponent::~OutlineIlluminationComponent() {
    _stopping.Stop();
    MoveToLayer(_defaultLayer);  // the object may serve another unit next
}

void OutlineIlluminationComponent::MoveToLayer(int layer) {
    if (!_target) return;
    const int before = _target->Layer;
    // Only pictures on the object's own layer follow it; those that were put on another layer stay
    // there, and so are not lost on the way back.
    for (SpriteRenderer* picture : _target->AllBelow<SpriteRenderer>(true))
        if (picture->GetObject().Layer == before) picture->GetObject().Layer = layer;
    _target->Layer = layer;
}

void OutlineIlluminationComponent::Start(bool loop) {
    if (!_target) return;
    // Show the glow before moving the object: this ends a running fade, which would return the object to its own layer.
    OutlineRenderer& glow = InteractionSystem::OutlineRenderer();
    glow.Show();
    std::erase(glow.Lit, this);
    glow.Lit.emplace_back(this);
    MoveToLayer(Layers::Highlight);
    // The timer of an earlier `Start` would end this highlight too soon.
    _stopping.Stop();
    if (!loop) _stopping = SceneNavigator::StartCoroutine(StopLater());
}

Routine OutlineIlluminationComponent::StopLater() {
    constexpr double HighlightTimeSec = 3;
    co_await Seconds(HighlightTimeSec);
    Stop();
}

void OutlineIlluminationComponent::Stop() {
    _stopping.Stop();
    OutlineRenderer& glow = InteractionSystem::OutlineRenderer();
    // Entries whose component is gone are dropped too, or the list would never become empty and
    // the glow never fade.
    std::erase_if(glow.Lit, [this](const auto& one) { return !one || one == this; });
    // Others still glow, so the shared fade must not run; this object just leaves the layer at
    // once.
    if (!glow.Lit.empty()) return MoveToLayer(_defaultLayer);
    // The last object stays on the layer until the fade ends, or its glow would vanish at once.
    // The component may be destroyed before that, hence the `Ref`.
    glow.Hide([self = Ref<OutlineIlluminationComponent>(this)] {
        if (self) self->MoveToLayer(self->_defaultLayer);
    });
}

// ---- a clip

AnimatorIlluminationComponent::AnimatorIlluminationComponent(const Object& target) : _animator(target.Get<Animator>()) {
    if (_animator) _animator->SetEnabled(false);
}

void AnimatorIlluminationComponent::Start(bool loop) {
    if (!_animator) return;
    _isLooping = loop;
    _animator->SetEnabled(true);
    _animator->Play("UnitHighlight");
    _playing.Stop();
    if (loop) _playing = SceneNavigator::StartCoroutine(Play());
}

Routine AnimatorIlluminationComponent::Play() {
    while (_animator) {
        co_await NextFrame();
        // The animator may have gone during the wait, so it is checked again before use.
        if (!_animator || _animator->NormalisedTime() < 1) continue;
        if (!_isLooping) break;
        _animator->Play("UnitHighlight");
    }
    if (_animator) _animator->SetEnabled(false);
}

// A looping clip only loses its flag here; `Play` sees that at the clip's end and disables the
// animator. A clip that does not loop has no routine, so it is cut off at once.
void AnimatorIlluminationComponent::Stop() {
    if (!std::exchange(_isLooping, false) && _animator) _animator->SetEnabled(false);
}

ResourceIlluminationComponent::ResourceIlluminationComponent(const Object& target) : _animator(target.Get<Animator>()) {
    if (_animator) _animator->SetEnabled(false);
}
void ResourceIlluminationComponent::Start(bool) {
    if (!_animator) return;
    _animator->SetEnabled(true);
    _animator->Play("UnitHighlight");
}
// The animator stays enabled, unlike in the other component.
void ResourceIlluminationComponent::Stop() {
    if (_animator) _animator->Play("UnitHighlight", 1);
}
