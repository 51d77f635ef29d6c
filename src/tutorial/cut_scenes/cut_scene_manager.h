#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "gamedata/progression/cutscene_data_model.h"
#include "save/savable.h"
#include "save/save_system.h"

class CutSceneService;

struct CutSceneSaveDataItem {
    CutSceneName Id = CutSceneName::None;
    std::int64_t ActivatedTime = 0;

    static void Describe(auto& f) {
        f("Id", &CutSceneSaveDataItem::Id);
        f("ActivatedTime", &CutSceneSaveDataItem::ActivatedTime);
    }
};

class CutSceneSaveData final : public SaveRecord<CutSceneSaveData> {
public:
    std::vector<CutSceneSaveDataItem> ActiveCutScene;  // one entry for each time a scene began; its oldest one counts

    std::string GetSaveKey() const override { return SaveKeys::User("CutSceneManager"); }
    static void Describe(auto& f) { f("ActiveCutScene", &CutSceneSaveData::ActiveCutScene, IgnoreNull); }
};

/// Plays the cut scenes, with which the town celebrates a milestone, and remembers when each began. Failures in a cut
/// scene are logged, and the game goes on.
class CutSceneManager final : public SingleSavableRepresentative<CutSceneManager, CutSceneSaveData>, public IManager {
public:
    CutSceneManager();
    ~CutSceneManager() override;

    /// Starts a cut scene, unless it is showing already.
    static void PlayCutScene(CutSceneName id);
    /// Tells all cut scenes that their window has closed.
    static void StopTargetOnScene();
    /// Called with false when the player begins to rearrange the city, and with true when they have finished.
    static void ShowCutScenes(bool show);
    /// The world's cut scenes; null until the player's own world has loaded.
    static CutSceneService* Service();
    static const CutSceneSaveData& Record() { return Instance()->SaveContainer; }

    bool IsNeedSaveAuto() const override { return false; }
    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    void OnSaveChange() { SaveSystem::SetDirty(SaveContainer); }

    std::unique_ptr<CutSceneService> _service;
};
