#pragma once
#include "content/addressables/addressable_manager.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lifecycle/play_state.h"
#include "gamedata/world_name.h"
#include "ui/framework/elements/masked_progress_bar.h"
#include "ui/framework/windows/window.h"
#include "ui/main/loading/offline_locales_loading.h"

/// The loading screen: it covers the game during every load, shows how far the stage under way has come, and keeps the
/// player company with tips. It stands in the start scene, since it is there before any manager.
class LoadingV2Window : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }

    /// Comes up with the picture that goes with the kind of load, which on a journey is that of the world. The load then
    /// opens it as a window. Harmless when it is there already.
    void StartAsync(WorldName loadWorld, GameState state = PlayState::CurrentGameState());
    /// Leaves only the picture: the load has failed, and a window says so.
    void HideProgress();
    /// The load has stalled, or support has closed its window.
    void EnableSupportButton();

    static std::string GetBackgroundNameForWorld(WorldName world);
    static void Describe(Fields<LoadingV2Window>& f);

protected:
    void Initialize(IWindowParams* params) override;
    void OnCleanUp() override;
    void HideAnimation(std::function<void()> done) override;
    std::string AssetKey() const override { return "LoadingPanel"; }

private:
    static constexpr int TotalDownloadingStageCount = 3;

    Routine Prepare(WorldName loadWorld, GameState state);
    Routine ComeLastWithPictures();
    Routine UncoverTheWorld(std::function<void()> done);
    void ShowAvatarOfHost();
    void StopListening();
    void IncrementProgress(const LoadingStage& stage);
    void IncrementSubProgress(LoadingStage& stage);
    void UpdateInfoText();
    Routine ShowAnswers();
    void OnSupportButtonClick();
    void ShowFAQs();
    Routine OfferSupportWhenStalled();
    void OnCopyToBuffer();

    Ref<Label> _progressLabel, _tickerText, _infoText, _supportButtonText;
    Ref<Button> _supportButton;
    Ref<MaskedProgressBar> _progressSlider;
    Ref<Object> _simpleGo, _portraitGo;  // at home and on a journey; on a visit to a friend
    Ref<Image> _avatar;                  // that friend's
    Ref<CanvasGroup> _group;
    Ref<Image> _background;            // the place that one travels to, or home
    std::vector<Ref<Image>> _scenery;  // what lies around it, each called like its sprite
    AssetReference _defaultBackgroundReference;

    OfflineLocalesLoading _locales;
    RoutineHandle _answerRoutine, _stallRoutine;
    double _lastStepTime = 0;
    int _currentDownloadingStageNumber = 0;
    bool _isShowDownloadProgress = false, _isVisit = false;
};
