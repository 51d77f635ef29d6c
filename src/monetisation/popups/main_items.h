#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

/// An entry in a catalogue of offers, which slides in from the side.
class BaseMainItem : public Component {
public:
    void SetMoveOut(bool value);

protected:
    virtual void SetIdle(bool /*value*/) {}

private:
    Sequence _slide;
};

/// An entry with a countdown, in a catalogue of offers.
class MainTimeBonusItem : public BaseMainItem {
public:
    static void Describe(Fields<MainTimeBonusItem>& f) { f("timerText", &MainTimeBonusItem::_timerText); }

private:
    Ref<Label> _timerText;
};
