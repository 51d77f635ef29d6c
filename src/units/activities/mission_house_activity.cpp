/*
 * Keeps a camp's timer on the scout who returns first. Start takes the earliest end time as the
 * deadline and listens for finished scouts; when one of this camp's scouts finishes, the handler
 * stops the timer and starts over with those left. Stop ends both the timer and the subscription.
 */
#include "units/activities/mission_house_activity.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "activities/mission_house_manager.h"
#include "gamedata/units/facility_kinds.h"
#include "server/time/timer.h"
#include "units/unit_base.h"

namespace {
Event<int>& ScoutFinished() {
    return MissionHouseManager::MissionHouseScoutsService().OnMissionHouseProcessFinishEvent;
}
}  // namespace

void MissionHouseActivity::Start() {
    const auto* scouts = MissionHouseManager::GetMissionHouseScoutData(_unit.UnitData.Id());
    if (!scouts) return SetState(ActionState::SimpleStage);
    std::int64_t earliest = std::numeric_limits<std::int64_t>::max();
    // Scouts due at 500 and 300 give a deadline of 300.
    for (const MissionHouseScoutSave& scout : *scouts) earliest = std::min(earliest, scout.EndTime);
    _unit.UnitData.SetCraftingTime(earliest);
    Wait();
    if (_scoutFinished) return;
    _scoutFinished = ScoutFinished().Subscribe(this, [this](int unitId) {
        if (unitId != _unit.UnitData.Id()) return;
        Stop();
        // Start leaves the state alone while scouts remain, and a camp still in ReadyCraft would
        // ignore the next ImmediatelyCompleteProcess.
        SetState(ActionState::SimpleStage);
        Start();
    });
}

void MissionHouseActivity::ImmediatelyCompleteProcess() {
    if (State() == ActionState::ReadyCraft) return;
    Timer::StopTimersByUnitId(_unit.UnitData.Id(), false);
    Reset();
    SetState(ActionState::ReadyCraft);
}

void MissionHouseActivity::GiveReady() {
    SetState(ActionState::SimpleStage);
    _unit.SetAnimation();
}

void MissionHouseActivity::Restore() {
    MissionHouseScoutsService& scouts = MissionHouseManager::MissionHouseScoutsService();
    scouts.RegisterAdminData(_unit.UnitAdminData->AdminDataByCast<MissionHouseAdminItem>());
    scouts.RestoreProgress();
    Start();
}

void MissionHouseActivity::Stop() {
    TimedActivity::Stop();
    // Zeroes the handle, so that a second Stop does not unsubscribe again and the next Start
    // subscribes anew.
    if (_scoutFinished) ScoutFinished().Unsubscribe(std::exchange(_scoutFinished, 0));
}
