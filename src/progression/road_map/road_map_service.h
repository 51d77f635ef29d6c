#pragma once
#include "gamedata/progression/road_map_data_model.h"
#include "progression/time_windows/interval_service.h"

/// The player's progress on one mission of the road map. The mission's id is unique only within its stage.
class RoadMapSaveData : public IntervalDrivenSaveData {
public:
    int StageId() const { return _stageId; }
    void SetStageId(int value) { Change(_stageId, value); }

    static void Describe(Fields<RoadMapSaveData>& f);

private:
    int _stageId = 0;
};

/// The state of one mission of the road map, kept like an offer's: the mission "starts" when its goal is met. Unlike an
/// offer, a mission without a start time does not start at once.
class RoadMapStateData final : public IntervalStateOf<RoadMapMission, RoadMapSaveData> {
public:
    using IntervalStateOf::IntervalStateOf;

    void SetState() override;
    bool IsReached() const { return State() == IntervalState::Current || State() == IntervalState::Done; }

    static bool IsRecordOf(const RoadMapSaveData& record, const RoadMapMission& mission);
    static void MakeRecordOf(RoadMapSaveData& record, const RoadMapMission& mission);
};

/// Follows the player's progress on all missions of the road map, the long-term goals for each world.
class RoadMapService final : public IntervalService<RoadMapStateData> {
public:
    /// True when a mission was completed since the player last looked at the road map, whose button on the travel map
    /// then glows.
    bool IsNeedShowShineIcon = false;

    /// The missions of all stages of the road map, each with the id of its stage. The list stays until the next call.
    const std::vector<RoadMapMission>& LoadDataModel();
    /// The player's progress on one mission in a stage of the road map; null when there is none.
    const RoadMapStateData* GetState(int stageId, int id) const;
    /// Whether the player has completed all missions in a stage of the road map, apart from missions without a state.
    bool IsStageDone(const RoadMapStage& stage) const;

protected:
    void Subscribe() override;
    void HandleEvent(const EventData& event) override;

private:
    void ShineAtReachedMissions();

    std::vector<RoadMapMission> _missions;
};
