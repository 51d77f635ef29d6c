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
    /// Runs at the route's last node, where the car stands until the callback has ended.
    std::function<Routine()> Callback;
};

/// The node where a car turns, and the road on which it came. An edit of the roads may delete both during the turn.
struct CarRotateComponent {
    Ref<GraphNode> NodeWeCame;
    Ref<RoadCarsLine> OldCarLine;  // in whose queue the car stays until it is through

    const RoadLines& NeighborLines() const { return OldCarLine->GetNeighborsLinesForPoint(NodeWeCame.Get()); }
};

/// A car. `CarsSpawnSystem` makes it, `RoadCarsLine` drives it along a straight road, and `CarsRotateSystem` takes it
/// from one road to the next.
class CarEntity final : public Traveller {
public:
    static constexpr std::string_view DefaultCarName = ReservedName;
    static constexpr float CarSpeed = 2;

    float CarDistance = 1.5f;  // from one car to the next in a queue
    CarStateAnimation StateAnimationAnimation = CarStateAnimation::None;
    std::optional<CarsPathComponent> PathComponent;  // a new route, until `CarsPathSystem` takes it
    CarRotateComponent RotateComponent;

    /// Drives one frame's way towards a point, and answers whether the car has arrived.
    bool DriveTowards(Vec2 point, float speed);
    /// Shows the car driving or braking, unless it is shown so already.
    void Show(CarStateAnimation state);

    void SetSortingOrder();
    int SpriteSortingOrder() const;
    int SpriteSortingLayerId() const;

    void LeaveQueue() override;
};
