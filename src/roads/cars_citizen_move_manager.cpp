/*
 * Ties the road graph to the traffic systems and drives both through the life of a world. `Load`
 * starts a routine that calls `Step` once a frame, `CreateGraph` builds the lines and fills them
 * with cars and citizens, and `Unload` takes everything down. Edits of the roads change the graph
 * at once but only set a flag for the traffic; cars and citizens whose line is gone are placed
 * anew by a later step, or when the traffic is shown again. Pausing and hiding are two separate
 * states, and both go through `Set`.
 */
#include "roads/cars_citizen_move_manager.h"

#include <utility>

#include "economy/events/event_listener.h"
#include "engine/core/clock.h"
#include "foundation/lifecycle/play_state.h"
#include "interaction/rearranging.h"
#include "roads/traffic/car_citizen_animation_system.h"
#include "roads/traffic/cars/cars_path_system.h"
#include "roads/traffic/cars/cars_rotate_system.h"
#include "roads/traffic/cars/cars_spawn_system.h"
#include "roads/traffic/cars_citizen_move_system.h"
#include "roads/traffic/citizens/citizen_path_system.h"
#include "roads/traffic/citizens/citizen_rotate_system.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "roads/wishes/citizen_ad_system.h"
#include "roads/wishes/citizen_wishes_system.h"

/// The systems of the traffic. Those that move cars and citizens stand last, to be destroyed first: their routines have
/// to end before the cars and citizens do.
struct CarsCitizenMoveManager::Systems {
    CarsSpawnSystem Cars;
    CitizenSpawnSystem Citizens;
    ::CarsPathSystem CarRoutes;
    ::CitizenPathSystem CitizenRoutes;
    ::CarsCitizenMoveSystem Move;
    CarsRotateSystem CarTurns;
    ::CitizenRotateSystem CitizenTurns;
    CitizenWishesSystem Wishes;
    ::CitizenAdSystem Ads;
};

CarsCitizenMoveManager::CarsCitizenMoveManager() : _systems(std::make_unique<Systems>()) {}
// Defined here because `Systems` is complete only in this file, and the `unique_ptr` needs the
// whole type to delete it.
CarsCitizenMoveManager::~CarsCitizenMoveManager() = default;

// This accessor and those below use `Instance()` unchecked, so they may be called only while a
// manager exists. `ClearRoads`, `CreateGraph` and `SetBridgeRoad` test for that themselves.
CarsSpawnSystem& CarsCitizenMoveManager::CarSpawnSystem() {
    return Instance()->_systems->Cars;
}
CarsPathSystem& CarsCitizenMoveManager::CarsPathSystem() {
    return Instance()->_systems->CarRoutes;
}
CarsRotateSystem& CarsCitizenMoveManager::RotateSystem() {
    return Instance()->_systems->CarTurns;
}
CitizenSpawnSystem& CarsCitizenMoveManager::CitizenSpawnedSystem() {
    return Instance()->_systems->Citizens;
}
CitizenPathSystem& CarsCitizenMoveManager::CitizenPathSystem() {
    return Instance()->_systems->CitizenRoutes;
}
CitizenRotateSystem& CarsCitizenMoveManager::CitizenRotateSystem() {
    return Instance()->_systems->CitizenTurns;
}
CarsCitizenMoveSystem& CarsCitizenMoveManager::CarsCitizenMoveSystem() {
    return Instance()->_systems->Move;
}
CitizenWishesSystem& CarsCitizenMoveManager::CitizenWishSystem() {
    return Instance()->_systems->Wishes;
}
CitizenAdSystem& CarsCitizenMoveManager::CitizenAdSystem() {
    return Instance()->_systems->Ads;
}

// ---- a world comes and goes

Routine CarsCitizenMoveManager::Load(GameState state) {
    Initialize(this);
    // Clears what an earlier load left, so that no second frame loop or subscription is added to
    // the first.
    Unload(state);
    _deltaTime = 1;
    _stopMove = false;
    // Without a live clock the seed is 1, so that each such run draws the same numbers.
    _chance = RandomSource(Clock::Get().IsLive() ? std::uint64_t(Clock::Get().UnixTime()) : 1);
    _running.Start(Run());
    Rearranging::OnChanged().Subscribe(this, SetZoneView);
    // A friend's world gets moving traffic and the pause for the zone view, but none of the event
    // handling or wishes below.
    if (state == GameState::LoadFriendWorld) co_return;

    EventListener::DataUpdate().Subscribe(this, [](const EventData& event) {
        CarSpawnSystem().HandleEvent(event);
        CitizenSpawnedSystem().HandleEvent(event);
    });
    PlayState::OnWorldLoaded().Subscribe(this, [] {
        CitizenWishSystem().StartWishesSystem();
        CitizenAdSystem().Initialize();
    });
}

void CarsCitizenMoveManager::Unload(GameState) {
    // Only this ends the frame loop. `ClearRoads` leaves it running, since `CreateGraph` also
    // calls it in the middle of a world.
    _running.StopAll();
    ClearRoads();
    Rearranging::OnChanged().Unsubscribe(this);
    EventListener::DataUpdate().Unsubscribe(this);
    PlayState::OnWorldLoaded().Unsubscribe(this);
}

void CarsCitizenMoveManager::ClearRoads() {
    if (!Instance()) return;
    // The order matters: wishes and turning routines deal with cars and citizens, so they stop
    // before those are destroyed. The graph goes last, as cars and citizens refer to its lines.
    CitizenWishSystem().StopSystem(true);
    CitizenRotateSystem().StopAllRoutines();
    RotateSystem().StopAllRoutines();
    CarSpawnSystem().UtilizedAllCars();
    CitizenSpawnedSystem().DestroyAllCitizens();
    Graph() = {};
}

