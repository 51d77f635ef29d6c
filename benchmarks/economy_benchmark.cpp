#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "content/content_manager.h"
#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/app/application.h"
#include "engine/core/allocations.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/game_data.h"
#include "server/configuration/app_config_root.h"
#include "start/entry_point.h"

namespace {

namespace fs = std::filesystem;

/// The stock of a rich player: a hundred materials, of which the first ten belong to all worlds.
class Economy {
public:
    Economy() {
        for (IManager* manager : std::initializer_list<IManager*>{&journal, &stock}) {
            dynamic_cast<ISavableV2&>(*manager).LoadData();
            SceneNavigator::StartCoroutine(manager->Load(GameState::LoadingFromStart));
        }
        TransactionVerificationManager::Service().WorldStartLoad();
        for (int sid = 1; sid <= 100; ++sid) StockManager::Transaction().Add({.Materials = {{sid, 1000}}});
    }

private:
    struct Folder {
        fs::path path = fs::temp_directory_path() / ("economy-" + std::to_string(getpid()));
        Folder() {
            fs::create_directories(path / "GameData");
            std::string materials, entities;
            for (int sid = 1; sid <= 100; ++sid) {
                const char* comma = sid > 1 ? "," : "";
                materials += fmt::format(R"({}{{"ID":{},"ForGlobalStock":{}}})", comma, sid, sid <= 10);
                entities += fmt::format(R"({}{{"ID":{},"type":"Material","TypedId":1}})", comma, sid);
            }
            std::ofstream(path / "GameData/MaterialDataModel.json") << R"({"dataList":[)" << materials << "]}";
            std::ofstream(path / "GameData/CommonGameDataModel.json") << R"({"Data":[)" << entities << "]}";
        }
        ~Folder() { fs::remove_all(path); }
    } folder;
    Application application{{.Title = "", .Version = "1", .Content = folder.path, .Data = folder.path}};
    struct Models {
        Models() { RegisterGameDataModels(Assets::Get()); }
    } models;
    AppConfigRoot config;
    SaveSystem saves{application.FrameEnding};
    LoadedContent content;
    EventListener events;
    PlayState play;
    TransactionVerificationManager journal;
    StockManager stock;
};

void CountAllocations(benchmark::State& state, auto action) {
    action();
    const std::size_t before = Allocations();
    for (auto _ : state) action();
    state.counters["allocations"] = double(Allocations() - before);
}

void EventWithAHundredSubscribers(benchmark::State& state) {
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
    const Transaction transaction{.Materials = {{1, 5}, {20, 5}, {30, 5}, {40, 5}, {50, 5}}};
    CountAllocations(state, [&] {
        StockManager::Transaction().Add(transaction);
        if (!StockManager::Transaction().Remove(transaction)) std::abort();
    });
}
BENCHMARK(FiveMaterialsInAndOut);

}  // namespace
