#pragma once
#include "engine/core/event.h"

class SaveObject;

/// Lets the screen follow what goes on behind it. Whoever stores records and ends waits tells it here, and need not know
/// who shows them.
struct WorldNews {
    Event<const SaveObject&> RecordChanged;  // or it is gone
    Event<> TimeOver;                        // a timer has just done what it was for

    static WorldNews& Get() {
        static WorldNews news;
        return news;
    }
};
