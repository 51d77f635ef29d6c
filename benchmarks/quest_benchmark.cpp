/*
 * Measures what a large quest design costs, once when it is loaded and once when an event passes
 * by. Both benchmarks build the same city, whose constructor hands a generated design to the quest
 * manager, loads it and runs a frame. The first then loads the same design again and again, timed
 * by hand; the second sends one unchanging event through the listener and counts allocations.
 */
#include <benchmark/benchmark.h>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/core/allocations.h"
#include "measured_game.h"
#include "progression/quest_manager.h"
#include "services/statistics/handlers/handler_service.h"
#include "services/statistics/statistics_manager.h"
#include "support/quest_design.h"

namespace {

/// Twenty lines of fifty quests with three missions each; the first of each line is current.
class CityWithAThousandQuests {
public:
    CityWithAThousandQuests() {
        constexpr int First = 1001, Lines = 20;
        const char* missions = R"({"ID":1,"Event":12,"Crafting":[30],"Target":[392],"need":1},
                                  {"ID":2,"Event":11,"Target":[57],"Level":2,"need":1},
                                  {"ID":3,"Event":6,"Target":[101],"func":"sum","need":5})";
        // Ids run from 1001 to 2000. The first twenty get 1 as their second argument, the others
        // the id twenty below: 1021 follows 1001 and 1041 follows 1021, which gives twenty chains
        // of fifty.
        for (int id = First; id < First + 1000; ++id) _design.Add(id, id < First + Lines ? 1 : id - Lines, missions);
        Manager = &QuestManager::UseDesign(_design.Model());
        Manager->LoadData();
        Game.Frame();
    }

private:
    QuestDesign _design;  // outlives the game

public:
    MeasuredGame Game;
    QuestManager* Manager;
};

void LoadAThousandQuests(benchmark::State& state) {
    CityWithAThousandQuests city;
    for (auto _ : state) {
        const double start = MeasuredGame::ProcessorSeconds();
        city.Manager->LoadData();
        state.SetIterationTime(MeasuredGame::ProcessorSeconds() - start);
        // This frame comes after the time has been taken, so it does not count as loading.
        city.Game.Frame();
    }
    state.counters["current"] = double(QuestManager::Collection().GetCurrentQuests().size());
}
BENCHMARK(LoadAThousandQuests)->UseManualTime()->Iterations(20)->Unit(benchmark::kMillisecond);

void EventPastAThousandQuests(benchmark::State& state) {
    CityWithAThousandQuests city;
    EventListener::DataUpdate().Unsubscribe(&StatisticsManager::Handler());  // which would report every collected craft
    const ReadyCraftEventData event(81, 1, 2, 9);  // of a kind that missions wait for, but with another recipe
    const std::size_t before = Allocations();
    for (auto _ : state) EventListener::OnDataUpdate(event);
    // Read before the counter is stored, since a new entry in the counters can allocate too. The
    // number is a total over the whole run, not an average per event.
    const std::size_t allocations = Allocations() - before;
    state.counters["allocations"] = double(allocations);
}
BENCHMARK(EventPastAThousandQuests)->Unit(benchmark::kMicrosecond);

}  // namespace
