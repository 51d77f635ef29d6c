/*
 * Builds the cut scenes of a world, sets each up with its row of the design data and resumes those
 * whose time is not over. The save is only read, while the constructor runs. Find serves the named
 * scenes, whereas ForEach also reaches the banker's, which is kept apart.
 */
#include "tutorial/cut_scenes/cut_scene_service.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "foundation/lookups/design_data.h"
#include "server/time/unix_time.h"
#include "tutorial/cut_scenes/building_cut_scenes.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"
#include "tutorial/cut_scenes/cut_scene_premium.h"
#include "tutorial/cut_scenes/outdoor_cut_scenes.h"
#include "world/world_manager.h"

namespace {
// Gives a pointer into the loaded design data, which the caller does not own, or null if the data
// or the row is missing.
const CutsceneDataItem* CutSceneRow(CutSceneName id) {
    const CutsceneData* design = PointerHelper::LoadData<CutsceneDataModel>({});
    if (!design) return nullptr;
    const auto row = std::ranges::find(design->Data, id, &CutsceneDataItem::Id);
    return row == design->Data.end() ? nullptr : &*row;
}

// The save gets new entries at its end, so the search meets the oldest one, and playing a scene
// again does not lengthen its stay. With TimeActivity 300 and the time at 1000, a start at 700
// still counts and one at 699 does not.
bool CutSceneGoesOn(const CutsceneDataItem& item, const CutSceneSaveData& save) {
    constexpr int ForEver = -1;
    if (std::ranges::count(item.World, WorldManager::CurrentWorldName()) == 0) return false;
    const auto oldest = std::ranges::find(save.ActiveCutScene, item.Id, &CutSceneSaveDataItem::Id);
    return oldest != save.ActiveCutScene.end() &&
           (item.TimeActivity == ForEver || oldest->ActivatedTime >= UnixTime::NowTime() - item.TimeActivity);
}
}  // namespace

CutSceneService::CutSceneService(const CutSceneSaveData& save) : _premiumCutScene(std::make_unique<CutScenePremium>()) {
    using enum CutSceneName;
    _cutScenes.push_back(std::make_unique<CutSceneLumberMill>());
    _cutScenes.push_back(std::make_unique<BuildingCutScene>(CityHallWorkers));
    _cutScenes.push_back(std::make_unique<BuildingCutScene>(CityHallOpening));
    _cutScenes.push_back(std::make_unique<CutSceneFishMans>());
    for (const CutSceneName name : {Railway, Quarry, School, ScoutCamp})
        _cutScenes.push_back(std::make_unique<BuildingCutScene>(name));
    _cutScenes.push_back(std::make_unique<CutSceneGasStation>());
    _cutScenes.push_back(std::make_unique<CutSceneLuxuryHouse>());

    _premiumCutScene->Initialize(CutSceneRow(Premium));
    for (const auto& scene : _cutScenes) {
        const CutsceneDataItem* item = CutSceneRow(scene->Name());
        scene->Initialize(item);
        // A scene without a row is still set up and can be found by name, but it does not resume.
        if (item && CutSceneGoesOn(*item, save)) scene->Resume();
    }
}

void CutSceneService::ForEach(void (CutSceneBase::*operation)()) {
    for (const auto& scene : _cutScenes) (*scene.*operation)();
    (*_premiumCutScene.*operation)();
}

CutSceneBase& CutSceneService::Find(CutSceneName id) const {
    for (const auto& scene : _cutScenes)
        if (scene->Name() == id) return *scene;
    throw std::invalid_argument(fmt::format("there is no cut scene {}", int(id)));
}
