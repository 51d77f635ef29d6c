#pragma once
#include <optional>
#include <string>
#include <vector>

#include "roads/traffic/citizens/citizen_entity.h"
#include "roads/traffic/traveller_pool.h"

class EventData;

struct CitizenSpawnData {
    const CitizenEntityParams* EntityParams = nullptr;  // needed only while the walker is made
    std::string Name{};                                 // with which his clips begin
    float Speed = 0, RunSpeed = 0;
    bool IsCanRun = false;
    ::Sex Sex = ::Sex::Woman;
    ::Age Age = ::Age::Adult;
};

/// Makes and pools all walkers, and keeps a citizen for each that the city's dwellings list at their levels.
class CitizenSpawnSystem {
public:
    /// For kinds without speeds of their own, and for all when a developer asks for it.
    float MinSpeed = 0.25f, MaxSpeed = 0.3f, MinRunSpeed = 0.5f, MaxRunSpeed = 0.6f;
    bool IsNeedSpeedFromTest = false;

    /// Of all classes, on the roads or waiting for a place.
    const std::vector<CitizenEntityBase*>& SpawnedCitizen() const { return _spawnedCitizen; }

    /// Those of all dwellings, each onto a line.
    void SpawnCitizens();
    /// One who is on no line yet. Null, and logged, for a kind without clips.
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
    /// With speeds by chance. No value, and logged, for what is no kind of citizen.
    std::optional<CitizenSpawnData> GetSpawnDataForCitizen(int sid) const;
    /// On a line already.
    ScoutCitizenEntity* SpawnScoutEntity(int sid);

    /// One who is turning or crossing finishes that first, unless `isNeedImmediatelyPush`. Nothing happens with one who
    /// is gone already, as all are once the world's units are unloaded.
    void DestroyCitizen(CitizenEntityBase& entity, bool isNeedImmediatelyPush);
    /// The first of that kind.
    void DestroyCitizen(int sid);
    void DestroyAllCitizens();

    /// Dwellings that come, go or grow bring citizens and take them away.
    void HandleEvent(const EventData& event);

private:
    static const AnimatorController* FindClips(const std::string& name);
    void SetUp(CitizenEntityBase& entity, const CitizenSpawnData& data, const AnimatorController& clips);
    void SendOut(const std::vector<int>& sids);
    void PushCitizenEntity(CitizenEntityBase& entity);

    TravellerPool<CitizenEntityBase> _pool;
    std::vector<CitizenEntityBase*> _spawnedCitizen;
};
