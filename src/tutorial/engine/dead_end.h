#pragma once
#include "tutorial/tutorial_timeline.h"

/// Ends a tutorial when nothing that the player may touch leads on: what a step waits for may be gone, hidden or off
/// the screen. So no step of a tutorial has to think of dead ends itself.
namespace DeadEnd {

/// Watches a tutorial while it runs, and ends it when the player cannot go on.
Routine WatchFor(Ref<ITutorialTimeline> timeline);

}  // namespace DeadEnd
