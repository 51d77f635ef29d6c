#pragma once
#include "progression/road_map/road_map_service.h"
#include "progression/time_windows/interval_driven_manager.h"

/// The saved progress on the road map: one record for each mission.
class RoadMapUserSave final : public SaveRecord<RoadMapUserSave> {
public:
    std::vector<RoadMapSaveData> RoadMapMissions;

    std::string GetSaveKey() const override { return SaveKeys::User("RoadMapManager"); }
    static void Describe(Fields<RoadMapUserSave>& f);
};

/// Keeps the player's progress on the road map, a plan of missions for each world. The road map pays no rewards.
class RoadMapManager final : public IntervalDrivenManager<RoadMapManager, RoadMapUserSave> {
public:
    static ::RoadMapService& RoadMapService() { return Instance()->_service; }

    Routine Load(GameState state) override;

private:
    ::RoadMapService _service;
};
