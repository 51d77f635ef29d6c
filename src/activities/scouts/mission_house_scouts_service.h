#pragma once
#include <map>
#include <vector>

#include "activities/scouts/mission_house_save_data.h"
#include "engine/core/event.h"

class MissionHouseAdminItem;
class ScoutCitizenEntity;

/// Sends scouts out, keeps a walker on the roads for each, and pays what they bring back. The record decides: a scout
/// without a walker comes back all the same.
class MissionHouseScoutsService : public Watched {
public:
    /// With the id of a camp: one of its scouts has come back, or the player has taken what the scout brought.
    Event<int> OnMissionHouseProcessFinishEvent;

    // ---- a world comes and goes
    void SetDependency(MissionHouseSaveData& saveData) { _saveData = &saveData; }
    /// From now on scouts come back.
    void Initialize();
    void CleanUp();
    /// The first camp's design serves for the scouts whose camp is not on the map.
    void RegisterAdminData(const MissionHouseAdminItem* adminItem);
    /// Gives every scout who is out his walker, unless he has one.
    void RestoreProgress();

    // ---- questions
    /// Null when the camp has sent nobody.
    const std::vector<MissionHouseScoutSave>* ScoutsOf(int unitId) const;
    /// Null for one who is at home.
    const MissionHouseScoutSave* Find(ScoutKey key) const { return Record(key); }
    /// By the clock, to the second.
    ScoutState StateOf(ScoutKey key) const;
    int SecondsLeft(ScoutKey key) const;
    std::vector<int> GetScoutsSids() const;
    static int GetSpeedUpPrice(int remainingTime);

    // ---- what the player does; each answers whether it happened, and changes nothing otherwise
    /// Takes his provisions from the stock.
    bool SendScout(ScoutKey key, const MissionHouseAdminItem& adminItem);
    /// He is back at the next tick.
    bool SpeedUp(ScoutKey key);
    /// With `needAnimation` the reward flies from his bubble.
    bool PickUpScout(ScoutKey key, bool needAnimation);

private:
    MissionHouseScoutSave* Record(ScoutKey key) const;
    std::vector<MissionHouseScoutSave*> AllRecords() const;
    const MissionHouseAdminItem* AdminItemOf(int unitId) const;
    void CleanUpData(ScoutKey key);
    void OnTimerTick();

    ScoutCitizenEntity* WalkerOf(ScoutKey key) const;
    void CreateEntity(const MissionHouseScoutSave& scout);
    void ShowBubble(const MissionHouseScoutSave& scout);
    void DestroyScoutEntity(ScoutKey key);
    void OpenScoutInfo(ScoutKey key) const;

    MissionHouseSaveData* _saveData = nullptr;  // null in a friend's world
    const MissionHouseAdminItem* _adminItem = nullptr;
    std::map<ScoutKey, Ref<ScoutCitizenEntity>> _walkers;
};
