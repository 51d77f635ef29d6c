/*
 * Runs an action at once if the world is loaded, or else leaves it to the event that `SetPlaying`
 * raises.
 */
#include "foundation/lifecycle/play_state.h"

void PlayState::WhenWorldLoaded(std::function<void()> action) {
    if (IsWorldLoaded())
        action();
    else
        Get()._onPlaying.Subscribe(std::move(action));
}

// With an owner, `ForgetWhenWorldLoaded` can still drop a waiting action.
void PlayState::WhenWorldLoaded(const Watched* owner, std::function<void()> action) {
    if (IsWorldLoaded())
        action();
    else
        Get()._onPlaying.Subscribe(owner, std::move(action));
}
