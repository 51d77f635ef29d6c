/*
 * Turns an event into its age in seconds, from the display's message before it where there is one,
 * and from SDL's own stamp otherwise.
 */
#include "engine/device/event_ages.h"

#include <SDL.h>
#include <SDL_syswm.h>  // brings X11's names, so nothing else of ours may come after it

#include <algorithm>

void EventAges::Prepare() {
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}

double EventAges::Of(const SDL_Event& event) {
    const Uint32 now = SDL_GetTicks();
    if (event.type == SDL_SYSWMEVENT) {
        _displayAge.reset();
#if defined(SDL_VIDEO_DRIVER_X11)
        const SDL_SysWMmsg& message = *event.syswm.msg;
        const int type = message.subsystem == SDL_SYSWM_X11 ? message.msg.x11.event.type : 0;
        if (type >= KeyPress && type <= MotionNotify) {  // which all begin like a button's
            const Uint32 way = now - Uint32(message.msg.x11.event.xbutton.time);
            // The signed difference keeps the comparison right when the millisecond counters wrap.
            // With ways of 5000 and then 5012, the second message is 12 old.
            if (!_fastestWay || Sint32(way - *_fastestWay) < 0) _fastestWay = way;
            _displayAge = way - *_fastestWay;
        }
#endif
    }
    return (_displayAge ? *_displayAge : Uint32(std::max<Sint32>(0, Sint32(now - event.common.timestamp)))) / 1000.0;
}
