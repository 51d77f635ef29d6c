#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

/// From the program's start in an empty folder until the first world is on the screen, server included.
void StartToTheFirstWorld(benchmark::State& state) {
    const fs::path game = fs::read_symlink("/proc/self/exe").parent_path() / "game";
    if (!fs::exists(game) || !fs::exists("build/content"))
        return state.SkipWithError("build the game first: ./play does");
    const fs::path folder = fs::temp_directory_path() / ("start-" + std::to_string(getpid()));
    fs::create_directories(folder);
    std::ofstream(folder / "start.drive") << "wait loaded\n";
    const std::string command = "GLIBC_TUNABLES=glibc.malloc.hugetlb=1 '" + game.string() +  // as ./play does
                                "' --content build/content --data '" + (folder / "data").string() + "' --drive '" +
                                (folder / "start.drive").string() + "' > /dev/null 2>&1";
    for (auto _ : state) {
        fs::remove_all(folder / "data");
        if (std::system(command.c_str()) != 0) state.SkipWithError("the game did not start");
    }
    fs::remove_all(folder);
}
BENCHMARK(StartToTheFirstWorld)->Unit(benchmark::kMillisecond)->Iterations(3)->UseRealTime();

}  // namespace
