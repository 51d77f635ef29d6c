#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/clock.h"
#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"

/// Everything that runs while the game runs, and the frame in which each part gets its turn. There is one at a time;
/// what the game reaches through static calls belongs to it and ends with it, so a test can start and end the game
/// twice.
class Application : public Current<Application> {
public:
    struct Options {
        std::string Title, Version;
        bool IsOffScreen = true;  // with a stepped clock and without sound
        Int2 ScreenSize{1280, 720};
        std::filesystem::path Content;  // what `build_content` has made
        std::filesystem::path Data;     // the installation's own folder: store, caches, and a stepped clock's time
    };
    explicit Application(Options options);
    ~Application();

    static constexpr double FrameLength = 1.0 / 60;
    /// In frames a second, as far as screen and processor can follow.
    int TargetFrameRate = 60;
    /// One frame. A stepped clock moves by `seconds`. Off-screen nothing is drawn until a picture is wanted.
    void Frame(double seconds = FrameLength);
    /// Runs frames until the player leaves.
    void Run();
    void Quit() { _quits = true; }
    bool Quits() const { return _quits; }
    /// Somebody closes the window. Whoever still has something to do then listens to `CloseWanted` and quits himself.
    void Close() { CloseWanted.HasSubscribers() ? CloseWanted.Raise() : Quit(); }

    /// The device takes the application off the screen, or brings it back; a stepped clock then learns how much later.
    void Pause();
    void Resume(double seconds = 0);
    void Focus(bool hasFocus);
    /// Ends the program at once, as when the system takes it away: nothing is saved any more.
    [[noreturn]] void Kill();

    /// Draws the current state and saves it.
    bool SavePicture(const std::filesystem::path& file);

    /// Raised every real second, before the frame's routines. What fails there is logged and does not stop the clock.
    Event<> Tick;
    /// When everything of a frame is done, just before the store commits: the place for queued records.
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
