/*
 * Makes the cut scenes reachable for test scripts and registers the components of their window.
 * StartCutScenes adds the commands; their handlers run later and look up the service anew each
 * time, because loading a world replaces it.
 */
#include "tutorial/cut_scenes/cut_scenes_start.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/app/operations.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "tutorial/cut_scenes/cut_scene_event_listener.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"
#include "tutorial/cut_scenes/cut_scene_service.h"
#include "tutorial/cut_scenes/cut_scene_window.h"

namespace {

CutSceneService& LoadedCutScenes() {
    if (!CutSceneManager::Service()) throw std::runtime_error("the world has not loaded yet");
    return *CutSceneManager::Service();
}

void PlayCutSceneByName(const Words& words) {
    // The banker is called directly, so no entry is saved and an exception reaches the caller. The
    // other names go through the manager, which logs exceptions and does nothing while there is no
    // service.
    if (words.Text(0) == "Banker") return LoadedCutScenes().Banker().PlayCutScene();
    CutSceneManager::PlayCutScene(words.Enum<CutSceneName>(0));
}

// The count of closed nodes is one of blocks, so a node blocked twice counts as 2. The banker adds
// only his figures.
Json CutScenesNow() {
    Json showing = Json::array();
    std::size_t figures = LoadedCutScenes().Banker().Staged().FigureCount(), closedNodes = 0;
    for (const auto& scene : LoadedCutScenes().Scenes()) {
        if (scene->IsActive) showing.push_back(std::string(NameOf(scene->Name())));
        figures += scene->Staged().FigureCount();
        closedNodes += scene->Staged().BlockCount();
    }
    return {{"showing", showing},
            {"figures", figures},
            {"closedNodes", closedNodes},
            {"entries", CutSceneManager::Record().ActiveCutScene.size()}};
}

}  // namespace

void StartCutScenes() {
    ComponentTypes::Get().Register<CutSceneWindow>();
    ComponentTypes::Get().Register<CutScenePanel>();

    Operations& operations = Operations::Get();
    // Any word other than "on" switches them off.
    operations.AddAction("cut-scenes on|off",
                         [](const Words& words) { Doorkeeper::Get().Set({Unasked::CutScene}, words.Text(0) == "on"); });
    operations.AddAction("cut-scene NAME", PlayCutSceneByName);
    operations.AddQuestion("cut-scenes", CutScenesNow);
}
