#pragma once
#include "tutorial/cut_scenes/cut_scene_base.h"

struct BuildingScript;

/// A cut scene that only lays figures over its building while their clip lasts. Each such cut scene is a row of the
/// table in the source file.
class BuildingCutScene final : public CutSceneBase {
public:
    explicit BuildingCutScene(CutSceneName name);

private:
    void OpenAction() override;
    void CloseAction() override;
    void StopScene() override;
    void EndAct(Animator& lead);

    const BuildingScript& _script;
};

/// The garden party at the villa, with confetti and fireworks. The camera returns afterwards.
class CutSceneLuxuryHouse final : public CutSceneBase {
public:
    CutSceneLuxuryHouse() : CutSceneBase(CutSceneName::LuxuryHouse) {}

    void PlayCutScene() override;
    void Abort() override;

private:
    void OpenAction() override;
    void CloseAction() override;
    void StopScene() override {}
    Animator& AddGuest(const std::string& clip, Vec2 position, int order);
    /// Hides or shows the clouds and the dark of the closed district, which would cover the garden party.
    void ShowSurroundings(bool isShown);

    Vec2 _startCameraPosition{0, 0};
    float _startCameraSize = 0;
};
