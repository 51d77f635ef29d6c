#pragma once
#include <functional>

#include "gamedata/progression/cutscene_data_model.h"
#include "tutorial/cut_scenes/cut_scene_stage.h"

class CutSceneWindow;

/// One scripted scene. It asks for the scenes' window, which runs `OpenAction` when it opens and `CloseAction` when the
/// player skips. A step that throws ends the scene, and undoes what it has done.
class CutSceneBase : public Watched {
public:
    explicit CutSceneBase(CutSceneName name) : _name(name) {}

    bool IsActive = false;  // it is showing, and cannot be started again
    CutSceneName Name() const { return _name; }
    const CutSceneStage& Staged() const { return Stage; }

    /// Once, with its row of the design data or null.
    void Initialize(const CutsceneDataItem* item);
    virtual void PlayCutScene() { OpenWindow(); }
    /// The player begins, and ends, to rearrange the city.
    virtual void HideCutScene() { StopScene(); }
    virtual void ShowCutScene() {}
    /// The window has closed.
    virtual void StopTargetOnScene() {}
    /// A load within its activity time.
    void Resume();
    /// Ends it at once and without a trace.
    virtual void Abort();

protected:
    using Step = std::function<void()>;

    virtual void OpenAction() = 0;
    virtual void CloseAction() = 0;
    virtual void StopScene() = 0;
    virtual void ContinueActiveScene() {}

    void OpenWindow(bool isLockSkip = false);
    /// Null unless the window is open for this scene.
    CutSceneWindow* OwnWindow() const;
    /// Runs `action` under the window's fade, or after as long when the window is no longer this scene's to close.
    void CloseWithEffect(Step action);
    void CloseWithEffect();
    Sequence After(float seconds, Step step);
    /// For those who call later: does nothing once the scene has been aborted or is gone.
    Step Guarded(Step step);
    /// The view of one of the cars that its row names, in the order of the traffic's design data.
    const std::string& CarName(std::size_t index) const;

    CutSceneStage Stage;

private:
    CutSceneName _name;
    std::vector<std::string> _carsName;
    int _aborts = 0;
};
