#pragma once
#include "tutorial/tutorial_timeline.h"

/// Ends a tutorial that has led the player where nothing that he may touch leads on: what a step waits for may be gone,
/// hidden or off the screen, whatever the reason. No step has to think of that itself.
namespace DeadEnd {

/// Runs for as long as the tutorial does.
Routine WatchFor(Ref<ITutorialTimeline> timeline);

}  // namespace DeadEnd
