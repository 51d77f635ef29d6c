#include "engine/app/application.h"

#include <malloc.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "engine/app/drawing_surface.h"
#include "engine/app/operations.h"
#include "engine/assets/assets.h"
#include "engine/assets/background.h"
#include "engine/assets/bundle_cache.h"
#include "engine/assets/files.h"
#include "engine/core/log_book.h"
#include "engine/core/random.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/motion/animation.h"
#include "engine/motion/components.h"
#include "engine/motion/motion.h"
#include "engine/net/http.h"
#include "engine/render/components/particles.h"
#include "engine/render/gl/material.h"
#include "engine/render/pictures/page_reader.h"
#include "engine/render/pictures/sprite.h"
#include "engine/render/register.h"
#include "engine/render/renderer.h"
#include "engine/render/text.h"
#include "engine/scene/picking.h"
#include "engine/scene/template.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/sound_player.h"
#include "engine/store/store.h"
#include "engine/ui/canvases.h"
#include "engine/ui/pointers.h"
#include "engine/ui/ui.h"

namespace {

/// Returns the time at which the clock of a scripted run begins: where the last run in the same data folder ended.
double StartTime(const std::filesystem::path& data) {
    double time = double(Clock::SteppedStart);
    std::ifstream(data / "clock") >> time;
    return time;
}

std::optional<std::string> ReadContent(std::string_view name) {
    return Files::Get().Read(name);
}
std::optional<std::string> ReadTemplate(std::string_view name) {
    return Files::Get().Read("templates/" + std::string(name) + ".json");
}

}  // namespace

/// The parts of the running application, in the order in which they are made: each after those that it needs.
struct Application::Systems {
    explicit Systems(const Options& o)
        : book(o.Data / "game.log"),
          clock(o.IsOffScreen ? Clock::Kind::Stepped : Clock::Kind::Live, StartTime(o.Data)),
          random(o.IsOffScreen ? 1 : std::uint64_t(clock.UnixTime() * 1e6)),
          files(o.Content),
          window(o.IsOffScreen ? DrawingSurface::Kind::OnDemand : DrawingSurface::Kind::Visible, o.Title, o.ScreenSize),
          device(o.IsOffScreen ? Device::Kind::Driven : Device::Kind::Real, o.Data, o.Version),
          store(o.Data / "store.sqlite"),
          bundles(o.Data / "bundles"),
          renderer(window.PixelSize(), o.IsOffScreen ? [this] { window.Open(); } : std::function<void()>()),
          sound(o.IsOffScreen ? SoundPlayer::Output::None : SoundPlayer::Output::Loudspeaker, &ReadContent),
          canvases(window.PixelSize()) {
        FitScreen();
        if (!o.IsOffScreen) pages.emplace();
        if (window.DotsPerInch() > 0) device.DotsPerInch = window.DotsPerInch();
        RegisterRenderComponents(types);
        RegisterPickingComponents(types);
        RegisterMotionComponents(types);
        RegisterInterfaceComponents(types);
        types.Register<AudioSource>();
        pointers.TypingChanged.Subscribe([this](bool on) { window.StartTyping(on); });
    }

    void FitScreen() {
        canvases.SetScreen(window.PixelSize(), window.Covered());
        input.NearWay = float(window.PixelSize().x) / 20;
    }

    struct ContentFiles : Files {
        explicit ContentFiles(const std::filesystem::path& folder) { AddFolder(folder); }
    };

    LogBook book;
    Log log{[this](Log::Level level, std::string_view line) { book.Write(level, line); }};
    Clock clock;
    Random random;
    Operations operations;
    ContentFiles files;
    DrawingSurface window;
    Device device;
    Store store;
    Input input;
    ComponentTypes types;
    Routines routines;
    Background background;
    Http http;
    Assets assets;
    BundleCache bundles;
    std::optional<PageReader> pages;
    Renderer renderer;
    Atlases atlases;
    Materials materials;
    Fonts fonts;
    Animations animations;
    ParticleEffects particles;
    SoundPlayer sound;
    Motion motion;
    Picking picking;
    Templates templates{&ReadTemplate};
    Canvases canvases;
    Pointers pointers;
    Scene scene;
};

