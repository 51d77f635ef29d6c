#pragma once
#include "engine/core/event.h"
#include "engine/ui/controls/scroll_view.h"

class RotateByDegree;

/// Fetches the messages of other players when a list is pulled down past its top, and shows a spinner meanwhile.
class SyncMessagesIndicator : public Component {
public:
    Event<> SyncCompleted;

    /// Unless it is at work already.
    void StartSync();

    static void Describe(Fields<SyncMessagesIndicator>& f);

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    Routine RequestMessages();

    Ref<ScrollView> _scroll;
    Ref<RotateByDegree> _indicator;
    float _contentAnchorPosYForSync = -140;
    float _maxCooldownDelay = 1;  // the least time that the spinner is seen
    RoutineHandle _run;
};
