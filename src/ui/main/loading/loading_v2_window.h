#pragma once
#include "content/addressables/addressable_manager.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lifecycle/play_state.h"
#include "gamedata/world_name.h"
#include "ui/framework/elements/masked_progress_bar.h"
#include "ui/framework/windows/window.h"
#include "ui/main/loading/offline_locales_loading.h"

/// The loading screen covers the game during every load, shows how far the present stage has come, and entertains the
/// player with tips. It stands in the start scene, since it is needed before any manager exists.
class LoadingV2Window : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }

    /// Shows the loading screen with the picture for this kind of load, or for the world to which the player travels.
    /// Harmless when the screen is already shown.
    void StartAsync(WorldName loadWorld, GameState state = PlayState::CurrentGameState());
    /// Hides all but the picture, when the load has failed and a window says so.
    void HideProgress();
    /// Shows the button that writes to support, when the load has stalled or the support window has closed.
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
    Ref<Object> _simpleGo, _portraitGo;  // one for loading an own town, one for a visit to a friend
    Ref<Image> _avatar;                  // of the friend who is visited
    Ref<CanvasGroup> _group;
    Ref<Image> _background;            // the place that the player travels to, or home
    std::vector<Ref<Image>> _scenery;  // what lies around the background, each named like its sprite
    AssetReference _defaultBackgroundReference;

    OfflineLocalesLoading _locales;
    RoutineHandle _answerRoutine, _stallRoutine;
    double _lastStepTime = 0;
    int _currentDownloadingStageNumber = 0;
    bool _isShowDownloadProgress = false, _isVisit = false;
};
