#pragma once
#include "engine/ui/controls/progress_bar.h"
#include "ui/framework/counters/limit_blink.h"
#include "ui/framework/fields/material_subscription.h"

class LevelContainerBase;

/// The counters and level bars along the top of the screen. Both go on moving while their objects are switched off.

/// A counter with the amount of one material, which rolls to its new value. The counter's owner tells it of changes.
class InterfaceIndicator : public Component {
public:
    Ref<Image> Icon;

    /// Sets the material that the counter shows. With `isNeedDisplayStockVolume` the counter reads "15/200".
    void InitialInitialize(int indicatorSid, bool isNeedDisplayStockVolume);
    void Initialize(bool isActive, bool isButtonActive);
    void Initialize(bool isButtonActive);
    /// Shows the current amount: with `forceAssigment` at once, otherwise the number rolls.
    void RefreshIndicator(bool forceAssigment);
    void OnMaterialChange(int sid);
    void LimitAnimation() { _limitBlink.Play(*_countText); }

    int Sid() const { return _indicatorSid; }
    Label& CountText() const { return *_countText; }
    static void Describe(Fields<InterfaceIndicator>& f);

protected:
    void OnDestroy() override { _roll.Stop(); }

private:
    void SetIndicator(int count);

    Ref<Label> _countText;
    Ref<RectTransform> _button;
    int _indicatorSid = 0, _currentCount = 0;
    bool _isNeedDisplayStockVolume = false;
    RoutineHandle _roll;
    Sequence _pulse;
    LimitBlink _limitBlink;
};

/// A bar that shows a level and the way to the next one. The level is counted anew when the bar arrives at an end.
class SliderInterfaceIndicator : public Component {
public:
    Ref<Image> Icon;

    void InitialInitialize(int indicatorSid, LevelContainerBase& levelContainer);
    /// Lets the level's bar move with the player's points until `CleanUp`.
    void Initialize();
    void CleanUp() { _subscription.End(); }
    void OnMaterialChange(int sid);
    /// Shows the current level: with `forceAssigment` at once, otherwise the bar slides.
    void RefreshIndicator(bool forceAssigment);

    static void Describe(Fields<SliderInterfaceIndicator>& f);

protected:
    void OnDestroy() override { _slide.Stop(); }

private:
    /// How far the level's bar is filled, from 0 to 1; outside that range when the player's points no longer belong to
    /// the level last worked out.
    float GetSliderValue() const;
    void SetLevelText();
    /// Works out the bar's level anew from the player's points.
    void ReachedLevel();
    void SetSliderForce();
    Routine Slide();

    Ref<ProgressBar> _slider;
    Ref<Label> _levelText;
    LevelContainerBase* _levelContainer = nullptr;  // belongs to the stock, which lasts as long as the game
    int _indicatorSid = 0;
    MaterialSubscription _subscription;
    RoutineHandle _slide;
    Sequence _pulse;
};
