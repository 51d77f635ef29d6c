#include "roads/traffic/car_citizen_animation_system.h"

#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "roads/traffic/cars/car_entity.h"
#include "roads/traffic/citizens/citizen_entity_base.h"

namespace {

struct CarClip {
    std::string_view Word;
    bool IsMirrored;
};

CarClip GetCarNameByState(CarStateAnimation state, Side side) {
    using enum CarStateAnimation;
    const bool isFromBehind = side == Side::Up || side == Side::Left;
    const bool goesRight = side == Side::Up || side == Side::Right;
    switch (state) {
        case Walk:
            return {isFromBehind ? "walk_back" : "walk", goesRight};
        case Brake:
            return {isFromBehind ? "brake_back" : "brake", goesRight};
        case RotateUpRight:
        case RotateLeftDown:
            return {"turn_bot_side", state == RotateLeftDown};
        case RotateLeftUp:
        case RotateUpLeft:
            return {"turn_bot_top", state == RotateUpLeft};
        case RotateRightDown:
        case RotateDownRight:
            return {"turn_top_bot", state == RotateDownRight};
        case RotateDownLeft:
        case RotateRightUp:
            return {"turn_top_side", state == RotateRightUp};
        case None:
            break;
    }
    return {};
}

}  // namespace

float CarCitizenAnimationSystem::PlayAnimation(CarEntity& car, float speed) {
    const CarClip clip = GetCarNameByState(car.StateAnimationAnimation, car.MoveSide);
    if (clip.Word.empty()) return 0;
    car.SetFlipX(clip.IsMirrored);
    return ContentManager::LoadedBundles<AnimationsList>().GetAnimationTimeInfo(car.Play(clip.Word, speed));
}

void CarCitizenAnimationSystem::PlayAnimation(CitizenEntityBase& entity, float speed, Side setSide) {
    constexpr std::string_view Words[][2] = {// by `CitizenAnimationState`
                                             {"walk", "walk_back"},
                                             {"stop_pause", "stop_pause_back"},
                                             {"run", "run_back"}};
    const Side side = setSide == Side::None ? entity.MoveSide : setSide;
    const bool isFromBehind = side != Side::Right && side != Side::Down;
    entity.SetFlipX(side == Side::Left || side == Side::Right);
    entity.Play(Words[int(entity.AnimationState)][isFromBehind], speed);
}
