#pragma once
#include <string>

#include "engine/scene/routine.h"
#include "engine/ui/label.h"
#include "ui/framework/fields/material_subscription.h"

/// The tip under a level's bar or the workers' counter: what is missing to the next level, or how many workers are
/// free. It shows while a finger rests there, and after a tap until there was time to read it or another tip comes. It
/// stays away during tutorials.
class CurrencyTipsPanel : public Component {
public:
    void ShowExpTip();
    void ShowHappinessTip();
    void ShowWorkersTip();
    void HideTip();
    /// Called when the finger has left the counter: hides the tip as soon as there was time to read it.
    void LeaveTip();

    static void Describe(Fields<CurrencyTipsPanel>& f);

protected:
    void OnDisable() override { HideTip(); }  // the tip's counter has gone, and the tip with it

private:
    /// Shows a tip at `target`. Its text is asked for again whenever the player's amount of the material `sid` changes.
    void ShowTip(Object& target, int sid, std::string (*text)(int sid));
    void SetPositionToThis(Object& target);
    Routine HideAfter(double seconds);

    Ref<Label> _text;
    Ref<Object> _experience, _happiness, _workers;  // where the tip's arrow can point
    MaterialSubscription _subscription;
    RoutineHandle _reading;
    double _shownAt = 0;
};
