#pragma once
#include <functional>

#include "gamedata/progression/cutscene_data_model.h"
#include "tutorial/cut_scenes/cut_scene_stage.h"

class CutSceneWindow;

/// A scripted cut scene. The cut scenes' window runs `OpenAction` when it opens, and `CloseAction` when the player
/// skips the scene. When a step throws, the scene ends, and what it has done is undone.
class CutSceneBase : public Watched {
public:
    explicit CutSceneBase(CutSceneName name) : _name(name) {}

    bool IsActive = false;  // true while the scene is showing; it cannot be started again then
    CutSceneName Name() const { return _name; }
    const CutSceneStage& Staged() const { return Stage; }

    /// Called once, with the scene's row of the design data, or null without one.
    void Initialize(const CutsceneDataItem* item);
    virtual void PlayCutScene() { OpenWindow(); }
    /// `HideCutScene` is called when the player begins to rearrange the city, `ShowCutScene` when they have finished.
    virtual void HideCutScene() { StopScene(); }
    virtual void ShowCutScene() {}
    /// Called when the cut scenes' window has closed.
    virtual void StopTargetOnScene() {}
    /// Lets the scene go on after a load, if the time for which it stays in the city is not over.
    void Resume();
    /// Ends the scene at once, and removes all that it has put into the city.
    virtual void Abort();

protected:
    using Step = std::function<void()>;

    virtual void OpenAction() = 0;
    virtual void CloseAction() = 0;
    virtual void StopScene() = 0;
    virtual void ContinueActiveScene() {}

    void OpenWindow(bool isLockSkip = false);
    /// The cut scenes' window, or null unless it is open for this scene.
    CutSceneWindow* OwnWindow() const;
    /// Runs `action` while the cut scenes' window is dark, and closes the window. Without an open window, `action` runs
    /// after the time that the window would take to go dark.
    void CloseWithEffect(Step action);
    void CloseWithEffect();
    Sequence After(float seconds, Step step);
    /// Wraps a step that is called later, so that it does nothing once the scene has been aborted or is gone.
    Step Guarded(Step step);
    /// The name of a car that the scene's row in the design data lists. `index` counts these cars in the order of the
    /// traffic's.
    const std::string& CarName(std::size_t index) const;

    CutSceneStage Stage;

private:
    CutSceneName _name;
    std::vector<std::string> _carsName;
    int _aborts = 0;
};
