#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "roads/graph/road_cars_line.h"
#include "roads/tiles/car_state_animation.h"
#include "roads/traffic/traveller.h"

/// A route that a cut scene gives a car.
struct CarsPathComponent {
    std::vector<Ref<GraphNode>> Path;
    /// Runs at the route's last node, where the car stands until it has ended.
    std::function<Routine()> Callback;
};

/// Where a car turns. An edit of the roads may take both away meanwhile.
struct CarRotateComponent {
    Ref<GraphNode> NodeWeCame;
    Ref<RoadCarsLine> OldCarLine;  // in whose queue it stays until it is through

    const RoadLines& NeighborLines() const { return OldCarLine->GetNeighborsLinesForPoint(NodeWeCame.Get()); }
};

/// A car. `CarsSpawnSystem` makes it, lines drive it, and `CarsRotateSystem` takes it from one to the next.
class CarEntity final : public Traveller {
public:
    static constexpr std::string_view DefaultCarName = ReservedName;
    static constexpr float CarSpeed = 2;

    float CarDistance = 1.5f;  // from one to the next in a queue
    CarStateAnimation StateAnimationAnimation = CarStateAnimation::None;
    std::optional<CarsPathComponent> PathComponent;  // until `CarsPathSystem` takes it
    CarRotateComponent RotateComponent;

    /// Answers whether it is there.
    bool DriveTowards(Vec2 point, float speed);
    /// Driving or braking; nothing happens when it shows that already.
    void Show(CarStateAnimation state);

    void SetSortingOrder();
    int SpriteSortingOrder() const;
    int SpriteSortingLayerId() const;

    void LeaveQueue() override;
};
