#include "roads/traffic/traveller.h"

#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/motion/animator.h"
#include "engine/render/components/sprite_renderer.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "world/map_system.h"

Traveller::Traveller() : Transform(&MapSystem::CarsAndCitizen().AddChild(std::string(ReservedName))) {
    // Cars and walkers are drawn a little lower than where they move: nodes and lanes lie above the middles of the
    // tiles, but wheels and feet belong on the ground.
    constexpr Vec2 Ground(0, -0.11f);
    Transform->SetActive(false);
    Object& picture = Transform->AddChild("picture");
    picture.SetPosition(Ground);
    SpriteRenderer = &picture.Add<::SpriteRenderer>();
    SpriteRenderer->SetSorting(SortingLayers::Unit, 3);
    Animator = &picture.Add<::Animator>();
}

void Traveller::Dress(const std::string& view, const AnimatorController* clips) {
    Transform->Name = _view = view;
    Animator->SetController(nullptr);  // the last clip's pictures may have gone with their world
    Animator->SetController(clips);
    SetSpriteEnable(true);
}

bool Traveller::StepTowards(Vec2 point, float speed) {
    const Vec2 way = point - Position();
    const float distance = glm::length(way);
    const float step = speed * Clock::Get().FrameTime() * CarsCitizenMoveManager::DeltaTime();
    if (step <= 0) return false;
    SetPosition(distance <= step ? point : Position() + way * (step / distance));
    return distance <= step;
}

// ---- its look

std::string Traveller::Play(std::string_view word, float speed) {
    std::string state = _view + '_';
    state += word;
    _animationSpeed = speed;
    Animator->Speed = speed * CarsCitizenMoveManager::DeltaTime();
    if (Animator->State() != state) Animator->Play(state);  // walkers keep their stride from line to line
    return state;
}

void Traveller::SetFlipX(bool isMirrored) {
    SpriteRenderer->MirrorX = isMirrored;
}
void Traveller::SetSpriteEnable(bool isEnabled) {
    SpriteRenderer->SetEnabled(isEnabled);
}

// ---- on the roads and off them

void Traveller::Appear() {
    _isPlaced = true;
    FollowTraffic();
}

void Traveller::Park() {
    RotateRoutine.Stop();
    LeaveQueue();
    IsMoveDirectly = _isPlaced = false;
    SetPosition({0, 0});
    FollowTraffic();
}

void Traveller::FollowTraffic() {
    Transform->SetActive(_isPlaced && !CarsCitizenMoveManager::IsHidden());
    Animator->Speed = _animationSpeed * CarsCitizenMoveManager::DeltaTime();
}
