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
/// time. What the game reaches through static calls belongs to it and ends with it, so a test can start and end the
/// game twice.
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
    /// Frames that are drawn in a second, as far as screen and processor can follow.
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

    /// Called when the device takes the application off the screen, and when it brings it back. In scripted runs,
    /// `seconds` tells the game's clock how long it was away.
    void Pause();
    void Resume(double seconds = 0);
    void Focus(bool hasFocus);
    /// Ends the program at once, as the system does when it kills a game: nothing is saved any more.
    [[noreturn]] void Kill();

    /// Draws the game as it is now and saves the picture.
    bool SavePicture(const std::filesystem::path& file);

    /// Raised every real second, before the frame's routines. An exception from a handler is logged and does not stop
    /// later ticks.
    Event<> Tick;
    /// Raised when all other work of a frame is done, just before changes to saved data are written to the disk: the
    /// moment to hand over records that are queued for saving.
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
