#pragma once
#include <cstdint>
#include <string>

#include "engine/core/event.h"
#include "engine/motion/sequence.h"
#include "engine/scene/component.h"
#include "units/unit_data.h"

class Label;
class ProgressBar;
class UnitBase;

/// The panel over a zone that is being opened, with a clock and a bar.
class TimerView : public Component {
public:
    /// Shows `text` as the time left, and fills the bar by `part`, from 0 to 1.
    void UpdateValue(const std::string& text, float part);
    /// Keeps the panel's size on the screen the same at every distance of the camera.
    void UpdateScale(float distance);
    void SetTimerStart();
    void SetTimerDone();
    void ShowCanvas() { _canvas->SetActive(true); }
    bool SliderVisibility() const;
    void SetSliderVisibility(bool isVisible);

    static void Describe(Fields<TimerView>& f);

protected:
    void OnCreate() override;

private:
    Ref<Object> _canvas, _doneIcon, _clockIcon, _fillArea;
    Ref<Label> _value;
    Ref<ProgressBar> _slider;
};

/// Counts down over a zone until the zone can be opened. The panel is made when it is first shown.
class UnitTimerComponent : public Watched {
public:
    explicit UnitTimerComponent(UnitBase& zone) : _zone(zone) {}

    /// Counts down to the `UpgradeTime` in the zone's record. Harmless when the countdown runs already.
    void Play();
    /// Stops the countdown, and shows that the zone is ready to be opened.
    void Stop();
    /// Stops the countdown, and leaves its panel as it is.
    void Destroy();

    void RefreshState(ActionState state);
    /// Shows or hides the countdown's panel. Only a zone that is being opened, or ready for it, shows one.
    void SetActivity(bool isActive);
    bool Visible() const;

private:
    TimerView* MakeView();
    void UpdateView();

    UnitBase& _zone;
    Ref<TimerView> _view;
    Sequence _growing;
    Subscription _tick = 0;
};
