#pragma once
#include <cstdint>
#include <functional>

#include "gamedata/life/sex_and_age.h"
#include "roads/traffic/traveller.h"

enum class CitizenAnimationState { Walk, Stop, Run };

/// What a class of walkers needs to set up a walker who leaves the pool. Each class derives its own.
struct CitizenEntityParams {
    virtual ~CitizenEntityParams() = default;
};

/// Anyone who walks the pavements: citizens, scouts, story characters. A new class of walkers derives from this, and is
/// paused, hidden and turned with all others:
///
///     if (auto* sailor = CarsCitizenMoveManager::CitizenSpawnedSystem().CreateCitizen<Sailor>(data))
///         CarsCitizenMoveManager::CarsCitizenMoveSystem().AddCitizen(*sailor);
class CitizenEntityBase : public Traveller {
public:
    static constexpr std::string_view DefaultCitizenName = ReservedName;
    /// The distance from the road's middle to the pavement's middle.
    static constexpr float NodeDistance = 1.2f;

    float RunSpeed = 0;
    bool IsCanRun = false, IsRun = false;
    ::Age Age = ::Age::Adult;
    ::Sex Sex = ::Sex::Woman;
    CitizenAnimationState AnimationState = CitizenAnimationState::Stop;
    std::int64_t LastWishTime = 0;
    std::function<void()> CallbackSetNewLine;  // runs once, when the walker next gets onto a line

    /// Called when the walker has left the pool, and the fields of this class are set.
    virtual void Initialize(const CitizenEntityParams&) {}
    /// Called when the walker goes back into the pool.
    virtual void CleanUp() {}
    /// Called at every step of the walker, to keep their bubble's place in the order of drawing.
    virtual void SortingOrderChange(Vec2 /*movePoint*/) {}
    /// Called when the player begins or stops placing a building or editing the city.
    virtual void OnTrafficPaused(bool /*isPaused*/) {}

    /// Moves the walker towards a point for one frame. True when they have arrived.
    bool WalkTowards(Vec2 point);
    /// Puts the walker into the order of drawing, on their way to `movePoint`.
    void Move(Vec2 movePoint);
    /// The walker's place in the order of drawing, measured as for cars, which pass in front of one pavement and behind
    /// the other; 0 without a road beside the walker.
    int GetSortingOrder(Vec2 movePoint) const;

    /// Shows the walker walking or running. Without `facing` they face where they go.
    void ShowWalking(Side facing = Side::None);
    void ShowStanding(Side facing);
    /// Lets the walker run or walk from now on, even in a turn.
    void SetRunning(bool isRunning);

    /// The side of the road on which the walker is; `middle` lies in the middle of that road.
    Side WalkwaySide(Vec2 middle) const;
    /// The point where the pavements on two sides of a tile meet.
    static Vec2 WalkwayCorner(Vec2 middle, Side one, Side other) {
        return middle + (FactsOf(one).Direction + FactsOf(other).Direction) * NodeDistance;
    }

    void LeaveQueue() override;

protected:
    CitizenEntityBase();

private:
    Side _facing = Side::None;  // as the walker was last shown
};
