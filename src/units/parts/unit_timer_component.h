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

/// The panel over a zone that is being opened.
class TimerView : public Component {
public:
    /// `part` goes from 0 to 1.
    void UpdateValue(const std::string& text, float part);
    /// It has the same size on the screen at every distance.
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

/// Counts down over a zone until it can be opened. The panel is made when it is first shown.
class UnitTimerComponent : public Watched {
public:
    explicit UnitTimerComponent(UnitBase& zone) : _zone(zone) {}

    /// Until the record's `UpgradeTime`. Harmless while it counts.
    void Play();
    /// Says that the zone is ready.
    void Stop();
    /// Only stops counting.
    void Destroy();

    void RefreshState(ActionState state);
    /// Only a zone that is being opened, or ready, shows its panel.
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