void CarsCitizenMoveManager::CreateGraph() {
    if (!Instance()) return;
    // Starting from nothing lets a second call replace the graph and traffic instead of doubling
    // them.
    ClearRoads();
    Graph().CreateRoadCarsLine();
    CarSpawnSystem().SpawnCars();
    CitizenSpawnedSystem().SpawnCitizens();
}

Routine CarsCitizenMoveManager::Run() {
    for (;;) {
        Step();
        co_await NextFrame();
    }
}

void CarsCitizenMoveManager::Step() {
    if (IsHidden() || DeltaTime() == 0) return;
    // The flag outlasts a pause: three edits while paused lead to one placement, in the first step
    // after it.
    if (Instance()->_isGraphEdited) PlaceThoseWithoutLine();
    CarsCitizenMoveSystem().OnUpdate();
}

// ---- edits of the roads

void CarsCitizenMoveManager::RefreshLines(RoadReplace& laid) {
    Graph().RefreshLines(laid);
    Instance()->_isGraphEdited = true;
}
void CarsCitizenMoveManager::DeleteReplace(RoadReplace& deleted) {
    Graph().DeleteTitleFromGraph(deleted);
    Instance()->_isGraphEdited = true;
}
void CarsCitizenMoveManager::SetBridgeRoad() {
    if (Instance()) Graph().TryCreateBridgeConnection(true);
}

void CarsCitizenMoveManager::PlaceThoseWithoutLine() {
    Instance()->_isGraphEdited = false;
    // A car's `Line` turns null when the graph deletes that line, which is how the stranded ones
    // are found.
    for (CarEntity* car : CarSpawnSystem().SpawnedCars())
        if (!car->Line) ReattachCar(*car);
    // Runs over a copy, as `ReattachCitizen` can destroy the citizen at hand. Those with
    // `IsMoveDirectly` need no line and are left alone.
    for (CitizenEntityBase* citizen : std::vector(CitizenSpawnedSystem().SpawnedCitizen()))
        if (!citizen->Line && !citizen->IsMoveDirectly) ReattachCitizen(*citizen);
}

// ---- pausing and hiding

void CarsCitizenMoveManager::Set(float deltaTime, bool stopMove) {
    // True only when the factor really changes: going from 1 to 0 tells the citizens of a pause,
    // and a second call with 0 does not.
    const bool isPauseChanged = std::exchange(Instance()->_deltaTime, deltaTime) != deltaTime;
    Instance()->_stopMove = stopMove;
    // Wishes run only while the traffic is neither paused nor hidden, and not before the world has
    // loaded.
    if (deltaTime == 0 || stopMove)
        CitizenWishSystem().StopSystem(false);
    else if (PlayState::IsWorldLoaded())
        CitizenWishSystem().StartWishesSystem();

    // Cars that are away are in a list of their own and have to follow the new state, too.
    for (const auto* cars : {&CarSpawnSystem().SpawnedCars(), &CarSpawnSystem().CarsAway()})
        for (CarEntity* car : *cars) car->FollowTraffic();
    for (CitizenEntityBase* citizen : CitizenSpawnedSystem().SpawnedCitizen()) {
        citizen->FollowTraffic();
        if (isPauseChanged) citizen->OnTrafficPaused(deltaTime == 0);
    }
}

void CarsCitizenMoveManager::PauseAll() {
    Set(0, IsHidden());
}
void CarsCitizenMoveManager::PlayAll() {
    // Hidden traffic stays hidden when a pause ends; only `PlayCarCitizens` shows it again.
    Set(1, IsHidden());
}
void CarsCitizenMoveManager::StopMoveAndHideCarCitizens() {
    Set(DeltaTime(), true);
}
void CarsCitizenMoveManager::PlayCarCitizens() {
    // Placed here and not left to `Step`, which does nothing while the traffic is paused. It comes
    // before `Set`, so that cars and citizens have their new road when they are shown.
    PlaceThoseWithoutLine();
    Set(DeltaTime(), false);
}

// ---- single cars and walkers

void CarsCitizenMoveManager::ReattachCar(CarEntity& car) {
    // A reserved car stays as it is, even without a line, whereas a reserved citizen is destroyed
    // by `ReattachCitizen`.
    if (car.IsReserved()) return;
    car.Speed = CarEntity::CarSpeed;
    CarSpawnSystem().SetAway(car, false);
    CarsCitizenMoveSystem().AddCar(car);
}

void CarsCitizenMoveManager::ReattachCitizen(CitizenEntityBase& citizen) {
    if (citizen.IsReserved())
        CitizenSpawnedSystem().DestroyCitizen(citizen, true);
    else
        CarsCitizenMoveSystem().AddCitizen(citizen);
}

CarEntity* CarsCitizenMoveManager::TrySpawnCar(const std::string& name, RoadCarsLine& line, const GraphNode& movePoint,
                                               Vec2 spawnPoint, bool autoSetPosition) {
    CarEntity* car = CarSpawnSystem().SpawnCar(name);
    // Skipped when `SpawnCar` gives no car, so the caller has to check the result for null.
    if (car) CarsCitizenMoveSystem().TrySetCar(*car, line, movePoint, spawnPoint, autoSetPosition);
    return car;
}

float CarsCitizenMoveManager::PlayAnimation(CarEntity& car, float speed) {
    return CarCitizenAnimationSystem::PlayAnimation(car, speed);
}
void CarsCitizenMoveManager::PlayAnimation(CitizenEntityBase& entity, float speed, Side setSide) {
    CarCitizenAnimationSystem::PlayAnimation(entity, speed, setSide);
}
