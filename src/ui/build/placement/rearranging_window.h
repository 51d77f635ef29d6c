#pragma once
#include "ui/framework/windows/framing_window.h"

/// Base of the windows that frame the city while the player rearranges it.
class RearrangingWindow : public FramingWindow<> {
public:
    /// Frees the camera, which the window before it or over it has blocked.
    void Show() override;
};
