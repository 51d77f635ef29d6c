/*
 * Opens an SDL window with an OpenGL ES 3 context, on the screen or off it, and turns the system's
 * events into input for the game. A surface of the kind `OnDemand` has no window until `Open` is
 * called, yet can already tell its size. `Poll` empties the event queue: mouse, touches, text and
 * keys go straight to `Input`, while quitting, resizing, focus and pausing are returned for the
 * caller to act on. Positions are passed on in pixels, with y counted from the bottom edge.
 */
#include "engine/app/drawing_surface.h"

#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <glm/common.hpp>
#include <optional>
#include <stdexcept>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/clock.h"
#include "engine/device/event_times.h"
#include "engine/input/input.h"

struct DrawingSurface::System {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::string title;
    Int2 size{0, 0};
    bool isVisible = false;
    EventTimes times;
    std::vector<std::optional<SDL_FingerID>> fingers;  // on the screen, by the number that the game knows them under

    /// Returns the game's number for a finger: the first free one from 1 on, since 0 is the mouse. The system numbers
    /// touches as it likes, some systems anew with every touch.
    int NumberOf(SDL_FingerID id, bool isLeaving) {
        // Looks for the finger's own slot, then for a free one, and adds a slot only when both
        // fail. Slots are emptied but not erased, because a finger's number is its place in the
        // list: when finger 1 leaves while 2 stays, 2 keeps its number and the next touch becomes
        // 1.
        auto finger = std::find(fingers.begin(), fingers.end(), id);
        if (finger == fingers.end()) finger = std::find(fingers.begin(), fingers.end(), std::nullopt);
        if (finger == fingers.end()) finger = fingers.emplace(finger);
        *finger = isLeaving ? std::nullopt : std::optional(id);
        return int(finger - fingers.begin()) + 1;
    }
};

namespace {
[[noreturn]] void Fail(const char* what) {
    throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError()));
}

/// Translates SDL's code of a key. Keys that write a character have the same code in SDL as in `Key`.
Key KeyOf(SDL_Keycode code) {
    static const std::unordered_map<SDL_Keycode, Key> keys{{SDLK_KP_ENTER, Key::Enter},
                                                           {SDLK_AC_BACK, Key::Back},
                                                           {SDLK_LEFT, Key::Left},
                                                           {SDLK_RIGHT, Key::Right},
                                                           {SDLK_UP, Key::Up},
                                                           {SDLK_DOWN, Key::Down},
                                                           {SDLK_HOME, Key::Home},
                                                           {SDLK_END, Key::End},
                                                           {SDLK_PAGEUP, Key::PageUp},
                                                           {SDLK_PAGEDOWN, Key::PageDown},
                                                           {SDLK_INSERT, Key::Insert},
                                                           {SDLK_LSHIFT, Key::LeftShift},
                                                           {SDLK_RSHIFT, Key::RightShift},
                                                           {SDLK_LCTRL, Key::LeftControl},
                                                           {SDLK_RCTRL, Key::RightControl},
                                                           {SDLK_LALT, Key::LeftAlt},
                                                           {SDLK_RALT, Key::RightAlt}};
    // Relies on `Key` numbering F1 to F12 without gaps, as SDL does: F3 lies 2 after F1 in both.
    if (code >= SDLK_F1 && code <= SDLK_F12) return Key(int(Key::F1) + code - SDLK_F1);
    if (const auto found = keys.find(code); found != keys.end()) return found->second;
    // A code for which `Key` has no name is treated as no key.
    return NameOf(Key(code)).empty() ? Key::None : Key(code);
}
}  // namespace

bool DrawingSurface::HasDisplay() {
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) return false;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    // Copies the driver's name before the video system is shut down, as SDL's pointer need not
    // outlive it.
    const std::string driver = SDL_GetCurrentVideoDriver();  // one that shows nothing when no display answers
    // SDL counts the starts of a subsystem, so this takes back only the start above and leaves an
    // open window alone.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return driver == "x11" || driver == "wayland";
}

DrawingSurface::DrawingSurface(Kind kind, const std::string& title, Int2 size) : _system(std::make_unique<System>()) {
    _system->isVisible = kind == Kind::Visible;
    _system->title = title;
    _system->size = size;
    if (kind != Kind::OnDemand) Open();
}

