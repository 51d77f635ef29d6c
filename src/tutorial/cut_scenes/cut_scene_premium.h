#pragma once
#include "engine/scene/routine.h"
#include "tutorial/cut_scenes/cut_scene_base.h"

/// The banker introduces himself, comes by car where a road leads to his place, and then waits by the road with a
/// bubble that opens the bank. Nothing in the game starts him yet.
class CutScenePremium final : public CutSceneBase {
public:
    CutScenePremium() : CutSceneBase(CutSceneName::None) {}

    void PlayCutScene() override;
    void HideCutScene() override;
    void ShowCutScene() override;
    void Abort() override;

private:
    void OpenAction() override;
    void CloseAction() override {}
    void StopScene() override { Abort(); }
    void ContinueActiveScene() override;
    /// The car stands until this has ended.
    static Routine Arrive(Ref<CutScenePremium> scene);
    void AddBanker(Vec2 position, int order);
    void AddBubble(Vec2 position);
    void Idle();

    Ref<CarEntity> _spawnedCar;  // while it brings him
    Ref<Animator> _banker;
    Vec2 _spawnTile{0, 0};
    Sequence _idle;
};
