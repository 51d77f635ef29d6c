/*
 * Draws the contents of bubbles over buildings, from idle and ready to running and orders. States
 * with particles borrow them from the scene's pool, hold at most one at a time and give it back,
 * so radiance and snoring letters use the same slot. The running state works out its label and bar
 * from the end time on each update instead of counting down itself.
 */
#include "units/bubbles/notification_states.h"

#include <algorithm>

#include "engine/motion/motion.h"
#include "engine/render/components/mesh_renderer.h"
#include "engine/render/components/particles.h"
#include "engine/render/text/text_renderer.h"
#include "foundation/lookups/counted_words.h"
#include "server/time/unix_time.h"
#include "units/parts/fitted_sprite.h"
#include "world/map_system.h"
#include "world/pools/unit_particle_scene_pool.h"

void NotificationState::Describe(Fields<NotificationState>& f) {
    f.Base<Component>();
    f("anchor", &NotificationState::_anchor);
}

Object* NotificationState::TakeParticle(ParticleType type) {
    // A particle already held is returned whatever `type` asks for; it must be released first to
    // change the kind.
    if (_particle) return _particle.Get();
    _pool = &MapSystem::ParticlesScenePool();
    _type = type;
    _particle = _pool->AllocateParticle(type, *_anchor);
    return _particle.Get();
}

void NotificationState::ReleaseParticle() {
    // Empties the slot first, so a second release does nothing.
    Object* particle = std::exchange(_particle, nullptr).Get();
    // Particles of a bubble that is being destroyed are destroyed with it, and cannot go back to the pool.
    if (particle && _pool && !GetObject().IsDestroyed()) _pool->ReleaseParticle(_type, *particle);
}

void NotificationState::SetShine(bool isOn) {
    // Remembers the wish even when the state is not working and so takes no particle.
    _isShining = isOn;
    if (isOn && IsWorking())
        TakeParticle(ParticleType::Radiance);
    else
        ReleaseParticle();
}

// ---- idle

Routine NotificationSimpleState::Snore() {
    constexpr double Breath = 4;
    // Waits for a random time first, so that neighbouring buildings don't snore in step.
    co_await Seconds(Motion::Get().Chance.Int(0, 4));
    for (;;) {
        co_await Seconds(Breath);
        const Object* letters = TakeParticle(ParticleType::zZz);
        const auto* particles = letters ? letters->Get<ParticleSystem>() : nullptr;
        if (!particles) co_return;
        // With letters that last 2 seconds, the next ones appear 6 seconds after these: 2 of
        // display and 4 of rest.
        co_await Seconds(particles->Effect.Duration);
        ReleaseParticle();
    }
}

// ---- ready

void NotificationBaseState::Describe(Fields<NotificationBaseState>& f) {
    f.Base<NotificationState>();
    f("icon", &NotificationBaseState::_icon);
    f("iconSize", &NotificationBaseState::_iconSize);
    f("back", &NotificationBaseState::_back);
}

void NotificationBaseState::Initialize(const Params& params) {
    _icon->SetSprite(params.Icon);
    FitSprite(*_icon, _iconSize);
    _back->SetActive(params.IsNeedBack);
    // Background and shine exclude each other: an icon without its back gets the radiance.
    SetShine(!params.IsNeedBack);
}
const Sprite* NotificationBaseState::Icon() const {
    return _icon->GetSprite();
}

// ---- running

void NotificationProcessState::Describe(Fields<NotificationProcessState>& f) {
    f.Base<Component>();
    f("icon", &NotificationProcessState::_icon);
    f("iconSize", &NotificationProcessState::_iconSize);
    f("label", &NotificationProcessState::_label);
    f("bar", &NotificationProcessState::_bar);
    f("barLength", &NotificationProcessState::_barLength);
}

void NotificationProcessState::SetParams(const Params& params) {
    _endTime = params.EndTime;
    _duration = params.Duration;
    _icon->SetSprite(params.Icon);
    FitSprite(*_icon, _iconSize);
    // Fills the label and bar now, so that they don't show the previous process until the next
    // update.
    Update();
}

void NotificationProcessState::Update() {
    const std::int64_t left = std::max<std::int64_t>(UnixTime::GetRemainingTimeProcess(_endTime), 0);
    _label->Text = CountedWords::TimeLeft(left);
    // With 15 of 60 seconds left the value is 0.75, and a bar of length 80 is drawn to 60. More
    // time left than the duration gives 0, and a duration of 0 gives a full bar.
    _value = _duration > 0 ? std::max(1 - float(left) / float(_duration), 0.0f) : 1;
    _bar->SetPoints({Vec2(0, 0), Vec2(_barLength * _value, 0)});
}

const Sprite* NotificationProcessState::Icon() const {
    return _icon->GetSprite();
}
const std::string& NotificationProcessState::Text() const {
    return _label->Text;
}

// ---- orders

void OrderHouseNotificationSimpleState::Describe(Fields<OrderHouseNotificationSimpleState>& f) {
    using S = OrderHouseNotificationSimpleState;
    f.Base<NotificationState>();
    f("cloud", &S::_cloud);
    f("first", &S::_first);
    f("second", &S::_second);
    f("reward", &S::_reward);
    f("step", &S::_step);
}

void OrderHouseNotificationSimpleState::SetState(int ordersCanBeComplete, bool haveReward) {
    const bool hasOne = ordersCanBeComplete >= 1, hasTwo = ordersCanBeComplete >= 2;
    _cloud->SetActive(hasOne);
    _second->SetActive(hasTwo);
    _reward->SetActive(haveReward);
    // A single order sits in the middle; with a step of 20, two sit at -10 and 10. More than two
    // look the same as two.
    _first->SetPosition({hasTwo ? -_step / 2 : 0, _first->Position().y});
    _second->SetPosition({_step / 2, _second->Position().y});
    SetShine(hasOne);
}
