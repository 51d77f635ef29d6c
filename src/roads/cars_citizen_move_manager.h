#pragma once
#include <memory>
#include <string>

#include "engine/core/random.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "roads/graph/road_graph.h"

class CarsCitizenMoveSystem;
class CarsPathSystem;
class CarsRotateSystem;
class CarsSpawnSystem;
class CitizenAdSystem;
class CitizenPathSystem;
class CitizenRotateSystem;
class CitizenSpawnSystem;
class CitizenWishesSystem;

/// Keeps the road graph of the current world and the systems that send cars and citizens along it, which lie in
/// `roads/traffic/` and `roads/wishes/`. Nothing of it is saved: every load brings the traffic anew.
class CarsCitizenMoveManager final : public Representative<CarsCitizenMoveManager>, public IManager {
public:
    CarsCitizenMoveManager();
    ~CarsCitizenMoveManager() override;

    // ---- the graph
    static RoadGraph& Graph() { return Instance()->_graph; }
    static const RoadLines& Lines() { return Graph().Lines(); }
    /// All tiles of a new world stand, and are linked: cars and citizens come out.
    static void CreateGraph();
    /// The world's tiles are about to go, and everybody goes with them.
    static void ClearRoads();
    static void RefreshLines(RoadReplace& laid);
    static void DeleteReplace(RoadReplace& deleted);
    /// Links the entry road to the bridge again.
    static void SetBridgeRoad();

    // ---- the systems; they last as long as the manager
    static CarsSpawnSystem& CarSpawnSystem();
    static ::CarsPathSystem& CarsPathSystem();
    static CarsRotateSystem& RotateSystem();
    static CitizenSpawnSystem& CitizenSpawnedSystem();
    static ::CitizenPathSystem& CitizenPathSystem();
    static ::CitizenRotateSystem& CitizenRotateSystem();
    static ::CarsCitizenMoveSystem& CarsCitizenMoveSystem();
    static CitizenWishesSystem& CitizenWishSystem();
    static ::CitizenAdSystem& CitizenAdSystem();
    /// The traffic's own random numbers: it draws so many that it would stir all others of the game.
    static RandomSource& Chance() { return Instance()->_chance; }

    // ---- pausing and hiding
    /// What every movement is multiplied by: 1, or 0 while the traffic is paused.
    static float DeltaTime() { return Instance()->_deltaTime; }
    static bool IsHidden() { return Instance()->_stopMove; }
    /// The player places a building or edits the city.
    static void SetZoneView(bool isShowZone) { isShowZone ? PauseAll() : PlayAll(); }
    static void PauseAll();
    static void PlayAll();
    /// For the edit mode. Afterwards those whose road has gone are somewhere else.
    static void StopMoveAndHideCarCitizens();
    static void PlayCarCitizens();

    // ---- single cars and walkers
    /// It leaves its queue and its turn, and begins anew on some line.
    static void ReattachCar(CarEntity& car);
    static void ReattachCitizen(CitizenEntityBase& citizen);
    /// A car of that kind which drives towards the line's end `movePoint`; null for a kind without clips.
    static CarEntity* TrySpawnCar(const std::string& name, RoadCarsLine& line, const GraphNode& movePoint,
                                  Vec2 spawnPoint, bool autoSetPosition);
    /// Shows its state, and answers how long that clip is.
    static float PlayAnimation(CarEntity& car, float speed);
    static void PlayAnimation(CitizenEntityBase& entity, float speed, Side setSide = Side::None);

    /// One frame of all lines.
    static void Step();

    Routine Load(GameState state) override;
    void Unload(GameState) override;

private:
    struct Systems;

    static Routine Run();
    static void Set(float deltaTime, bool stopMove);
    static void PlaceThoseWithoutLine();

    RoadGraph _graph;
    std::unique_ptr<Systems> _systems;
    RandomSource _chance;
    RoutineHost _running;
    float _deltaTime = 1;
    bool _stopMove = false, _isGraphEdited = false;
};
