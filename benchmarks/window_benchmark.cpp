#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <optional>
#include <set>
#include <sstream>
#include <thread>
#include <vector>

#include "engine/app/drive.h"
#include "engine/core/log_book.h"
#include "engine/core/text/strings.h"
#include "engine/render/pictures/page_reader.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "measured_game.h"
#include "support/running_game.h"
#include "ui/framework/windows/window_manager.h"

namespace {

/// The longest frame of every window while it opens: the game's own work, on a screen also what it gives the device to
/// draw and the wait for pictures, but not the device's work.
class Openings {
public:
    explicit Openings(bool areDrawn) : _areDrawn(areDrawn) {}

    void Watch(Application& application) {
        _listens = false;
        _framesLeft = 0;
        application.FrameEnding.Subscribe([this] {
            double seconds = MeasuredGame::ProcessorSeconds() - _frameBegan;
            if (_areDrawn) seconds += Draw();
            EndFrame(seconds);
            BeginFrame();
        });
    }
    void BeginFrame() { _frameBegan = MeasuredGame::ProcessorSeconds(); }

    std::map<std::string, double> Longest;  // in seconds, by the window's class

private:
    double Draw() {
        // Drives wait for many seconds, of which it is enough to draw some frames.
        const bool isReading = PageReader::Get().IsReading();
        if (_framesLeft <= 0 && !isReading && Clock::Get().Frame() % 30 != 0) return 0;
        // Pictures have as long to come as on a screen.
        constexpr std::chrono::microseconds frame(16667);
        if (isReading) std::this_thread::sleep_until(_lastDrawn + frame);
        _lastDrawn = std::chrono::steady_clock::now();
        std::vector<const Camera*> cameras;
        for (const auto& root : Scene::Get().Roots())
            for (const Camera* camera : root->AllBelow<Camera>()) cameras.push_back(camera);
        const double start = MeasuredGame::ProcessorSeconds();
        for (const Camera* camera : cameras) Renderer::Get().Collect(*camera, camera->Mask, _list);
        const double seconds = MeasuredGame::ProcessorSeconds() - start, waited = PageReader::Get().SecondsWaited();
        Renderer::Get().Frame();
        return seconds + PageReader::Get().SecondsWaited() - waited;
    }
    void EndFrame(double seconds) {
        if (!RunningGame::IsPlaying()) return Count("LoadingV2Window", seconds);  // what it covers takes its time, too
        if (!std::exchange(_listens, true))
            WindowManager::BeforeOpenWindowEvent().Subscribe([this](const WindowQueue& request) {
                _window = request.Type->name;
                _framesLeft = 40;
            });
        if (_framesLeft-- > 0) Count(_window, seconds);
    }
    void Count(const std::string& window, double seconds) { Longest[window] = std::max(Longest[window], seconds); }

    const bool _areDrawn;
    bool _listens = false;
    std::string _window;
    int _framesLeft = 0;
    double _frameBegan = 0;
    std::chrono::steady_clock::time_point _lastDrawn;
    DrawList _list;
};

/// A drive of tests/screens, which shows windows with real content.
void Play(const std::filesystem::path& drive, bool isDrawn, Openings& openings) {
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder / "server");
    std::ifstream file(drive);
    for (bool goesOn = true; goesOn;) {
        MeasuredGame::GetMemoryBack();
        RunningGame game(RunningGame::OptionsFor(folder / "phone"), folder / "server");
        std::optional<PageReader> pages;
        if (isDrawn) {
            Renderer::Get().SetDetail(0.1f);
            Renderer::Get().Frame();  // off-screen the device comes with the first one
            pages.emplace();
        }
        openings.Watch(game.App());
        LogBook::Get().Allow("");  // here a kill is an orderly end, which hears of more requests that fail
        goesOn = false;
        for (std::string line; !goesOn && std::getline(file, line);) {
            line = Replace(line, "LANGUAGE", "English");
            for (const std::string_view step : Split(line, " ; ")) {
                goesOn = step == "kill";
                if (goesOn || step.starts_with("shot ")) continue;
                std::istringstream script{std::string(step)};
                std::ostringstream printed, complaint;
                openings.BeginFrame();
                if (Drive(game.App(), printed, complaint).Play(script) != 0)
                    throw std::runtime_error(fmt::format("{}: {}", drive.string(), complaint.str()));
            }
        }
    }
}

/// The longest frame while any window opens for the first time, which should stay under 33 ms.
void OpenEveryWindow(benchmark::State& state) {
    const bool areDrawn = state.range(0);
    Openings openings(areDrawn);
    for (auto _ : state) {
        std::set<std::filesystem::path> drives;
        for (const auto& drive : std::filesystem::directory_iterator("tests/screens")) drives.insert(drive);
        for (const std::filesystem::path& drive : drives) Play(drive, areDrawn, openings);
    }
    std::vector<std::pair<double, std::string>> slowest;
    for (const auto& [window, seconds] : openings.Longest) slowest.emplace_back(seconds, window);
    std::ranges::sort(slowest, std::greater());
    state.counters["windows"] = double(slowest.size());
    state.counters["longestFrameMs"] = slowest.front().first * 1000;
    slowest.resize(std::min<std::size_t>(slowest.size(), 10));
    for (const auto& [seconds, window] : slowest) std::printf("%5.1f ms  %s\n", seconds * 1000, window.c_str());
}
BENCHMARK(OpenEveryWindow)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
