#pragma once
#include <string>
#include <string_view>

#include "engine/scene/object.h"
#include "roads/tiles/side.h"

class Animator;
class AnimatorController;
class RoadCarsLine;
class SpriteRenderer;

/// What cars and walkers have in common: an object on the map that steps towards a point. It is seen only while it is
/// on the roads, not in its pool and not while it waits for a place.
class Traveller : public Watched {
public:
    /// The name of one that is in its pool, or on its way there.
    static constexpr std::string_view ReservedName = "reserved";

    Ref<Object> Transform;
    Ref<::SpriteRenderer> SpriteRenderer;
    Ref<::Animator> Animator;

    float Speed = 0;  // world units in a second
    Side MoveSide = Side::None;
    Vec2 MovePoint{0, 0};         // where its line takes it
    Ref<RoadCarsLine> Line;       // in whose queue it is
    bool IsMoveDirectly = false;  // a routine moves it, not its line
    RoutineHandle RotateRoutine;  // takes it through a node

    const std::string& Name() const { return Transform->Name; }
    bool IsReserved() const { return Name() == ReservedName; }
    void Reserve() { Transform->Name = ReservedName; }
    /// Becomes one of this kind, whose clips begin with its name.
    void Dress(const std::string& view, const AnimatorController* clips);

    Vec2 Position() const { return Transform->Position(); }
    void SetPosition(Vec2 position) { Transform->SetPosition(position); }
    /// One frame's way, which is none while the traffic is paused. Answers whether it is there.
    bool StepTowards(Vec2 point, float speed);

    /// Plays its kind's clip with this ending, and answers the clip's name.
    std::string Play(std::string_view word, float speed);
    void SetFlipX(bool isMirrored);
    void SetSpriteEnable(bool isEnabled);

    bool IsPlaced() const { return _isPlaced; }
    /// A line has taken it.
    void Appear();
    /// Ends its turn, leaves its queue, and waits unseen at the origin.
    void Park();
    /// Takes over whether the traffic is paused or hidden.
    void FollowTraffic();
    virtual void LeaveQueue() = 0;

protected:
    Traveller();

private:
    std::string _view;
    float _animationSpeed = 1;  // while the traffic runs
    bool _isPlaced = false;
};
