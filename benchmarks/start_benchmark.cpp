#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <optional>

#include "measured_game.h"
#include "support/temporary_folder.h"

namespace {

namespace fs = std::filesystem;

/// From the program's start in an empty folder until the first world is on the screen, server included.
void StartToTheFirstWorld(benchmark::State& state) {
    const fs::path game = fs::read_symlink("/proc/self/exe").parent_path() / "game";
    const TemporaryFolder folder;
    folder.Write("start.drive", "wait loaded\n");
    const std::string command = "GLIBC_TUNABLES=glibc.malloc.hugetlb=1 '" + game.string() +  // as ./play does
                                "' --content build/content --data '" + (folder / "data").string() + "' --drive '" +
                                (folder / "start.drive").string() + "' > /dev/null 2>&1";
    for (auto _ : state) {
        fs::remove_all(folder / "data");
        if (std::system(command.c_str()) != 0) state.SkipWithError("the game did not start");
    }
}
BENCHMARK(StartToTheFirstWorld)->Unit(benchmark::kMillisecond)->Iterations(3)->UseRealTime();

/// The same on a screen, with the pictures: under 1.5 s.
void StartOnAScreen(benchmark::State& state) {
    std::optional<MeasuredGame> game;
    MeasuredGame::GetMemoryBack();
    for (auto _ : state) {
        game.emplace(Clock::Kind::Live);
        state.PauseTiming();
        game.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(StartOnAScreen)->Unit(benchmark::kMillisecond)->Iterations(3)->MeasureProcessCPUTime()->UseRealTime();

}  // namespace
