#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/clock.h"
#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"

/// The running game: owns all parts of the engine and gives each its turn in every frame. There is one application at a
/// time. What static calls reach belongs to it and ends with it, so a test can start and end the game twice.
class Application : public Current<Application> {
public:
    struct Options {
        std::string Title, Version;
        bool IsOffScreen = true;  // drawn into memory, with a stepped clock and without sound
        Int2 ScreenSize{1280, 720};
        std::filesystem::path Content;  // what `build_content` has made
        std::filesystem::path Data;     // the installation's own folder: store, caches, and a stepped clock's time
    };
    explicit Application(Options options);
    ~Application();

    static constexpr double FrameLength = 1.0 / 60;
    /// Frames drawn in a second, as far as screen and processor can follow.
    int TargetFrameRate = 60;
    /// Plays one frame of the game. In scripted runs the game's clock moves by `seconds`; otherwise it follows the real
    /// time. Off-screen, nothing is drawn until a picture is wanted.
    void Frame(double seconds = FrameLength);
    /// Runs frames until the player leaves the game.
    void Run();
    void Quit() { _quits = true; }
    bool Quits() const { return _quits; }
    /// Called when the player closes the window. Quits at once, unless `CloseWanted` has subscribers: they finish their
    /// work and quit the game themselves.
    void Close() { CloseWanted.HasSubscribers() ? CloseWanted.Raise() : Quit(); }

    /// Called when the device takes the application off the screen and brings it back. In scripted runs, `seconds` is
    /// how long it was away.
    void Pause();
    void Resume(double seconds = 0);
    void Focus(bool hasFocus);
    /// Ends the program at once and saves nothing, as when the system kills a game.
    [[noreturn]] void Kill();

    /// Draws the game as it is now and saves the picture.
    bool SavePicture(const std::filesystem::path& file);

    /// Raised every real second, before the frame's routines. An exception from a handler is logged and does not stop
    /// later ticks.
    Event<> Tick;
    /// Raised at the end of a frame, just before saved data is written to the disk: the moment to hand over records
    /// that are queued for saving.
    Event<> FrameEnding;
    Event<bool> Paused, Focused;
    Event<> CloseWanted, Quitting;

    const Options& Settings() const { return _options; }

private:
    struct Systems;
    void Poll();
    void RaiseTicks();
    void Draw();
    void KeepTime() const;

    Options _options;
    std::unique_ptr<Systems> _systems;
    double _nextTick = 1;
    bool _quits = false, _isPaused = false, _hasFocus = true;
};
