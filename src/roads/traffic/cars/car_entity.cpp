#include "roads/traffic/cars/car_entity.h"

#include <utility>

#include "engine/render/components/sprite_renderer.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/tiles/road_help_service.h"

bool CarEntity::DriveTowards(Vec2 point, float speed) {
    const bool isThere = StepTowards(point, speed);
    SetSortingOrder();
    return isThere;
}

void CarEntity::Show(CarStateAnimation state) {
    if (std::exchange(StateAnimationAnimation, state) != state) CarsCitizenMoveManager::PlayAnimation(*this, 1);
}

void CarEntity::SetSortingOrder() {
    SpriteRenderer->SetSortingOrder(RoadHelpService::GetSortingOrder(Position()));
}
int CarEntity::SpriteSortingOrder() const {
    return SpriteRenderer->SortingOrder();
}
int CarEntity::SpriteSortingLayerId() const {
    return SpriteRenderer->SortingLayer();
}

void CarEntity::LeaveQueue() {
    const Ref<RoadCarsLine> line = std::exchange(Line, nullptr);
    if (!line) return;
    std::erase(line->CarsMoveToPoint1, this);
    std::erase(line->CarsMoveToPoint2, this);
    line->RefreshCarsPoint();
}
