#pragma once
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class Label;
class TimeBonusCell;

/// A new player's five gifts of the day, with a countdown to the next. `DailyRewardManager` keeps the time and pays.
class TimeBonusWindow : public Window<> {
public:
    /// Takes the gift that is ready, after a tap on it or on the button.
    void GetButtonAction();
    static void Describe(Fields<TimeBonusWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override { return "TimeBonusPanel"; }

private:
    void ShowGifts();
    void BonusTimerUpdate();

    Ref<Label> _helloText, _getText;
    std::vector<Ref<TimeBonusCell>> _rewards;
    Ref<Object> _getButton, _clockNote;
    Ref<Image> _personage;
    std::vector<WindowPicture> _art;
    int _shownDay = 0, _shownTaken = 0;
    Sequence _taking;
};
