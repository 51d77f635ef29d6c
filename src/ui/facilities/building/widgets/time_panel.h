#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/core/event.h"
#include "engine/scene/component.h"

class Button;
class Label;
class ProgressBar;
class SpeedUpButton;
class UnitData;

/// The countdown of a building's running process ("parts/building/time_bar"), with the speed-up button that its
/// template names. It is seen only while a process runs, but with a "timerIcon" it also shows the duration before the
/// start.
class TimePanel : public Component {
public:
    struct TickTimeTextParams {
        std::string BoostButtonText{}, Append{};  // texts before the price and after the countdown
        int ProcessTime = 0;                      // the whole duration
        Ref<const ::UnitData> UnitData{};
        std::function<void()> Callback{};  // called every second once the process is over
        std::function<void()> OnBoost{}, OnWatchButtonClick{};
        std::function<bool()> IsCanShowAd{};
        std::function<void()> OnAdButtonChange{};  // called when the video's button has appeared or disappeared
    };
    struct Params {
        std::string InitText{};  // the duration, for panels that show it before the start
        std::optional<TimePanel::TickTimeTextParams> TickTimeTextParams{};
    };

    virtual void Initialize(const std::optional<Params>& params);
    virtual void CleanUp();
    int RemainingSeconds() const;

    static void Describe(Fields<TimePanel>& f);

protected:
    virtual void ShowTime();

    std::optional<TickTimeTextParams> _params;

private:
    void OnTimerUpdate();
    void ShowDuration(const std::string& text);

    Ref<Label> _title;
    Ref<ProgressBar> _progressBar;
    // The speed-up button and the icon are null when the countdown's template has none.
    Ref<SpeedUpButton> _boostButton;
    Ref<Object> _timerIcon;
    std::string _prependKey;  // the key of a word before the countdown
    Subscription _tick = 0;
};

/// A countdown that the player can shorten by watching a video, whenever there is one.
class TimePanelWithAdButton : public TimePanel {
public:
    void Initialize(const std::optional<Params>& params) override;
    void CleanUp() override;
    void OnButtonWatchAd();

    static void Describe(Fields<TimePanelWithAdButton>& f);

protected:
    void ShowTime() override;

private:
    void ShowAdButton(bool isShown);

    Ref<Button> _adButton;
    Ref<Label> _adButtonText;
};
