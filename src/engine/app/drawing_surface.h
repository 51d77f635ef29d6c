#pragma once
#include <memory>
#include <string>

#include "engine/core/geometry.h"

class Input;

/// The surface on which the game is drawn, with an OpenGL ES 3 context: a window, or memory when there is no display.
class DrawingSurface {
public:
    /// How the game is drawn: in a window or off-screen. `OnDemand` is off-screen too, but starts the graphics driver
    /// only with `Open`.
    enum class Kind { Visible, OffScreen, OnDemand };
    /// Throws `std::runtime_error` with the system's own message when the surface cannot be made.
    DrawingSurface(Kind kind, const std::string& title, Int2 size);
    ~DrawingSurface();

    void Open();

    bool IsVisible() const;
    Int2 PixelSize() const;
    /// How many pixels at the left, top, right and bottom of the screen a cut-out or a rounded corner may hide.
    glm::vec4 Covered() const;
    float DotsPerInch() const;  // 0 when unknown
    struct Happenings {
        bool quit = false, resized = false;
        int focus = 0, pause = 0;  // 1 gained or began, -1 lost or ended, 0 nothing
    };
    /// Hands touches, mouse and keys to the game's input, and answers what has happened to the window.
    Happenings Poll(Input& input);
    void Show();  // puts the finished frame on the screen
    void StartTyping(bool on);

    static bool HasDisplay();

private:
    struct System;
    std::unique_ptr<System> _system;
};
