#include "progression/road_map/road_map_service.h"

#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/design_data.h"
#include "server/time/unix_time.h"
#include "units/queries/owned_units.h"

void RoadMapSaveData::Describe(Fields<RoadMapSaveData>& f) {
    f.Base<IntervalDrivenSaveData>();
    f("StageId", &RoadMapSaveData::_stageId);
}

// ---- one mission

void RoadMapStateData::SetState() {
    if (UnixTime::NowTime() < StartTime()) return Assign(IntervalState::Future);
    if (StartTime() != 0 && IsCurrent()) return Assign(IntervalState::Current);
    const bool canStart = SaveData.StartTime() == 0 && OriginData.StartParams.EventParams.IsAvailableEvents();
    Assign(canStart ? IntervalState::Event : IntervalState::Done);
}

bool RoadMapStateData::IsRecordOf(const RoadMapSaveData& record, const RoadMapMission& mission) {
    return record.Id() == mission.Id && record.StageId() == mission.StageId;
}

void RoadMapStateData::MakeRecordOf(RoadMapSaveData& record, const RoadMapMission& mission) {
    record.SetId(mission.Id);
    record.SetStageId(mission.StageId);
}

// ---- all of them

const std::vector<RoadMapMission>& RoadMapService::LoadDataModel() {
    CleanUp();  // the states point into the list
    _missions.clear();
    const CrashReportService& report = CloudServicesManager::CrashReport;
    const auto* model = PointerHelper::LoadModel<RoadMapDataModel>();
    if (!model) return report.Log("Data models is ok: False"), _missions;
    for (const RoadMapDataItem& chapter : model->RoadMapItemCollection())
        for (const int stageId : chapter.Stages) {
            const RoadMapStage* stage = model->GetStage(stageId);
            if (!stage) continue;
            if (stage->Missions.empty()) report.Log(fmt::format("stage Id {} missions is null", stageId));
            for (const RoadMapMission& mission : stage->Missions) _missions.emplace_back(mission).StageId = stageId;
        }
    return _missions;
}

const RoadMapStateData* RoadMapService::GetState(int stageId, int id) const {
    for (const RoadMapStateData& state : States())
        if (state.OriginData.StageId == stageId && state.OriginData.Id == id) return &state;
    return nullptr;
}

bool RoadMapService::IsStageDone(const RoadMapStage& stage) const {
    return std::ranges::all_of(stage.Missions, [&](const RoadMapMission& mission) {
        const RoadMapStateData* state = GetState(stage.Id, mission.Id);
        return !state || state->State() == IntervalState::Current;
    });
}

void RoadMapService::Subscribe() {
    IntervalService::Subscribe();
    // Lets the travel map's button glow only for missions completed from now on, not for those that the base class has
    // just completed because the city met their goals already.
    PlayState::OnWorldLoaded().Subscribe(this, [this] { ShineAtReachedMissions(); });
}

/// Also checks the missions when the player's buildings change: a building that was a gift, or bought for real money,
/// brings no event that a mission waits for.
void RoadMapService::HandleEvent(const EventData& event) {
    IntervalService::HandleEvent(event);
    if (!ChangesOwnedUnits(event)) return;
    for (RoadMapStateData& mission : States()) mission.CheckAutoComplete();
}

void RoadMapService::ShineAtReachedMissions() {
    for (RoadMapStateData& mission : States())
        mission.StateChanged.Subscribe(this, [this](IntervalState state) {
            if (state == IntervalState::Current) IsNeedShowShineIcon = true;
        });
}
