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

    bool Activated = false;        // the player has tapped it
    bool IsActivated = false;      // he has his route, and the wish no longer expires
    bool IsGoingDirectly = false;  // he takes the last steps, or is there
    RoutineHandle WaitForReselectRoutine{}, GoToWishRoutine{};
};

/// What no new wish can be about for now.
struct ActiveWishesData {
    std::set<int> ActiveBuilds;  // kinds of buildings
    std::set<int> ActiveWishes;  // shown, or resting after they came true
};

/// Now and then a citizen shows that he would like to visit a building. After a tap he hurries there, and the player is
/// rewarded. Nothing of this is saved.
class CitizenWishesSystem : public Watched {
public:
    /// Nothing happens while it runs.
    void StartWishesSystem();
    /// All wishes end unpaid. Unless the world is going, those who stand at theirs walk on.
    void StopSystem(bool isUnload);

    const std::vector<CitizenWishesComponent>& Components() const { return _components; }
    /// One that the search can show to the player, or null.
    const CitizenWishesComponent* ReadyWish() const { return _components.empty() ? nullptr : &_components.front(); }
    bool IsHaveWish(const CitizenEntityBase& citizen) const;

    /// The citizen shows this wish from now on.
    void SelectWish(UnitBase& building, CitizenEntity& citizen, const WishDataItem& wish);
    /// A tap on his bubble.
    void ActivateWish(const Object& citizenObject);
    /// His route has ended, and he came along that line.
    void GoToWish(const CitizenEntityBase& citizen, RoadCarsLine* line);
    /// The walker leaves the town.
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
    /// Ends all that belongs to his wish, except that its building and its kind stay taken.
    CitizenWishesComponent Remove(const CitizenEntityBase& citizen);

    std::vector<CitizenWishesComponent> _components;
    ActiveWishesData _activeWishes;
    RoutineHandle _wishesUpdate;
    RoutineHost _routines;
};
