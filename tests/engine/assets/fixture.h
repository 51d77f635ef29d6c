#pragma once
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/assets/assets.h"
#include "engine/assets/background.h"
#include "engine/assets/bundle.h"
#include "engine/assets/files.h"
#include "engine/scene/fixture.h"

namespace {

class Prices : public Asset {
public:
    std::string Title;
    std::map<std::string, int> Costs;
    int Total = 0;

    static void Describe(Fields<Prices>& f) {
        f("title", &Prices::Title);
        f("costs", &Prices::Costs);
    }

protected:
    void OnLoad() override {
        for (const auto& [name, cost] : Costs) Total += cost;
    }
};

class Route : public Asset {
public:
    int Length = 0;
    static void Describe(Fields<Route>& f) { f("length", &Route::Length); }
};

/// A folder of its own, files, assets and work in the background.
class AssetTest : public SceneTest {
protected:
    AssetTest() {
        std::string name = testing::TempDir() + "assets_XXXXXX";
        folder = mkdtemp(name.data());
        files.AddFolder(folder);
        assets.Register<Prices>();
        assets.Register<Route>();
    }
    ~AssetTest() override {
        scene.reset();
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& name, std::string_view content) const {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << content;
    }
    void Frame(double seconds = 1.0 / 60) {
        background.Poll();
        SceneTest::Frame(seconds);
    }

    std::filesystem::path folder;
    Files files;
    Assets assets;
    Background background{3};
};

}  // namespace