void DrawingSurface::Open() {
    // Makes repeated calls harmless, so a caller need not know whether the window is open already.
    if (_system->window) return;
    const Int2 size = _system->size;
    // SDL chooses its video driver when the video system starts, so this hint has to be set before
    // `SDL_InitSubSystem`.
    if (!_system->isVisible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // By default SDL may also report touches as mouse events, and on some systems the mouse as
    // touches. `Poll` handles both kinds, so one press would then count twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("there is no screen to draw on");
    // These attributes apply to windows and contexts made afterwards, so they must be set before
    // `SDL_CreateWindow`.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    // With high density allowed, the window may have more pixels than points. That is why
    // `PixelSize` asks for the drawable size and `Poll` scales the mouse's position.
    const Uint32 flags = SDL_WINDOW_OPENGL | (_system->isVisible ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : 0);
    _system->window =
        SDL_CreateWindow(_system->title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
    if (!_system->window) Fail("the window cannot be opened");
    _system->context = SDL_GL_CreateContext(_system->window);
    if (!_system->context) Fail("OpenGL ES 3 is not there");
    // Lets `Show` wait for the screen's refresh, where the driver supports it. Off-screen there is
    // no refresh to wait for.
    if (_system->isVisible) SDL_GL_SetSwapInterval(1);
    EventTimes::Prepare();
    // On desktops SDL 2 begins with text input switched on. It is to be on only while
    // `StartTyping` asks for it.
    SDL_StopTextInput();
}

DrawingSurface::~DrawingSurface() {
    // A surface that was never opened has not started the video system either, so there is nothing
    // to give back.
    if (!_system->window) return;
    SDL_GL_DeleteContext(_system->context);
    SDL_DestroyWindow(_system->window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool DrawingSurface::IsVisible() const {
    return _system->isVisible;
}

Int2 DrawingSurface::PixelSize() const {
    // Off-screen the size is the one asked for, which makes this callable before there is a
    // window.
    if (!_system->isVisible) return _system->size;
    Int2 size;
    SDL_GL_GetDrawableSize(_system->window, &size.x, &size.y);
    return size;
}

glm::vec4 DrawingSurface::Covered() const {
    // No edge of a desktop's window is covered: only on phones does the game fill the whole screen, of which the system
    // keeps some edges.
    const std::string_view platform = SDL_GetPlatform();
    if (!_system->isVisible || (platform != "Android" && platform != "iOS")) return glm::vec4(0);
    const int display = SDL_GetWindowDisplayIndex(_system->window);
    SDL_Rect all, usable;
    if (SDL_GetDisplayBounds(display, &all) != 0 || SDL_GetDisplayUsableBounds(display, &usable) != 0)
        return glm::vec4(0);
    // The order is left, top, right, bottom. On a display of 800 by 360 points whose usable part
    // begins at (40, 0) and measures 760 by 345, this gives 40, 0, 0 and 15.
    const glm::vec4 points(usable.x - all.x, usable.y - all.y, all.x + all.w - usable.x - usable.w,
                           all.y + all.h - usable.y - usable.h);
    // Edges that come out negative count as uncovered. The factor turns points into pixels: with
    // 2400 pixels across 800 points it is 3, so 40 and 15 become 120 and 45.
    return glm::max(points, 0.0f) * (float(PixelSize().x) / float(all.w));
}

float DrawingSurface::DotsPerInch() const {
    // On desktops the density counts as unknown (0): their screens stand farther away than a phone's, so it does not
    // tell how much can be made out.
    const std::string_view system = SDL_GetPlatform();
    if (system != "Android" && system != "iOS") return 0;
    float dots = 0;
    // Takes the horizontal density; SDL accepts null for the values that are not wanted.
    if (!_system->isVisible ||
        SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_system->window), nullptr, &dots, nullptr) != 0)
        return 0;
    return dots;
}

void DrawingSurface::Show() {
    if (_system->isVisible) SDL_GL_SwapWindow(_system->window);
}

void DrawingSurface::StartTyping(bool on) {
    // Off-screen there may be no window yet, and a request made before `Open` is then dropped.
    if (_system->window) on ? SDL_StartTextInput() : SDL_StopTextInput();
}

DrawingSurface::Happenings DrawingSurface::Poll(Input& input) {
    Happenings happened;
    // The sizes are read once for the whole queue, so events that wait behind a change of size are
    // scaled by the size found here.
    const Vec2 pixels = PixelSize();
    Int2 points;
    SDL_GetWindowSize(_system->window, &points.x, &points.y);
    // Aims at the middle of a point and turns y round. In a window of 800 by 600 points with 1600
    // by 1200 pixels, the mouse at (0, 0) becomes (1, 1199).
    const auto mouse = [&](int x, int y) {
        return Vec2{(float(x) + 0.5f) * pixels.x / float(points.x),
                    pixels.y - (float(y) + 0.5f) * pixels.y / float(points.y)};
    };
    // SDL gives touches as fractions of the window from the top left: (0.5, 0.25) in 1600 by 1200
    // pixels becomes (800, 900).
    const auto finger = [&](const SDL_TouchFingerEvent& t) { return Vec2{t.x * pixels.x, (1 - t.y) * pixels.y}; };
    // Asking for the number of a lifted finger also frees it, so it may be asked only once for
    // each event; a second call could answer with another free number.
    const auto number = [&](const SDL_TouchFingerEvent& t) {
        return _system->NumberOf(t.fingerId, t.type == SDL_FINGERUP);
    };
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        // Sets the event's own time before its input is passed on, so that several events read in
        // one frame need not share one time.
        input.SetTime(_system->times.Of(event, Clock::Get().RealTime()));
        switch (event.type) {
            case SDL_QUIT:
                happened.quit = true;
                break;
            case SDL_WINDOWEVENT:
                // When one call reads several changes of focus or pause, the last one wins: lost
                // and then gained leaves 1. A value of 0 means that nothing changed.
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) happened.resized = true;
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) happened.focus = 1;
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) happened.focus = -1;
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) happened.pause = 1;
                if (event.window.event == SDL_WINDOWEVENT_RESTORED) happened.pause = -1;
                break;
            case SDL_DISPLAYEVENT:  // when a phone is turned round, its cut-out is at the other side
                if (event.display.event == SDL_DISPLAYEVENT_ORIENTATION) happened.resized = true;
                break;
            // Phones report leaving and coming back through these two events, and desktops through
            // minimizing and restoring; both end in the same `pause` value.
            case SDL_APP_WILLENTERBACKGROUND:
                happened.pause = 1;
                break;
            case SDL_APP_DIDENTERFOREGROUND:
                happened.pause = -1;
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: {
                const bool down = event.type == SDL_MOUSEBUTTONDOWN;
                const Vec2 at = mouse(event.button.x, event.button.y);
                // Only the left button acts as pointer 0. The right and middle buttons are passed
                // on as keys, without a position.
                if (event.button.button == SDL_BUTTON_LEFT)
                    down ? input.Press(0, at) : input.Release(0, at);
                else if (event.button.button == SDL_BUTTON_RIGHT)
                    input.SetKey(Key::MouseRight, down);
                else if (event.button.button == SDL_BUTTON_MIDDLE)
                    input.SetKey(Key::MouseMiddle, down);
                break;
            }
            case SDL_MOUSEMOTION:
                // Motion with the left button held moves pointer 0, which was pressed before;
                // otherwise it only tells where the mouse points.
                if (event.motion.state & SDL_BUTTON_LMASK)
                    input.Move(0, mouse(event.motion.x, event.motion.y));
                else
                    input.PointAt(mouse(event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEWHEEL:
                input.Turn(event.wheel.preciseY);
                break;
            case SDL_FINGERDOWN:
                input.Press(number(event.tfinger), finger(event.tfinger));
                break;
            case SDL_FINGERMOTION:
                input.Move(number(event.tfinger), finger(event.tfinger));
                break;
            case SDL_FINGERUP:
                input.Release(number(event.tfinger), finger(event.tfinger));
                break;
            case SDL_TEXTINPUT:
                // One event may carry several characters, encoded in UTF-8.
                input.Type(event.text.text);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                // SDL repeats the key-down event while a key is held, so `SetKey` can be told more
                // than once that the same key is down.
                if (const Key key = KeyOf(event.key.keysym.sym); key != Key::None)
                    input.SetKey(key, event.type == SDL_KEYDOWN);
                break;
            default:
                break;
        }
    }
    return happened;
}

// Keeps libraries loaded under the address sanitizer. The system's drawing libraries keep some memory until the program
// ends, and only while they are loaded can the leak sanitizer tell that this is no leak of the game.
#if defined(__SANITIZE_ADDRESS__)
extern "C" {
// Returning 0 tells the caller that closing succeeded, although the library stays loaded.
int dlclose(void*) {
    return 0;
}
// Keeps the address sanitizer from guessing the size of libraries' thread-local memory: a wrong guess crashes it.
const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}
const char* __lsan_default_suppressions() {
    return "leak:swrast_dri\nleak:libgallium\nleak:libEGL\nleak:libGLESv2\nleak:libglapi\nleak:libLLVM\n";
}
}
#endif
