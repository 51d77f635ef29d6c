#pragma once
#include <optional>
#include <string>
#include <vector>

#include "roads/traffic/citizens/citizen_entity.h"
#include "roads/traffic/traveller_pool.h"

class EventData;

struct CitizenSpawnData {
    const CitizenEntityParams* EntityParams = nullptr;  // needed only while the walker is made
    std::string Name{};                                 // with which the names of the walker's clips begin
    float Speed = 0, RunSpeed = 0;
    bool IsCanRun = false;
    ::Sex Sex = ::Sex::Woman;
    ::Age Age = ::Age::Adult;
};

/// Makes and pools all walkers, and keeps as many citizens in the city as the design data names for its dwellings'
/// levels.
class CitizenSpawnSystem {
public:
    /// The speeds of citizens whose kind has none in the design data, and of all citizens when a developer has switched
    /// `IsNeedSpeedFromTest` on.
    float MinSpeed = 0.25f, MaxSpeed = 0.3f, MinRunSpeed = 0.5f, MaxRunSpeed = 0.6f;
    bool IsNeedSpeedFromTest = false;

    /// The walkers of all classes, on the roads or waiting for a place.
    const std::vector<CitizenEntityBase*>& SpawnedCitizen() const { return _spawnedCitizen; }

    /// Makes the citizens of all dwellings, and puts them onto the roads.
    void SpawnCitizens();
    /// Makes a walker who is not on the roads yet; null, and logged, for a kind without animation clips.
    template <class T>
    T* CreateCitizen(const CitizenSpawnData& data) {
        const AnimatorController* clips = FindClips(data.Name);
        if (!clips) return nullptr;
        T& entity = _pool.Pop<T>();
        SetUp(entity, data, *clips);
        return &entity;
    }
    template <class T>
    T* CreateCitizen(int sid) {
        const auto data = GetSpawnDataForCitizen(sid);
        return data ? CreateCitizen<T>(*data) : nullptr;
    }
    /// The data for a new citizen, with random speeds; none, and logged, for a sid that is no kind of citizen.
    std::optional<CitizenSpawnData> GetSpawnDataForCitizen(int sid) const;
    ScoutCitizenEntity* SpawnScoutEntity(int sid);

    /// Takes a walker out of the city. One who is turning or crossing finishes that first, unless
    /// `isNeedImmediatelyPush`. Does nothing if the walker is gone already, as all are once the world's units are
    /// unloaded.
    void DestroyCitizen(CitizenEntityBase& entity, bool isNeedImmediatelyPush);
    /// Takes the first citizen of a kind out of the city.
    void DestroyCitizen(int sid);
    void DestroyAllCitizens();

    /// Adds and removes citizens when a dwelling comes, goes or is upgraded.
    void HandleEvent(const EventData& event);

private:
    static const AnimatorController* FindClips(const std::string& name);
    void SetUp(CitizenEntityBase& entity, const CitizenSpawnData& data, const AnimatorController& clips);
    void SendOut(const std::vector<int>& sids);
    void PushCitizenEntity(CitizenEntityBase& entity);

    TravellerPool<CitizenEntityBase> _pool;
    std::vector<CitizenEntityBase*> _spawnedCitizen;
};
