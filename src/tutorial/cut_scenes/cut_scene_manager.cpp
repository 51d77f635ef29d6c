/*
 * Guards the way from the game to the cut scenes. Load builds a CutSceneService from the save and
 * subscribes to rearranging, so that the scenes hide while the city is being changed. The static
 * calls go through WithCutScenes, which skips them when there is no service and logs what they
 * throw.
 */
#include "tutorial/cut_scenes/cut_scene_manager.h"

#include "engine/core/log.h"
#include "interaction/rearranging.h"
#include "server/time/unix_time.h"
#include "tutorial/cut_scenes/cut_scene_service.h"

namespace {
void WithCutScenes(const std::function<void(CutSceneService&)>& action) {
    try {
        if (CutSceneService* service = CutSceneManager::Service()) action(*service);
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
    }
}
}  // namespace

CutSceneManager::CutSceneManager() = default;
CutSceneManager::~CutSceneManager() = default;

CutSceneService* CutSceneManager::Service() {
    return Instance() ? Instance()->_service.get() : nullptr;
}

Routine CutSceneManager::Load(GameState state) {
    Initialize(this);
    if (state == GameState::LoadFriendWorld) co_return;
    // Ends the old service's scenes and subscription before a new service takes its place.
    Unload(state);
    _service = std::make_unique<CutSceneService>(SaveContainer);
    Rearranging::OnChanged().Subscribe(this, [](bool isQuiet) { ShowCutScenes(!isQuiet); });
}

void CutSceneManager::Unload(GameState) {
    if (!_service) return;
    Rearranging::OnChanged().Unsubscribe(this);
    _service->ForEach(&CutSceneBase::Abort);
}

void CutSceneManager::PlayCutScene(CutSceneName id) {
    WithCutScenes([id](CutSceneService& service) {
        // This lookup throws for an unknown name, so such a name never reaches the save. A scene
        // that is showing adds no second entry.
        if (service.IsCutSceneShowing(id)) return;
        Instance()->SaveContainer.ActiveCutScene.push_back({id, UnixTime::NowTime()});
        Instance()->OnSaveChange();
        service.PlayCutScene(id);
    });
}

void CutSceneManager::StopTargetOnScene() {
    WithCutScenes([](CutSceneService& service) { service.ForEach(&CutSceneBase::StopTargetOnScene); });
}

void CutSceneManager::ShowCutScenes(bool show) {
    WithCutScenes([show](CutSceneService& service) {
        service.ForEach(show ? &CutSceneBase::ShowCutScene : &CutSceneBase::HideCutScene);
    });
}