Application::Application(Options options) : _options(std::move(options)) {
    // Gives freed blocks of a megabyte and more back to the system: the threads that read pictures use blocks of that
    // size, and each would keep its freed ones for later.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    // Keeps up to 16 MB of freed smaller blocks for later. Setting M_MMAP_THRESHOLD would otherwise lower that to 128
    // KB, and reading each row of a picture would give memory back and ask for it anew.
    mallopt(M_TRIM_THRESHOLD, 16 << 20);
    std::filesystem::create_directories(_options.Data);
    _systems = std::make_unique<Systems>(_options);
}

Application::~Application() {
    _systems->pointers.SetTyping(nullptr);  // while the parts that hear of it still exist
    _systems->scene.Quit();
    Quitting.Raise();
    _systems->store.Flush();
    KeepTime();
}

void Application::KeepTime() const {
    if (_options.IsOffScreen) std::ofstream(_options.Data / "clock") << std::fixed << _systems->clock.UnixTime();
}

void Application::Kill() {
    KeepTime();
    _exit(0);
}

// ---- the frame

void Application::Frame(double seconds) {
    Systems& s = *_systems;
    s.clock.Advance(seconds);
    if (s.window.IsVisible()) Poll();
    s.http.Poll();
    s.background.Poll();
    s.input.Step();
    s.pointers.Step();
    s.input.HideReserved();
    RaiseTicks();
    s.scene.Update();
    s.routines.Step();
    s.motion.Step();
    s.scene.LateUpdate();
    s.canvases.Arrange();
    s.routines.EndOfFrame();
    s.scene.Sweep();
    FrameEnding.Raise();
    s.store.Commit();
    s.sound.Update();
    if (s.window.IsVisible()) Draw();
}

void Application::RaiseTicks() {
    // Raises only one tick after a long frame, not one for each missed second: ticks are a rhythm, not a measure of
    // time.
    const double now = _systems->clock.RealTime();
    if (now < _nextTick) return;
    _nextTick = (_nextTick + 1 > now ? _nextTick : now) + 1;
    try {
        Tick.Raise();
    } catch (const std::exception& e) {
        Log::Error("a handler of the tick failed: {}", e.what());
    }
}

void Application::Poll() {
    const DrawingSurface::Happenings happened = _systems->window.Poll(_systems->input);
    if (happened.quit) Close();
    if (happened.resized) {
        _systems->renderer.Resize(_systems->window.PixelSize());
        _systems->FitScreen();
    }
    if (happened.focus != 0) Focus(happened.focus > 0);
    if (happened.pause > 0) Pause();
    if (happened.pause < 0) Resume();
}

void Application::Draw() {
    _systems->renderer.Frame();
    _systems->window.Show();
}

void Application::Run() {
    const Stopwatch watch;
    double next = 0;
    while (!_quits) {
        if (_isPaused) {
            _systems->http.SendOff();  // goes on with requests as long as the system lets the game run
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            Poll();
            continue;
        }
        Frame();
        // Waits for the next frame's time: where the screen does not set the pace, nothing is gained by drawing faster
        // than it shows.
        const double length = 1.0 / TargetFrameRate;
        next = std::max(next + length, watch.Seconds() - length);
        std::this_thread::sleep_for(std::chrono::duration<double>(next - watch.Seconds()));
    }
}

bool Application::SavePicture(const std::filesystem::path& file) {
    _systems->renderer.Frame();
    return _systems->renderer.SaveScreenshot(file);
}

// ---- leaving the screen and coming back

void Application::Pause() {
    if (std::exchange(_isPaused, true)) return;
    _systems->input.Cancel();
    _systems->sound.SetAway(true);
    _systems->scene.Pause(true);
    Paused.Raise(true);
    _systems->store.Flush();
}

void Application::Resume(double seconds) {
    if (!std::exchange(_isPaused, false)) return;
    _systems->clock.Sleep(seconds);
    _systems->sound.SetAway(false);
    _systems->scene.Pause(false);
    Paused.Raise(false);
}

void Application::Focus(bool hasFocus) {
    if (std::exchange(_hasFocus, hasFocus) == hasFocus) return;
    if (!hasFocus) _systems->input.Cancel();  // a phone call may cover the game from now on
    _systems->scene.Focus(hasFocus);
    Focused.Raise(hasFocus);
    _systems->store.Flush();
}
