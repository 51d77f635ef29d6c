#pragma once
#include <optional>
#include <set>
#include <vector>

#include "gamedata/life/wish_data_model.h"
#include "roads/traffic/citizens/citizen_entity.h"

class UnitBase;

/// The wish that one citizen shows.
struct CitizenWishesComponent {
    Ref<CitizenEntity> EntityBase;
    Ref<Object> CitizenObj;
    WishDataItem WishData;
    Ref<UnitBase> WishBuilding;
    int BuildingSid = 0;
    Vec2 WishPoint{0, 0};  // on the road in front of the building

    bool Activated = false;        // the player has tapped the wish
    bool IsActivated = false;      // the citizen has a route, and the wish no longer expires
    bool IsGoingDirectly = false;  // the citizen takes the last steps, or is there
    RoutineHandle WaitForReselectRoutine{}, GoToWishRoutine{};
};

/// The kinds of buildings and of wishes that are taken: a new wish has to be of other kinds.
struct ActiveWishesData {
    std::set<int> ActiveBuilds;  // kinds of buildings
    std::set<int> ActiveWishes;  // shown, or resting after they came true
};

/// Now and then a citizen shows that they would like to visit a building. After a tap they hurry there, and the player
/// is rewarded. No wish is saved.
class CitizenWishesSystem : public Watched {
public:
    /// Begins to give wishes to citizens, unless that has begun already.
    void StartWishesSystem();
    /// Ends all wishes without a reward. Unless the world is being unloaded, citizens who stand at the building of
    /// their wish walk on.
    void StopSystem(bool isUnload);

    const std::vector<CitizenWishesComponent>& Components() const { return _components; }
    /// A wish that the game can point out to a player whose goal asks for one; null when no citizen has a wish.
    const CitizenWishesComponent* ReadyWish() const { return _components.empty() ? nullptr : &_components.front(); }
    bool IsHaveWish(const CitizenEntityBase& citizen) const;

    /// Lets a citizen show a wish from now on.
    void SelectWish(UnitBase& building, CitizenEntity& citizen, const WishDataItem& wish);
    /// Called at a tap on a citizen's bubble: sends them to the building of their wish.
    void ActivateWish(const Object& citizenObject);
    /// Leads a citizen who has come along the road `line` the last steps to the building of their wish.
    void GoToWish(const CitizenEntityBase& citizen, RoadCarsLine* line);
    /// Ends the wish of a walker who leaves the town.
    void DropWish(const CitizenEntityBase& walker);

private:
    using Walker = Ref<CitizenEntity>;
    struct Candidate {
        Walker Citizen;
        float Distance;
    };

    Routine WishesUpdate();
    Routine StartWish();
    std::optional<WishDataItem> ChooseWish() const;
    std::vector<int> FreeTargets(const WishDataItem& wish) const;
    Task<Candidate> ChooseCitizen(WishDataItem wish, Ref<UnitBase> building);
    bool MayWish(const CitizenEntity& citizen, const WishDataItem& wish) const;

    Routine Expire(Walker citizen);
    void SendToBuilding(const CitizenEntityBase& citizen);
    Routine Visit(Walker citizen, Ref<RoadCarsLine> line);
    void Reward(const CitizenEntityBase& citizen, RoadCarsLine* line);

    CitizenWishesComponent* Find(const CitizenEntityBase& citizen);
    /// Ends a citizen's wish, and hides its bubble. The kinds of the wish and of its building stay taken until
    /// `_activeWishes` forgets them.
    CitizenWishesComponent Remove(const CitizenEntityBase& citizen);

    std::vector<CitizenWishesComponent> _components;
    ActiveWishesData _activeWishes;
    RoutineHandle _wishesUpdate;
    RoutineHost _routines;
};
