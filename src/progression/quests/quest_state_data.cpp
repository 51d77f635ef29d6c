/*
 * Holds one quest's progress and guards its changes of state. Becoming current rebuilds the
 * missions from the design data, and their change callbacks mark the record for saving.
 * `UpdateState` passes a quest with all missions done to `QuestManager`. After `Read`,
 * `SetMissionData` has to supply `Data` before anything that depends on it is called.
 */
#include "progression/quests/quest_state_data.h"

#include <algorithm>

#include "content/content_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "progression/quest_manager.h"
#include "world/world_manager.h"

// These short keys are those of the saved records; with another key, progress saved earlier would
// not be found.
void QuestStateData::Describe(Fields<QuestStateData>& f) {
    f("Id", &QuestStateData::QuestId);
    f("ms", &QuestStateData::Missions);
    f("St", &QuestStateData::_stateType);
}

std::string QuestStateData::ToText() const {
    return ToJson(*this);
}

void QuestStateData::Read(std::string_view text) {
    // A value outside the enum shows whether the text named a state at all. Without it, the
    // object's earlier state would pass for the saved one.
    constexpr auto Missing = QuestStateType(-1);
    _stateType = Missing;
    FromJson(text, *this);
    if (_stateType < QuestStateType::Unavailable || _stateType > QuestStateType::Finished)
        throw JsonError("it names no state");
}

void QuestStateData::Save() {
    if (!_unindexed) SetDirty();
}

void QuestStateData::SetStateType(QuestStateType state) {
    // A finished quest that is asked to become current keeps its state and missions, unless it is
    // unindexed.
    if (state != QuestStateType::Current) {
        _stateType = state;
    } else if (_unindexed || IsUnavailable()) {
        _stateType = state;
        // Cleared first, as `SetMissionData` would otherwise find the old missions by id and keep
        // their progress.
        Missions.clear();
        SetMissionData(*Data);
        AutoCompletePoints();
        RefreshPoints();
    }
    Save();
}

void QuestStateData::SetMissionData(const QuestDataItem& data) {
    Data = &data;
    QuestId = data.Id;
    for (const MissionData& design : data.Missions) {
        MissionStateData* mission = GetMission(design.Id);
        if (!mission) mission = &Missions.emplace_back();
        // `OnChange` also marks a mission as belonging to the design data: those still without it
        // after the loop are saved leftovers, which are erased below.
        if (!mission->OnChange) mission->Initialize(design, [this] { Save(); });
    }
    std::erase_if(Missions, [](const MissionStateData& mission) { return !mission.OnChange; });
}

MissionStateData* QuestStateData::GetMission(int missionId) {
    const auto found = std::ranges::find(Missions, missionId, &MissionStateData::Id);
    return found == Missions.end() ? nullptr : &*found;
}

// Also true for a quest without missions, so `UpdateState` makes a dialog quest ready at once.
bool QuestStateData::IsAllMissionsDone() const {
    return std::ranges::all_of(Missions, &MissionStateData::IsDone);
}

// A parent that is ready is enough; its reward need not have been collected.
bool QuestStateData::IsCurrentPossible() const {
    return IsUnavailable() && (!Parent || Parent->IsReadyToFinish() || Parent->IsFinished()) && IsForCurrentWorld();
}

bool QuestStateData::IsForCurrentWorld() const {
    const std::vector<std::string>& updates = ContentManager::DownloadedUpdatesIdRelatedToCurrentWorld();
    // A quest without an update id is looked up under the text `null`, so the list must contain
    // that word for it to count.
    const std::string_view id = Data && !Data->UpdateId.empty() ? std::string_view(Data->UpdateId) : "null";
    return std::ranges::find(updates, id) != updates.end();
}

bool QuestStateData::IsOfCurrentWorld(const QuestDataItem& quest) {
    return quest.Worlds.empty() || std::ranges::count(quest.Worlds, int(WorldManager::CurrentWorldName())) > 0;
}

bool QuestStateData::IsAtHome() const {
    return !PlayState::IsVisitingFriend() && IsOfCurrentWorld();
}

void QuestStateData::UpdateState() {
    RefreshPoints();
    if (!IsAllMissionsDone() || IsFinished()) return;
    QuestManager::Primary().SetQuestAsReadyToFinish(*this);
    QuestManager::Primary().AddWindowByFirstCompletionQueue();
}

void QuestStateData::RefreshPoints() {
    for (MissionStateData& mission : Missions) mission.RefreshPoints(QuestId);
}

void QuestStateData::AutoCompletePoints() {
    // Counts nothing outside the quest's own world: a mission to clear the trees away would find none there, and be
    // done at once.
    if (!QuestManager::IsOwnWorldLoaded() || !IsForCurrentWorld()) return;
    for (MissionStateData& mission : Missions) mission.AutoCompletePoints();
}
