#pragma once
#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

struct InfrastructureRequirement;
struct MissionData;
struct QuestDataItem;

/// What every "Find" button calls: leads the player to the building, window or place where a thing can be had or a task
/// done. Where nothing in the city helps, a dialog explains the goal.
class SearchSystem final : public Representative<SearchSystem>, public IManager {
public:
    /// Leads the player to where they can do a quest's mission. `mission` is the `Data` of the mission's record, which
    /// also names related kinds of buildings; `done` is how much of it the player has done.
    static void SearchByQuest(const QuestDataItem& quest, const MissionData& mission, int done = 0);
    /// Shows the player where a material is to be had.
    static void SearchByPurchasing(int materialSid);
    /// Leads the player to a building that something else requires, such as an upgrade.
    static void SearchByInfrastructureRequirement(const InfrastructureRequirement& requirement);
    /// Shows the player a scout who walks in the city.
    static void SearchByMissionHouseEntity(int scoutSid);

    /// Raised when a "Find" button begins a search. A window that was to open again later then stays closed, as the
    /// player is led elsewhere.
    static Event<>& OnSearch() { return Instance()->_onSearch; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    Event<> _onSearch;
};
