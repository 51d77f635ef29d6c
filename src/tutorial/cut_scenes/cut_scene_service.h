#pragma once
#include <memory>
#include <vector>

#include "tutorial/cut_scenes/cut_scene_base.h"

class CutSceneSaveData;

/// The cut scenes of the player's own world, made anew with each load.
class CutSceneService {
public:
    /// Makes the world's cut scenes. Those that the save remembers go on if their time in the city is not over.
    explicit CutSceneService(const CutSceneSaveData& save);

    /// `PlayCutScene` and `IsCutSceneShowing` throw for a name that no cut scene has.
    void PlayCutScene(CutSceneName id) { Find(id).PlayCutScene(); }
    bool IsCutSceneShowing(CutSceneName id) const { return Find(id).IsActive; }

    /// Calls `operation` on all cut scenes, the banker's too, which does nothing unless it has been played.
    void ForEach(void (CutSceneBase::*operation)());
    const std::vector<std::unique_ptr<CutSceneBase>>& Scenes() const { return _cutScenes; }
    /// The banker's cut scene. It has no `CutSceneName`, and so far only test scripts start it.
    CutSceneBase& Banker() { return *_premiumCutScene; }

private:
    CutSceneBase& Find(CutSceneName id) const;

    std::vector<std::unique_ptr<CutSceneBase>> _cutScenes;
    std::unique_ptr<CutSceneBase> _premiumCutScene;
};
