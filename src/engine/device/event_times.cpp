#include "engine/device/event_times.h"

#include <SDL.h>
#include <SDL_syswm.h>  // brings X11's names, so nothing else of ours may come after it

#include <algorithm>

void EventTimes::Prepare() {
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}

double EventTimes::Of(const SDL_Event& event, double now) {
    const Uint32 ticks = SDL_GetTicks();
    if (event.type == SDL_SYSWMEVENT) {
        _displayTime.reset();
#if defined(SDL_VIDEO_DRIVER_X11)
        const SDL_SysWMmsg& message = *event.syswm.msg;
        const int type = message.subsystem == SDL_SYSWM_X11 ? message.msg.x11.event.type : 0;
        if (type >= KeyPress && type <= MotionNotify) {  // these messages all begin like a button's
            const auto time = Uint32(message.msg.x11.event.xbutton.time);
            if (!_fromDisplay || Sint32(ticks - time - *_fromDisplay) < 0) _fromDisplay = ticks - time;
            _displayTime = time + *_fromDisplay;
        }
#endif
    }
    // Follows the distance between the game's clock and SDL's. The game's clock stands still while the game is away, so
    // a large change is taken over at once and a small one slowly.
    constexpr double Away = 250, Following = 0.02;
    const double toOurs = now * 1000 - ticks;
    if (!_toOurs || toOurs > *_toOurs || toOurs < *_toOurs - Away) _toOurs = toOurs;
    *_toOurs += (toOurs - *_toOurs) * Following;
    return std::min((_displayTime.value_or(event.common.timestamp) + *_toOurs) / 1000, now);
}
