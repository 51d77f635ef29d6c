/*
 * Carries an icon from a building to the interface in two stages. The longer `Initialize` stores
 * goal and callback and plays a drop to one side; `AnimationEnd` then switches the animator off
 * and starts `Fly`. `Fly` moves the object through the world, runs the callback and hands the
 * object back to the pool.
 */
#include "ui/framework/rewards/reward_item_view.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "engine/motion/animator.h"
#include "interaction/interaction_system.h"
#include "ui/framework/rewards/fitted_icon.h"
#include "ui/framework/ui_system.h"
#include "world/map_system.h"

namespace {

constexpr float TimeToFly = 0.6f;

/// The point at `part` of the way on an arc around the world's origin: angle and distance change evenly.
Vec2 OnArc(Vec2 from, Vec2 to, float part) {
    const float start = std::atan2(from.y, from.x);
    // `remainder` picks the shorter way round: from 170 to -170 degrees the turn is 20, not -340.
    // From (1, 0) to (0, 3), the midpoint lies at 45 degrees and distance 2, about (1.41, 1.41).
    const float turn = std::remainder(std::atan2(to.y, to.x) - start, 2 * std::numbers::pi_v<float>);
    const float angle = start + turn * part;
    return Vec2(std::cos(angle), std::sin(angle)) * std::lerp(glm::length(from), glm::length(to), part);
}

}  // namespace

void RewardItemView::Initialize() {
    GetObject().SetParent(&MapSystem::Popups());
}

void RewardItemView::Initialize(const Sprite* sprite, Vec2 startPosition, Object* anchor,
                                std::function<void()> callback) {
    _anchor = anchor;
    _rewardDelegate = std::move(callback);
    ShowFittedIcon(*_droppingIcon, sprite, _iconSize);
    const bool isNeedLeft = Random::Get().Float(-1, 1) > 0;
    GetObject().SetWorldPosition(startPosition + Vec2(Random::Get().Float(-1, 1), 0));
    FitToZoom();
    GetObject().SetActive(true);
    _animator->SetEnabled(true);
    _animator->Play(isNeedLeft ? "DropLeft" : "DropRight");
}

void RewardItemView::AnimationEnd() {
    _animator->SetEnabled(false);
    Start(Fly());
}

Routine RewardItemView::Fly() {
    const Vec2 start = GetObject().WorldPosition();
    const double begun = Clock::Get().GameTime();
    // A lost anchor ends the flight early, and the callback below still runs.
    for (float t = 0; t <= 1 && _anchor; t = float(Clock::Get().GameTime() - begun) / TimeToFly) {
        FitToZoom();
        // Finds the place of the reward's counter anew in each frame, since the camera may move.
        const Vec2 onScreen = UISystem::UiCamera().WorldToScreen(_anchor->WorldPosition());
        const Vec2 counter = InteractionSystem::CameraControl().ScreenToWorldPoint(onScreen);
        // The drop leaves the icon away from the object's origin. Subtracting that offset at the
        // current scale brings the icon, not the origin, to the counter. `t * t` starts slowly: at
        // half the time, a quarter of the way is done.
        GetObject().SetWorldPosition(OnArc(start, counter - _iconTrans->Position() * GetObject().Scale().x, t * t));
        co_await NextFrame();
    }
    // Emptied before the call, so that the callback does not stay with the pooled object.
    if (const auto landed = std::exchange(_rewardDelegate, {})) landed();
    PoolObjectsManager::DestroyInstance(this);
}

void RewardItemView::FitToZoom() {
    const Camera* camera = InteractionSystem::CameraControl().GetCamera();
    // A camera size of 5 or less, or no camera, gives 0.6; a size of 10 gives 1.
    GetObject().SetScale(0.6f + 0.08f * std::max(0.f, camera ? camera->Size - 5 : 0));
}

void RewardItemView::Describe(Fields<RewardItemView>& f) {
    f("iconTrans", &RewardItemView::_iconTrans);
    f("droppingIcon", &RewardItemView::_droppingIcon);
    f("iconSize", &RewardItemView::_iconSize);
    f("animator", &RewardItemView::_animator);
    f.Method("AnimationEnd", &RewardItemView::AnimationEnd);
}
