/*
 * Counts the progress of one mission and decides when it is done. Progress comes in through
 * `SetCurrentAmount`, or through `AutoCompletePoints` from what the player has already;
 * `RefreshPoints` then compares it with the required amount. Changes are reported through
 * `OnChange`.
 */
#include "progression/quests/mission_state_data.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/core/log.h"
#include "foundation/lookups/admin_data_helper.h"
#include "gamedata/common/interval_driven_data.h"
#include "units/queries/owned_units.h"
#include "units/unit_data.h"
#include "world/world_manager.h"

void MissionStateData::Initialize(const MissionData& data, std::function<void()> onChange) {
    Data = data;
    Id = data.Id;
    OnChange = std::move(onChange);
    const CommonGameDataModel* table = AdminDataHelper::GetModel();
    if (!table) return;
    // Empties each list while handing over its old ids, so that the table can fill it anew.
    for (std::vector<int>* sids : {&Data.MapSids, &Data.Target})
        table->GetConnectednessByMainSid(*sids, std::exchange(*sids, {}));
}

void MissionStateData::SetCurrentAmount(int amount) {
    // An unchanged amount does not call `OnChange`, so it causes no save.
    if (std::exchange(_currentAmount, amount) != amount && OnChange) OnChange();
}

void MissionStateData::RefreshPoints(int questId) {
    // A surplus is cut off: with 5 counted of 3 required, the amount becomes 3.
    if (_isDone || _currentAmount < Data.Amount) return;
    _currentAmount = Data.Amount;
    // Set before the event goes out, so that a handler leading back here returns at once.
    _isDone = true;
    if (OnChange) OnChange();
    EventListener::OnDataUpdate(MissionEventData(questId, Id));
}

void MissionStateData::AutoCompletePoints() {
    if (!Data.IsNeedAutoCompleteOnInit || _isDone) return;
    EventParams goal;
    goal.EventType = Data.Event;
    goal.Targets = Data.Target;
    goal.Required = Data.Event == EventType::CollectResource ? Data.Amount : Data.Level;
    goal.Function = Data.Function;
    goal.Land = Data.Land != WorldName::Undefined ? Data.Land : WorldManager::CurrentWorldName();
    try {
        // Counts the units that have the level: for level 2, units of levels 1, 2 and 4 give 2.
        if (Data.Event == EventType::ReadyUpgrade && Data.Amount > 1) {
            const auto isBuilt = [&](const UnitData* unit) { return unit->Level() >= Data.Level; };
            return SetCurrentAmount(
                std::max(_currentAmount, int(std::ranges::count_if(OwnedUnits(Data.Target), isBuilt))));
        }
        // A mission's counted amount never falls: a player who has bought three benches and put one away has still
        // bought three.
        SetCurrentAmount(std::max(_currentAmount, EventListener::GetAutoCompletePoints(goal, _currentAmount)));
    } catch (const std::exception& e) {
        Log::Error("{}", e.what());
    }
}
