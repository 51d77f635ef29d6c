#pragma once
#include <vector>

#include "progression/quests/mission_state_data.h"
#include "save/save_object.h"

enum class QuestStateType { Unavailable, Current, ReadyToFinish, Finished };

/// The player's progress in one quest, and the quest's place in the tree. Every load makes these records anew, so code
/// that waits keeps the `QuestId` and asks `QuestManager::Collection().GetById` again.
class QuestStateData final : public SaveObject {
public:
    explicit QuestStateData(QuestStateType state = QuestStateType::Unavailable) : _stateType(state) {}
    // Cannot be copied: the quest's missions, parent and children point at this object.
    QuestStateData(const QuestStateData&) = delete;
    QuestStateData& operator=(const QuestStateData&) = delete;

    int QuestId = 0;
    std::vector<MissionStateData> Missions;
    const QuestDataItem* Data = nullptr;  // never null for a quest in the tree
    QuestStateData* Parent = nullptr;
    std::vector<QuestStateData*> Childs;

    QuestStateType StateType() const { return _stateType; }
    /// Changes the quest's state. Only an unavailable quest, or one that a developer is changing, can become current;
    /// its missions then begin anew.
    void SetStateType(QuestStateType state);
    /// True while a developer changes the quest's state by hand: it is not saved then, and can become current from any
    /// state.
    bool Unindexed() const { return _unindexed; }
    void SetUnindexed(bool value) { _unindexed = value; }

    bool IsUnavailable() const { return _stateType == QuestStateType::Unavailable; }
    bool IsCurrent() const { return _stateType == QuestStateType::Current; }
    bool IsReadyToFinish() const { return _stateType == QuestStateType::ReadyToFinish; }
    bool IsFinished() const { return _stateType == QuestStateType::Finished; }
    /// Whether the quest has no missions, and only plays its dialog.
    bool IsEmpty() const { return Data->IsDialog(); }
    bool IsAllMissionsDone() const;
    bool IsCurrentPossible() const;
    /// Whether the content update that brings the quest is one of this world's, and on the device.
    bool IsForCurrentWorld() const;
    /// Whether the player is in one of the quest's worlds, maybe as a guest: there the quest is listed, counted and
    /// found. A quest that names no world belongs to all.
    bool IsOfCurrentWorld() const { return IsOfCurrentWorld(*Data); }
    static bool IsOfCurrentWorld(const QuestDataItem& quest);
    /// Whether the player is in one of the quest's worlds, and no guest there: only then do the quest's window and
    /// reward come.
    bool IsAtHome() const;
    /// The quest's mission with this id; null when it has none.
    MissionStateData* GetMission(int missionId);

    /// Gives the quest its design data. Saved missions keep their order and progress, new ones follow, and dropped ones
    /// go.
    void SetMissionData(const QuestDataItem& data);
    /// Makes the quest ready to finish if all its missions are done, and asks for its window.
    void UpdateState();
    void RefreshPoints();
    /// Lets the quest's missions count what stands in the city already, if the quest's own world is loaded.
    void AutoCompletePoints();

    std::string GetSaveKey() const override { return std::to_string(QuestId); }
    std::string ToText() const override;
    /// Reads the quest's saved record. Throws `JsonError`.
    void Read(std::string_view text);
    static void Describe(Fields<QuestStateData>& f);

private:
    void Save();

    QuestStateType _stateType;
    bool _unindexed = false;
};
