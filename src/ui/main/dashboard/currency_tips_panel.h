#pragma once
#include <string>

#include "engine/scene/routine.h"
#include "engine/ui/label.h"
#include "ui/framework/fields/material_subscription.h"

/// Hangs under a level's bar or the workers while a finger rests there, and after a tap until it can be read or another
/// tip comes: what is missing to the next level, or how many are free. It stays away during tutorials.
class CurrencyTipsPanel : public Component {
public:
    void ShowExpTip();
    void ShowHappinessTip();
    void ShowWorkersTip();
    void HideTip();
    /// The finger has gone.
    void LeaveTip();

    static void Describe(Fields<CurrencyTipsPanel>& f);

protected:
    void OnDisable() override { HideTip(); }  // the counter has gone, and the tip with it

private:
    /// The text is asked for again whenever that material changes.
    void ShowTip(Object& target, int sid, std::string (*text)(int sid));
    void SetPositionToThis(Object& target);
    Routine HideAfter(double seconds);

    Ref<Label> _text;
    Ref<Object> _experience, _happiness, _workers;  // the places of its arrow's point
    MaterialSubscription _subscription;
    RoutineHandle _reading;
    double _shownAt = 0;
};
