#include <benchmark/benchmark.h>
#include <signal.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <optional>

#include "engine/app/application.h"
#include "engine/core/allocations.h"
#include "engine/core/log.h"
#include "engine/render/renderer.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "server/configuration/development_server.h"
#include "start/entry_point.h"
#include "start/start_game.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/loading/loading_v2_window.h"
#include "units/units_creator.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

namespace fs = std::filesystem;

/// The local server in a process of its own, so that it takes nothing of the game's time.
class Server {
public:
    explicit Server(const fs::path& data) {
        const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "local_server";
        const std::string command =
            "echo $$; exec '" + program.string() + "' --port 0 --content build/content --data '" + data.string() + "'";
        _output = popen(command.c_str(), "r");
        _process = std::atoi(Line().c_str());
        address.RootUrl = Line();
        address.ConnectivityCheckUrl = address.RootUrl + "/204";
    }
    ~Server() {
        if (_process > 0) kill(_process, SIGTERM);
        pclose(_output);
    }
    DevelopmentServer address;

private:
    std::string Line() {
        std::array<char, 200> text{};
        if (!std::fgets(text.data(), int(text.size()), _output)) return {};
        return std::string(text.data(), std::strcspn(text.data(), "\n"));
    }
    FILE* _output;
    int _process;
};

/// The whole game with its first world, in which so many units stand. Its clock is the machine's, so that long work is
/// cut into frames as on a phone.
class City {
public:
    explicit City(int units) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        Log::Get().IsEnabled = false;
        StartGame(application);
        application.FrameEnding.Subscribe([this] { _end = Now(); });
        Play();
        Fill(units);
        Frame();
    }
    ~City() { fs::remove_all(_folder); }

    struct Cost {
        double seconds;  // of the game's own work, without the drawing device
        std::size_t allocations;
    };
    Cost Frame() {
        const double start = Now();
        const std::size_t before = Allocations();
        application.Frame();
        return {_end - start, Allocations() - before};
    }
    struct Load {
        double seconds = 0, longestFrame = 0;
    };
    /// Until the city can be played.
    Load Play() {
        Load load;
        do {
            const double seconds = Frame().seconds;
            load.seconds += seconds;
            load.longestFrame = std::max(load.longestFrame, seconds);
        } while (!EntryPoint::IsWorldLoaded() || WindowManager::IsWindowOpen<LoadingV2Window>());
        return load;
    }

private:
    static double Now() {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }
    void Fill(int units) {
        constexpr int Pine = 901;
        const Int2 size = GridManager::Size();
        for (int i = 0; int(UnitsManager::GetMany.All().size()) < units && i < size.x * size.y / 4; ++i) {
            const Int2 cell = Int2(i % (size.x / 2), i / (size.x / 2)) * 2;
            const GridNode* node = GridManager::ReadonlyNode(cell);
            if (!node->IsInteracting || node->GetRule(MoveRule::IsOccupiedByUnit)) continue;
            UnitData record(Pine);
            record.SetPosition(cell);
            UnitsManager::PushToWorldSave(*UnitsCreator::CreateUnitBaseOnClone(std::move(record), true), true, true);
        }
    }

    fs::path _folder = fs::temp_directory_path() / ("city-" + std::to_string(getpid()));
    double _end = 0;
    Server _server{_folder / "server"};

public:
    // Small, since a machine without a drawing device spends most of the time on pixels.
    Application application{{.Title = "City",
                             .Version = "16.0.0",
                             .IsOffScreen = false,
                             .ScreenSize = {320, 180},
                             .Content = "build/content",
                             .Data = _folder}};
};

void LoadCity(benchmark::State& state) {
    City city(1500);
    double longest = 0;
    for (auto _ : state) {
        SceneNavigator::StartCoroutine(EntryPoint::ReloadWithNewSave());
        while (EntryPoint::IsWorldLoaded()) city.Frame();
        const City::Load load = city.Play();
        state.SetIterationTime(load.seconds);
        longest = std::max(longest, load.longestFrame);
    }
    state.counters["units"] = double(UnitsManager::GetMany.All().size());
    state.counters["longestFrameMs"] = longest * 1000;
}
BENCHMARK(LoadCity)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

/// From one end of the city to the other, from as high as the player can go.
void PanOverCity(benchmark::State& state) {
    City city(1500);
    Camera& camera = *InteractionSystem::CameraControl().GetCamera();
    camera.Size = 8;
    const Vec2 middle = camera.GetObject().Position();
    DrawList list;
    int allocating = 0;  // frames: each second's tick may, but not the others
    float way = 0;
    for (auto _ : state) {
        way += 0.01f;
        camera.GetObject().SetPosition(middle + Vec2(8 * std::sin(way), 4 * std::cos(way)));
        const City::Cost cost = city.Frame();
        const std::size_t before = Allocations();
        const auto start = std::chrono::steady_clock::now();
        Renderer::Get().Collect(camera, camera.Mask, list);
        const std::chrono::duration<double> collecting = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(cost.seconds + collecting.count());
        allocating += cost.allocations + Allocations() - before > 0;
    }
    state.counters["allocatingFrames"] = allocating;
    state.counters["sprites"] = double(list.Vertices().size()) / 4;
}
BENCHMARK(PanOverCity)->Unit(benchmark::kMicrosecond)->Iterations(300)->UseManualTime();

/// One kind of building among few or many others.
void FindUnitsOfAKind(benchmark::State& state) {
    constexpr int CityHall = 302;
    City city(int(state.range(0)));
    for (auto _ : state) benchmark::DoNotOptimize(UnitsManager::GetMany.BySid(CityHall));
}
BENCHMARK(FindUnitsOfAKind)->Arg(0)->Arg(1500);

}  // namespace
