/*
 * Times the reading of all design tables from a folder, and the lookup of one row by its `sId`
 * beside a plain hash table. Both first write an enlarged copy of the built tables into a
 * temporary folder, outside the timing. Where nothing has been built, the copy's size stays 0 and
 * both benchmarks are skipped with an error.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <unordered_map>

#include "engine/assets/assets.h"
#include "engine/assets/data_file.h"
#include "engine/assets/files.h"
#include "gamedata/common/common_game_data_model.h"
#include "gamedata/game_data.h"
#include "support/temporary_folder.h"

namespace {

namespace fs = std::filesystem;

/// The game's design data, as `./play` has built it, ten times over: every list has ten times the rows, each with an id
/// of its own.
struct LargeContent {
    LargeContent() {
        const fs::path built = "build/content/files/models";
        if (!fs::exists(built)) return;
        for (const auto& entry : fs::directory_iterator(built)) {
            Json model = ParseJson(DataFile::Read(entry.path()).value());
            // Only lists directly under the root are repeated. Lists inside a row are copied along
            // with it.
            for (Json& list : model)
                if (list.is_array()) list = Repeated(list);
            const std::string large = model.dump();
            size += large.size();
            folder.Write("models" / entry.path().filename(), large);
        }
    }

    static Json Repeated(const Json& rows) {
        Json all = Json::array();
        for (int copy = 0; copy < 10; ++copy)
            for (Json row : rows) {
                // Shifting by a million per copy keeps ids apart as long as the original ones are
                // below a million: 302 becomes 1000302 in the second copy and 9000302 in the
                // tenth. An id that is no number stays as it is.
                for (const char* id : {"ID", "_id", "Id"})
                    if (row.is_object() && row.contains(id) && row[id].is_number())
                        row[id] = row[id].get<int>() + copy * 1000000;
                all.push_back(std::move(row));
            }
        return all;
    }

    const TemporaryFolder folder;
    std::size_t size = 0;
};

void ReadAllDesignData(benchmark::State& state) {
    const LargeContent content;
    if (!content.size) return state.SkipWithError("build the content first: ./play does");
    for (auto _ : state) {
        // Made within the loop, so setting up the files and registering the models is part of the
        // time.
        Files files;
        files.AddFolder(content.folder.Path());
        Assets assets;
        RegisterGameDataModels(assets);
        benchmark::DoNotOptimize(Assets::LoadFolder("models"));
    }
    // Counts the enlarged text once per iteration, which lets the library report bytes per second.
    state.SetBytesProcessed(std::int64_t(state.iterations() * content.size));
}
BENCHMARK(ReadAllDesignData)->Unit(benchmark::kMillisecond);

/// Beside a bare hash table with the same keys.
void LookUpBySid(benchmark::State& state) {
    const LargeContent content;
    if (!content.size) return state.SkipWithError("build the content first: ./play does");
    Files files;
    files.AddFolder(content.folder.Path());
    Assets assets;
    RegisterGameDataModels(assets);
    GameData data;
    data.ReadModels(Assets::LoadFolder("models"));
    std::vector<int> sids;
    std::unordered_map<int, const CommonGameData*> table;
    for (const CommonGameData& item : data.GetModel<CommonGameDataModel>()->All()) {
        sids.push_back(item.sId);
        // The table only points at the rows, so `data` has to outlive it. If two rows share an
        // `sId`, the later one stays.
        table[item.sId] = &item;
    }
    std::size_t i = 0;
    for (auto _ : state) {
        // Long strides keep successive lookups from walking along neighbouring rows. With 10,000
        // ids the places are 7919, 5838, 3757 and so on, and since 7919 is prime, each is visited
        // once before any repeats, unless the size is a multiple of it.
        const int sid = sids[i = (i + 7919) % sids.size()];
        if (state.range(0))
            benchmark::DoNotOptimize(data.GetDataByModel<CommonGameDataModel>(sid));
        else
            benchmark::DoNotOptimize(table.find(sid)->second);
    }
}
// 0 measures the hash table, 1 the game's model.
BENCHMARK(LookUpBySid)->ArgName("model")->Arg(0)->Arg(1);

}  // namespace
