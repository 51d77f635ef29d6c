#pragma once
#include "roads/tiles/side.h"

class CarEntity;
class CitizenEntityBase;

/// Chooses the clip that shows what a car or walker does. Each is drawn for two directions, and mirrored for the rest.
namespace CarCitizenAnimationSystem {

/// Answers the clip's length in seconds, 0 when there is no such clip.
float PlayAnimation(CarEntity& car, float speed);
/// Without a side the walker faces where he goes.
void PlayAnimation(CitizenEntityBase& entity, float speed, Side setSide = Side::None);

}  // namespace CarCitizenAnimationSystem
