#pragma once
#include "engine/scene/routine.h"
#include "tutorial/cut_scenes/cut_scene_base.h"

/// The banker's cut scene: he introduces himself, comes by car where a road leads to his place, and waits by the road
/// with a bubble that opens the bank. Nothing in the game starts this cut scene yet.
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
    /// Lets the banker get out of his car, which stands until this routine has ended.
    static Routine Arrive(Ref<CutScenePremium> scene);
    void AddBanker(Vec2 position, int order);
    void AddBubble(Vec2 position);
    void Idle();

    Ref<CarEntity> _spawnedCar;  // the banker's car, while it brings him
    Ref<Animator> _banker;
    Vec2 _spawnTile{0, 0};
    Sequence _idle;
};
