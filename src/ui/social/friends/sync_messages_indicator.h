#pragma once
#include "engine/core/event.h"
#include "engine/ui/controls/scroll_view.h"

class RotateByDegree;

/// Fetches the messages of other players when a list is pulled down past its top, and shows a spinner meanwhile.
class SyncMessagesIndicator : public Component {
public:
    Event<> SyncCompleted;

    /// Fetches the messages, unless they are being fetched already.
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
    float _maxCooldownDelay = 1;  // the least time for which the spinner is seen, in seconds
    RoutineHandle _run;
};
