#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <vector>

#include "engine/app/drive.h"
#include "engine/core/log_book.h"
#include "engine/core/text/strings.h"
#include "measured_game.h"
#include "support/running_game.h"
#include "ui/framework/windows/window_manager.h"

namespace {

/// The longest frame of every window while it opens: the game's own work, without drawing.
class Openings {
public:
    void Watch(Application& application) {
        _listens = false;
        _framesLeft = 0;
        application.FrameEnding.Subscribe([this] {
            if (RunningGame::IsPlaying()) EndFrame();
            BeginFrame();
        });
    }
    void BeginFrame() { _frameBegan = MeasuredGame::ProcessorSeconds(); }

    std::map<std::string, double> Longest;  // in seconds, by the window's class

private:
    void EndFrame() {
        if (!std::exchange(_listens, true))
            WindowManager::BeforeOpenWindowEvent().Subscribe([this](const WindowQueue& request) {
                _window = request.Type->name;
                _framesLeft = 40;
            });
        if (_framesLeft-- > 0)
            Longest[_window] = std::max(Longest[_window], MeasuredGame::ProcessorSeconds() - _frameBegan);
    }

    bool _listens = false;
    std::string _window;
    int _framesLeft = 0;
    double _frameBegan = 0;
};

/// A drive of tests/screens, which shows windows with real content.
void Play(const std::filesystem::path& drive, Openings& openings) {
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder / "server");
    std::ifstream file(drive);
    for (bool goesOn = true; goesOn;) {
        RunningGame game(RunningGame::OptionsFor(folder / "phone"), folder / "server");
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
    Openings openings;
    for (auto _ : state) {
        std::set<std::filesystem::path> drives;
        for (const auto& drive : std::filesystem::directory_iterator("tests/screens")) drives.insert(drive);
        for (const std::filesystem::path& drive : drives) Play(drive, openings);
    }
    std::vector<std::pair<double, std::string>> slowest;
    for (const auto& [window, seconds] : openings.Longest) slowest.emplace_back(seconds, window);
    std::ranges::sort(slowest, std::greater());
    state.counters["windows"] = double(slowest.size());
    state.counters["longestFrameMs"] = slowest.front().first * 1000;
    slowest.resize(std::min<std::size_t>(slowest.size(), 10));
    for (const auto& [seconds, window] : slowest) std::printf("%5.1f ms  %s\n", seconds * 1000, window.c_str());
}
BENCHMARK(OpenEveryWindow)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
