#pragma once
#include "roads/tiles/side.h"

class CarEntity;
class CitizenEntityBase;

/// Chooses the clip that shows what a car or walker does. Each clip is drawn for two directions, and mirrored for the
/// rest.
namespace CarCitizenAnimationSystem {

/// Plays the clip for what a car does, and answers its length in seconds, 0 without a clip.
float PlayAnimation(CarEntity& car, float speed);
/// Plays the clip for what a walker does. Without `setSide` the walker faces where they go.
void PlayAnimation(CitizenEntityBase& entity, float speed, Side setSide = Side::None);

}  // namespace CarCitizenAnimationSystem
