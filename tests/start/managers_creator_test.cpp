/*
 * Reloads a manager whose Unload throws, and checks that its Load is not reached. The routine runs
 * in a host of the test's own, so no whole game has to be started.
 */
#include "start/managers_creator.h"

#include <gtest/gtest.h>

#include "content/loaded_content.h"
#include "engine/app/application.h"
#include "server/configuration/app_config_root.h"
#include "start/entry_point.h"
#include "support/temporary_folder.h"

namespace {

class StubbornManager final : public IManager {
public:
    int Loads = 0;
    Routine Load(GameState) override {
        ++Loads;
        co_return;
    }
    void Unload(GameState) override { throw std::runtime_error("it holds on to the old save"); }
};

}  // namespace

TEST(ManagersCreator, AManagerThatDoesNotUnloadIsNotLoadedAgain) {
    const TemporaryFolder folder;
    Application application{{.Title = "", .Version = "1", .Content = folder.Path(), .Data = folder.Path()}};
    const AppConfigRoot config;
    const LoadedContent content;
    PlayState play;
    RoutineHost host;
    Managers managers;
    const ManagerType& type = TypeOfManager<StubbornManager>();
    // Already in place, so the reload has an old one to unload first.
    managers[&type] = type.Make();
    host.Start(ManagersCreator::ReloadManager(managers, type, true, GameState::GameSession));
    application.Frame();
    // The manager has to be in the map still, or there is no counter to read.
    EXPECT_EQ(dynamic_cast<StubbornManager&>(**managers.Find(&type)).Loads, 0);
}
