/*
 * Provides two small asset types and a fixture that serves files from a temporary folder. A frame
 * polls the background work before it steps the scene.
 */
#pragma once
#include <cstdlib>
#include <filesystem>

#include "engine/assets/assets.h"
#include "engine/assets/background.h"
#include "engine/assets/bundle.h"
#include "engine/assets/files.h"
#include "engine/scene/fixture.h"
#include "support/temporary_folder.h"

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
    // Total is not a described field but a sum made after reading: costs of 2 and 3 give 5. It
    // adds to the old value, so a second call would count twice.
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
        files.AddFolder(folder.Path());
        assets.Register<Prices>();
        assets.Register<Route>();
    }
    // The scene belongs to the base class and would otherwise outlive the assets and files
    // declared here.
    ~AssetTest() override { scene.reset(); }
    void Write(const std::string& name, std::string_view content) const { folder.Write(name, content); }
    void Frame(double seconds = 1.0 / 60) {
        background.Poll();
        SceneTest::Frame(seconds);
    }

    const TemporaryFolder folder;
    Files files;
    Assets assets;
    Background background{3};
};

}  // namespace
