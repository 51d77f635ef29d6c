#pragma once
#include "progression/road_map/road_map_service.h"
#include "progression/time_windows/interval_driven_manager.h"

/// One record for each mission of the road map.
class RoadMapUserSave final : public SaveRecord<RoadMapUserSave> {
public:
    std::vector<RoadMapSaveData> RoadMapMissions;

    std::string GetSaveKey() const override { return SaveKeys::User("RoadMapManager"); }
    static void Describe(Fields<RoadMapUserSave>& f);
};

/// Keeps how far the player has come on the road map, the game's long plan. It pays nothing.
class RoadMapManager final : public IntervalDrivenManager<RoadMapManager, RoadMapUserSave> {
public:
    static ::RoadMapService& RoadMapService() { return Instance()->_service; }

    Routine Load(GameState state) override;

private:
    ::RoadMapService _service;
};
