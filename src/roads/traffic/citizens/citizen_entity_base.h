#pragma once
#include <cstdint>
#include <functional>

#include "gamedata/life/sex_and_age.h"
#include "roads/traffic/traveller.h"

enum class CitizenAnimationState { Walk, Stop, Run };

/// What a class of walkers wants to know when one leaves the pool.
struct CitizenEntityParams {
    virtual ~CitizenEntityParams() = default;
};

/// Anyone who walks the pavements: citizens, scouts, story characters. A new class of them derives from this, and is
/// paused, hidden and turned with all others:
///
///     if (auto* sailor = CarsCitizenMoveManager::CitizenSpawnedSystem().CreateCitizen<Sailor>(data))
///         CarsCitizenMoveManager::CarsCitizenMoveSystem().AddCitizen(*sailor);
class CitizenEntityBase : public Traveller {
public:
    static constexpr std::string_view DefaultCitizenName = ReservedName;
    /// From the middle of the road to the middle of the pavement.
    static constexpr float NodeDistance = 1.2f;

    float RunSpeed = 0;
    bool IsCanRun = false, IsRun = false;
    ::Age Age = ::Age::Adult;
    ::Sex Sex = ::Sex::Woman;
    CitizenAnimationState AnimationState = CitizenAnimationState::Stop;
    std::int64_t LastWishTime = 0;
    std::function<void()> CallbackSetNewLine;  // runs once, when a line takes him next

    /// He has left the pool, and all of the above is set.
    virtual void Initialize(const CitizenEntityParams&) {}
    /// He goes back into it.
    virtual void CleanUp() {}
    /// At every step, for what is drawn with him.
    virtual void SortingOrderChange(Vec2 /*movePoint*/) {}
    /// The player begins to place or edit, or is done.
    virtual void OnTrafficPaused(bool /*isPaused*/) {}

    /// One frame's way, walking or running. Answers whether he is there.
    bool WalkTowards(Vec2 point);
    /// Takes his place in the order of drawing, on his way to that point.
    void Move(Vec2 movePoint);
    /// By the same measure as cars, which pass in front of one pavement and behind the other; 0 without a road beside
    /// him.
    int GetSortingOrder(Vec2 movePoint) const;

    /// Without a side he faces where he goes.
    void ShowWalking(Side facing = Side::None);
    void ShowStanding(Side facing);
    /// From now on, also in the middle of a turn.
    void SetRunning(bool isRunning);

    /// On which side of the road through that point he walks.
    Side WalkwaySide(Vec2 middle) const;
    /// Where the pavements on two sides of a tile meet.
    static Vec2 WalkwayCorner(Vec2 middle, Side one, Side other) {
        return middle + (FactsOf(one).Direction + FactsOf(other).Direction) * NodeDistance;
    }

    void LeaveQueue() override;

protected:
    CitizenEntityBase();

private:
    Side _facing = Side::None;  // as he was last shown
};
