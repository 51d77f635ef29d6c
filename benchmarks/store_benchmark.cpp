#include <benchmark/benchmark.h>

#include "engine/store/store.h"
#include "support/temporary_folder.h"

namespace {
/// A frame that saves a whole city: records of a few hundred letters, all of them changed.
void CommitRecords(benchmark::State& state) {
    const TemporaryFolder folder;
    Store store(folder / "store.db");
    std::string text(400, 'x');
    for (auto _ : state) {
        ++text[0];
        for (int i = 0; i < state.range(0); ++i) store.SetText("unit_" + std::to_string(i), text);
        if (!store.Commit()) state.SkipWithError(store.Error().c_str());
    }
}
BENCHMARK(CommitRecords)->Arg(1)->Arg(1000)->Unit(benchmark::kMillisecond);
}  // namespace
