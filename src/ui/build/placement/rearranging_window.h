#pragma once
#include "ui/framework/windows/framing_window.h"

/// Base of the windows that frame the city while the player rearranges it.
class RearrangingWindow : public FramingWindow<> {
public:
    /// Frees the camera, which a window that was open before, or on top of this one, has blocked.
    void Show() override;
};
