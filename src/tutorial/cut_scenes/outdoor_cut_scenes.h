#pragma once
#include "tutorial/cut_scenes/cut_scene_base.h"
#include "tutorial/cut_scenes/cut_scene_help_service.h"

/// The cut scenes on the roads and at the shore. A player who skips one only closes its window: it goes on in the city.

/// Workers open the lumber mill, while two cars wait on the closed road.
class CutSceneLumberMill final : public CutSceneBase {
public:
    CutSceneLumberMill() : CutSceneBase(CutSceneName::Lumbermill) {}

private:
    void OpenAction() override;
    void CloseAction() override {}
    void StopScene() override;
    void Close();
};

/// Three bikers fill up at the petrol station, and leave it as traffic.
class CutSceneGasStation final : public CutSceneBase {
public:
    CutSceneGasStation() : CutSceneBase(CutSceneName::GasStation) {}

private:
    void OpenAction() override;
    void CloseAction() override {}
    void StopScene() override { IsActive = false; }
    void OneBikersStart(UnitBase& station);
    void TwoBikersStart(UnitBase& station);
    CutSceneHelpService::Lane CloseLane(Vec2 position, Side side);
    void OpenLane(const CutSceneHelpService::Lane& lane);
};

/// Two fishermen with their boat. They stay when the player skips the cut scene, and are back after a load for as long
/// as the design data keeps it active.
class CutSceneFishMans final : public CutSceneBase {
public:
    CutSceneFishMans() : CutSceneBase(CutSceneName::FishMans) {}

    void PlayCutScene() override;

private:
    struct Act {
        const char* Clip;
        float Seconds;
    };

    void OpenAction() override;
    void CloseAction() override { _cutSceneSequence.Kill(); }
    void StopScene() override { Stage.RemoveFigures(); }
    void ContinueActiveScene() override;
    void AddFisherman(Vec2 position, const std::vector<Act>& acts);

    Sequence _cutSceneSequence;
};
