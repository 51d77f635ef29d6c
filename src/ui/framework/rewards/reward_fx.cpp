/*
 * Sends a pooled icon on its flight. `Play` drops an earlier sequence, resets the look that the
 * last flight left, builds the timeline in `Flight` and, at its end, returns the icon to the pool
 * before it runs the callback. `DestroyObject` completes the sequence instead of killing it, so
 * that an early return still counts as a landing.
 */
#include "ui/framework/rewards/reward_fx.h"

#include "engine/render/components/trail.h"
#include "ui/framework/effects/tween_helper.h"

namespace {
constexpr const char *GlowIntensity = "_Intensity", *GlowRadius = "_Radius";
constexpr float FullGlow = 5, TakeOff = 0.6f, FlightSeconds = 1.5f, Instant = 0.01f;
}  // namespace

void RewardFX::Params::CopyLookOf(const Image& icon) {
    sprite = icon.Sprite();
    size = icon.Area().Size();
    startPosition = icon.Area().WorldBounds().Center();
    source = &icon;
}

void RewardFX::InitialInitialize() {
    // Each icon has a material of its own, so dimming one trail in flight leaves the others
    // bright.
    _trailMaterial = std::make_unique<Material>("VFX/Glow");
    _iconTrail->SetMaterial(_trailMaterial.get());
}

void RewardFX::DestroyObject() {
    _sequence.Complete();
    _wait.reset();
    GetObject().SetActive(false);
}

void RewardFX::Play(Params params, Image* screenDarkener) {
    _sequence.Kill();
    // Held until `DestroyObject` resets it; a flight without a source image sets none up.
    if (params.source) _wait.emplace(params.source.Get());
    TakeStartPlace(params);
    _sequence = Flight(params, screenDarkener);
    _sequence.EndWith(*this).Call([this, callback = std::move(params.callback)] {
        PoolObjectsManager::DestroyInstance(this);
        if (callback) callback();
    });
}

void RewardFX::TakeStartPlace(const Params& params) {
    GetObject().SetScale(1);
    _animationImage->SetSprite(params.sprite.Get());
    _animationImage->Area().SetSize(params.size);
    for (Image* part : {_animationImage.Get(), _shine.Get(), _sparks.Get()})
        part->GetObject().SetWorldPosition(params.startPosition);
    _shine->GetObject().SetActive(params.isNeedGlow);
    _sparks->GetObject().SetActive(params.isNeedGlow);
    _iconTrail->Clear();
    // The flight fades this to 0, so without the reset a reused icon would have a dark trail.
    _trailMaterial->Set(GlowIntensity, FullGlow);
}

Sequence RewardFX::Flight(const Params& params, Image* screenDarkener) {
    Object& icon = _animationImage->GetObject();
    Sequence flight;
    // The icon starts to swell at once, say from 100 towards 120, takes off at 0.6 s and lands at
    // 0.6 + 1.5 = 2.1 s. The darkening reaches 0.3 at 0.5 s and is gone at the landing.
    flight.Insert(0, FadeTo(screenDarkener, 0.3f, 0.5f).Ease(Ease::OutBack))
        .Insert(0, SizeTo(icon, 1.2f * params.size, 1).Ease(Ease::OutBack))
        .Insert(TakeOff, TweenHelper::FlyToTarget(icon, params.destinationPosition, 60, FlightSeconds, _easeFlySpeed))
        .Insert(TakeOff, SizeTo(icon, Vec2(0.5f), FlightSeconds).Ease(_easeFlyScale))
        .Insert(TakeOff, ChangeParameter(_trailMaterial.get(), GlowIntensity, 0.f, FlightSeconds).Ease(Ease::InBack))
        .Insert(TakeOff, FadeTo(screenDarkener, 0, FlightSeconds).Ease(Ease::InOutCubic));
    if (params.isNeedGlow) AddGlow(flight);
    return flight.Call([this] { _iconTrail->Clear(); }).Wait(2 * Instant);
}

void RewardFX::AddGlow(Sequence& flight) {
    Material* sparks = Materials::Get().Find("RewardSparks");  // one material for all icons, which flare up together
    // The flare takes 0.5 s to rise and 1 s to die. The step appended at the end leaves the radius
    // at 3.5, from which the next flight narrows it to 1.
    flight.Insert(0, ChangeParameter(sparks, GlowIntensity, FullGlow, 0.5f))
        .Insert(0, ChangeParameter(sparks, GlowRadius, 1.f, 1).Ease(Ease::OutCubic))
        .Insert(0.5f, ChangeParameter(sparks, GlowIntensity, 0.f, 1))
        .Insert(0, FadeTo(_shine, 1, 0.3f).From(0.f))
        .Insert(0, RotateBy(_shine, -60, 1.5f).Ease(Ease::Linear))
        .Insert(TakeOff, FadeTo(_shine, 0, 0.6f))
        .Append(ChangeParameter(sparks, GlowRadius, 3.5f, Instant));
}

void RewardFX::Describe(Fields<RewardFX>& f) {
    f("animationImage", &RewardFX::_animationImage);
    f("sparks", &RewardFX::_sparks);
    f("shine", &RewardFX::_shine);
    f("iconTrail", &RewardFX::_iconTrail);
    f("easeFlySpeed", &RewardFX::_easeFlySpeed);
    f("easeFlyScale", &RewardFX::_easeFlyScale);
}
