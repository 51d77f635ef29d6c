#pragma once
#include <functional>
#include <string>

#include "ui/framework/counters/indicators.h"

/// The left half of the dashboard: the levels of experience and happiness, the workers, and a timer for windows that
/// have one.
class MainDashboardTopLeftPanel : public Component {
public:
    struct Params {
        bool IsExperienceEnable = true, IsHappyEnable = true, IsTechnoEnable = true;
        bool IsInteractable = true;
        bool IsTimerActive = false;
        std::function<std::string()> TimerFunction{};  // gives the timer's text in every frame, until `CleanUp`
    };

    void InitialInitialize();
    /// Makes the counters show the current world's materials.
    void BindToWorld();
    void Initialize(const Params& params);
    void CleanUp() { Initialize({}); }
    void RefreshAllIndicators();
    void Show() { SlideTo({0, 0}); }
    void Hide() { SlideTo({-500, 500}); }
    /// The icon on the counter of this material; null when the dashboard's left half has no such counter.
    Object* AnchorOf(int sid) const;

    static void Describe(Fields<MainDashboardTopLeftPanel>& f);

protected:
    void OnDestroy() override { _timerProcess.Stop(); }

private:
    void SlideTo(Vec2 position);
    void RefreshWorker();
    void RefreshSliders();
    Routine RunTimer(std::function<std::string()> text);

    Ref<Object> _indicatorsPanel, _workersIndicator, _workerIcon, _timer;
    Ref<SliderInterfaceIndicator> _sliderIndicatorExpirience, _sliderIndicatorHappines;
    Ref<Label> _textMeshWorker, _timerText;
    int _happiness = 0, _temporaryWorkers = 0;  // sids of the current world's materials
    MaterialSubscription _subscription;
    RoutineHandle _timerProcess;
    Sequence _animation;
};
