#pragma once
#include "engine/core/event.h"

class SaveObject;

/// Tells the interface what changes in the game. Code that stores records or runs timers raises these events, and need
/// not know who shows them.
struct WorldNews {
    Event<const SaveObject&> RecordChanged;  // a record was changed or removed
    Event<> TimeOver;                        // a timer has run out, and its callback has run

    static WorldNews& Get() {
        static WorldNews news;
        return news;
    }
};
