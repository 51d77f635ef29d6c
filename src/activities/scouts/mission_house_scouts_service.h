#pragma once
#include <map>
#include <vector>

#include "activities/scouts/mission_house_save_data.h"
#include "engine/core/event.h"

class MissionHouseAdminItem;
class ScoutCitizenEntity;

/// Sends scouts out, keeps a walker on the roads for each, and pays what they bring back. The stored record decides: a
/// scout without a walker comes back too.
class MissionHouseScoutsService : public Watched {
public:
    /// Raised with a camp's id when one of its scouts is back, or the player has taken what the scout brought.
    Event<int> OnMissionHouseProcessFinishEvent;

    // ---- loading and leaving a world
    void SetDependency(MissionHouseSaveData& saveData) { _saveData = &saveData; }
    /// Begins to check each second which scouts have come back.
    void Initialize();
    void CleanUp();
    /// Keeps the design data of the first camp, which serves for scouts whose camp is not on the map.
    void RegisterAdminData(const MissionHouseAdminItem* adminItem);
    /// Gives every scout who is out a walker (the figure seen on the roads), unless they have one.
    void RestoreProgress();

    // ---- questions
    /// The scouts that a camp has sent out, null when it has sent nobody.
    const std::vector<MissionHouseScoutSave>* ScoutsOf(int unitId) const;
    /// The record of a scout, null for one who is at home.
    const MissionHouseScoutSave* Find(ScoutKey key) const { return Record(key); }
    /// What a scout is doing now, by the clock: the record is updated only once a second.
    ScoutState StateOf(ScoutKey key) const;
    int SecondsLeft(ScoutKey key) const;
    std::vector<int> GetScoutsSids() const;
    static int GetSpeedUpPrice(int remainingTime);

    // ---- what the player does; each call answers whether it happened, and changes nothing otherwise
    /// Sends a scout out, and takes the scout's provisions from the stock.
    bool SendScout(ScoutKey key, const MissionHouseAdminItem& adminItem);
    /// Brings a scout back at the next tick, for bucks.
    bool SpeedUp(ScoutKey key);
    /// Gives the player what a scout has brought. With `needAnimation` it flies from the scout's bubble.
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
