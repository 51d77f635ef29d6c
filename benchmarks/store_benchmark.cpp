#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "engine/store/store.h"

namespace {
/// A frame that saves a whole city: records of a few hundred letters, all of them changed.
void CommitRecords(benchmark::State& state) {
    std::string name = (std::filesystem::temp_directory_path() / "store_XXXXXX").string();
    const std::filesystem::path folder = mkdtemp(name.data());
    {
        Store store(folder / "store.db");
        std::string text(400, 'x');
        for (auto _ : state) {
            ++text[0];
            for (int i = 0; i < state.range(0); ++i) store.SetText("unit_" + std::to_string(i), text);
            if (!store.Commit()) state.SkipWithError(store.Error().c_str());
        }
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(CommitRecords)->Arg(1)->Arg(1000)->Unit(benchmark::kMillisecond);
}  // namespace
