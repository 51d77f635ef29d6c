#pragma once
#include <string>
#include <string_view>

#include "engine/scene/object.h"
#include "roads/tiles/side.h"

class Animator;
class AnimatorController;
class RoadCarsLine;
class SpriteRenderer;

/// Base of cars and walkers: an object on the map that steps towards a point. A traveller is only seen on the roads,
/// not in its pool, nor while it waits for a place.
class Traveller : public Watched {
public:
    /// The object's name while a car or walker is in its pool, or on its way there.
    static constexpr std::string_view ReservedName = "reserved";

    Ref<Object> Transform;
    Ref<::SpriteRenderer> SpriteRenderer;
    Ref<::Animator> Animator;

    float Speed = 0;  // world units in a second
    Side MoveSide = Side::None;
    Vec2 MovePoint{0, 0};         // where the line takes the traveller
    Ref<RoadCarsLine> Line;       // in whose queue the traveller is
    bool IsMoveDirectly = false;  // a routine moves the traveller, not the line
    RoutineHandle RotateRoutine;  // takes the traveller through a node

    const std::string& Name() const { return Transform->Name; }
    bool IsReserved() const { return Name() == ReservedName; }
    void Reserve() { Transform->Name = ReservedName; }
    /// Makes the traveller a car or walker of the kind `view`. The names of its clips begin with that word.
    void Dress(const std::string& view, const AnimatorController* clips);

    Vec2 Position() const { return Transform->Position(); }
    void SetPosition(Vec2 position) { Transform->SetPosition(position); }
    /// Goes one frame's way towards a point, unless the traffic is paused. Returns whether the traveller has arrived.
    bool StepTowards(Vec2 point, float speed);

    /// Plays the clip of the traveller's kind whose name ends with `word`, and answers the clip's whole name.
    std::string Play(std::string_view word, float speed);
    void SetFlipX(bool isMirrored);
    void SetSpriteEnable(bool isEnabled);

    bool IsPlaced() const { return _isPlaced; }
    /// Shows the traveller once it has a place on a road.
    void Appear();
    /// Takes the traveller off the roads: out of its turn and its queue, to wait unseen at the origin.
    void Park();
    /// Pauses, hides or shows the traveller along with the whole traffic.
    void FollowTraffic();
    virtual void LeaveQueue() = 0;

protected:
    Traveller();

private:
    std::string _view;
    float _animationSpeed = 1;  // while the traffic runs
    bool _isPlaced = false;
};
