#pragma once
#include <array>
#include <functional>

#include "ui/framework/windows/window.h"

/// Tells the player that all workers are busy. The panel appears in three stages: it fades in, the character speaks,
/// the button comes. A tap hurries the running stage, and a second tap the next one.
class TutorialWorkersLimitPanel : public Component {
public:
    void Initialize(std::function<void()> close);
    void OnClick();
    static void Describe(Fields<TutorialWorkersLimitPanel>& f);

private:
    Routine Appear(std::function<void()> close);
    Routine Stage(std::size_t number, float seconds, std::function<void(float seconds)> show);

    Ref<CanvasGroup> _canvasGroup, _button;
    Ref<Object> _cloud, _ziziz;
    std::array<float, 3> _timeScales{};
    std::size_t _clickCount = 0;  // the stage that the next tap hurries
};

struct TutorialWorkersLimitParams : IWindowParams {
    std::function<void()> CloseCallback;
};

/// Explains that all workers are busy. Only the older version of the main tutorial opens this window.
class TutorialWorkersLimitWindow : public Window<TutorialWorkersLimitParams> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::OfSteps; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<TutorialWorkersLimitWindow>& f);

protected:
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<TutorialWorkersLimitPanel> _panel;
    std::function<void()> _onClose;
};
