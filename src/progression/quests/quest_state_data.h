#pragma once
#include <vector>

#include "progression/quests/mission_state_data.h"
#include "save/save_object.h"

enum class QuestStateType { Unavailable, Current, ReadyToFinish, Finished };

/// The player's progress in one quest, and its place in the tree. Every load makes the records anew: whoever waits
/// keeps the `QuestId` and asks `QuestManager::Collection().GetById` again.
class QuestStateData final : public SaveObject {
public:
    explicit QuestStateData(QuestStateType state = QuestStateType::Unavailable) : _stateType(state) {}
    // Its missions and its kin point at it.
    QuestStateData(const QuestStateData&) = delete;
    QuestStateData& operator=(const QuestStateData&) = delete;

    int QuestId = 0;
    std::vector<MissionStateData> Missions;
    const QuestDataItem* Data = nullptr;  // never null in the collection
    QuestStateData* Parent = nullptr;
    std::vector<QuestStateData*> Childs;

    QuestStateType StateType() const { return _stateType; }
    /// Only an unavailable or unindexed quest can become current. Its missions then begin anew.
    void SetStateType(QuestStateType state);
    /// It stands outside the tree and the save.
    bool Unindexed() const { return _unindexed; }
    void SetUnindexed(bool value) { _unindexed = value; }

    bool IsUnavailable() const { return _stateType == QuestStateType::Unavailable; }
    bool IsCurrent() const { return _stateType == QuestStateType::Current; }
    bool IsReadyToFinish() const { return _stateType == QuestStateType::ReadyToFinish; }
    bool IsFinished() const { return _stateType == QuestStateType::Finished; }
    /// It has no missions, and only plays its dialog.
    bool IsEmpty() const { return Data->IsDialog(); }
    bool IsAllMissionsDone() const;
    bool IsCurrentPossible() const;
    /// The content update that brings it is one of this world's, and on the device.
    bool IsForCurrentWorld() const;
    /// The player is in one of its worlds, maybe as a guest: there it is listed, counted and found. A quest that names
    /// no world belongs to all.
    bool IsOfCurrentWorld() const { return IsOfCurrentWorld(*Data); }
    static bool IsOfCurrentWorld(const QuestDataItem& quest);
    /// He is no guest there: its window comes, and its reward.
    bool IsAtHome() const;
    /// Null when it has no such mission.
    MissionStateData* GetMission(int missionId);

    /// Gives it its design. Saved missions keep their order and progress, new ones follow, dropped ones go.
    void SetMissionData(const QuestDataItem& data);
    /// With all missions done the quest becomes ready to finish, and its window is asked for.
    void UpdateState();
    void RefreshPoints();
    /// Does nothing unless the quest's own world stands.
    void AutoCompletePoints();

    std::string GetSaveKey() const override { return std::to_string(QuestId); }
    std::string ToText() const override;
    /// Throws `JsonError`.
    void Read(std::string_view text);
    static void Describe(Fields<QuestStateData>& f);

private:
    void Save();

    QuestStateType _stateType;
    bool _unindexed = false;
};
