#pragma once
#include "activities/scouts/mission_house_scouts_service.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

/// Keeps the scouts that the camps of a world have sent out.
class MissionHouseManager final : public SingleSavableRepresentative<MissionHouseManager, MissionHouseSaveData>,
                                  public IManager {
public:
    static ::MissionHouseScoutsService& MissionHouseScoutsService() { return Instance()->_scouts; }
    /// The scouts that a camp has sent out, null when it has sent nobody.
    static const std::vector<MissionHouseScoutSave>* GetMissionHouseScoutData(int unitId) {
        return Instance()->_scouts.ScoutsOf(unitId);
    }

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    ::MissionHouseScoutsService _scouts;
};
