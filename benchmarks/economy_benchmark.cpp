/*
 * Measures two frequent operations, telling an event to a hundred subscribers and moving five
 * materials in and out of the stock, and counts how often they ask for memory. The stock runs in a
 * partial game with just two managers, on small tables written for it. `CountAllocations` drives
 * both loops.
 */
#include <benchmark/benchmark.h>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/core/allocations.h"
#include "support/partial_game.h"

namespace {

/// The stock of a rich player: a hundred materials, of which the first ten belong to all worlds.
class Economy {
public:
    Economy() {
        game.Load(GameState::LoadingFromStart);
        for (int sid = 1; sid <= 100; ++sid) StockManager::Transaction().Add({.Materials = {{sid, 1000}}});
    }

private:
    // The files are written in the constructor, and `folder` is declared before `game`, so they
    // are in place when the game is made from them.
    struct Folder : TemporaryFolder {
        Folder() {
            std::string materials, entities;
            for (int sid = 1; sid <= 100; ++sid) {
                const char* comma = sid > 1 ? "," : "";
                // Doubled braces print as one. Row 1 becomes {"ID":1,"ForGlobalStock":true}, and
                // row 11 becomes ,{"ID":11,"ForGlobalStock":false} with the comma in front.
                materials += fmt::format(R"({}{{"ID":{},"ForGlobalStock":{}}})", comma, sid, sid <= 10);
                entities += fmt::format(R"({}{{"ID":{},"type":"Material","TypedId":1}})", comma, sid);
            }
            for (const char* needed : {"fonts", "RuntimeModels"})
                std::filesystem::copy(std::filesystem::path("build/content") / needed, *this / needed);
            Write("GameData/MaterialDataModel.json", R"({"dataList":[)" + materials + "]}");
            Write("GameData/CommonGameDataModel.json", R"({"Data":[)" + entities + "]}");
        }
    } folder;
    PartialGame game{folder, PartialGame::TypesOf<TransactionVerificationManager, StockManager>()};
};

// The first call goes uncounted, so memory that is asked for once and then kept does not show. The
// counter is the total over all iterations, not per call.
void CountAllocations(benchmark::State& state, auto action) {
    action();
    const std::size_t before = Allocations();
    for (auto _ : state) action();
    state.counters["allocations"] = double(Allocations() - before);
}

void EventWithAHundredSubscribers(benchmark::State& state) {
    // The subscriptions go through static functions, yet the listener has to exist for them, so it
    // lives as long as the benchmark.
    EventListener events;
    int heard = 0;
    for (int i = 0; i < 100; ++i)
        EventListener::DataUpdate().Subscribe(
            [&](const EventData& event) { heard += event.Event == EventType::LevelUp; });
    CountAllocations(state, [] { EventListener::OnDataUpdate(TargetEventData(EventType::LevelUp, 2, 5, 0)); });
    benchmark::DoNotOptimize(heard);
}
BENCHMARK(EventWithAHundredSubscribers);

void FiveMaterialsInAndOut(benchmark::State& state) {
    Economy economy;
    // Material 1 belongs to all worlds, the other four do not, so both kinds of stock are used.
    // What is added is removed again, so every iteration starts from the same amounts.
    const Transaction transaction{.Materials = {{1, 5}, {20, 5}, {30, 5}, {40, 5}, {50, 5}}};
    CountAllocations(state, [&] {
        StockManager::Transaction().Add(transaction);
        if (!StockManager::Transaction().Remove(transaction)) std::abort();
    });
}
BENCHMARK(FiveMaterialsInAndOut);

}  // namespace
