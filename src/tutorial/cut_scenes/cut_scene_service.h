#pragma once
#include <memory>
#include <vector>

#include "tutorial/cut_scenes/cut_scene_base.h"

class CutSceneSaveData;

/// The scenes of one load of the player's own world.
class CutSceneService {
public:
    /// Scenes that began within their activity time go on.
    explicit CutSceneService(const CutSceneSaveData& save);

    /// Both throw for a name that no scene has.
    void PlayCutScene(CutSceneName id) { Find(id).PlayCutScene(); }
    bool IsCutSceneShowing(CutSceneName id) const { return Find(id).IsActive; }

    /// The banker too, who has nothing to do unless somebody has played him.
    void ForEach(void (CutSceneBase::*operation)());
    const std::vector<std::unique_ptr<CutSceneBase>>& Scenes() const { return _cutScenes; }
    /// No name and no event leads to him.
    CutSceneBase& Banker() { return *_premiumCutScene; }

private:
    CutSceneBase& Find(CutSceneName id) const;

    std::vector<std::unique_ptr<CutSceneBase>> _cutScenes;
    std::unique_ptr<CutSceneBase> _premiumCutScene;
};
