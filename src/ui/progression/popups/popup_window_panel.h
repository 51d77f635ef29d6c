#pragma once
#include <string>

#include "ui/progression/popups/popup_window.h"

/// Base of what `PopupWindow` shows. The window calls the next three in their order at each opening.
class PopupWindowPanel : public Component {
public:
    virtual bool Shows(const PopupWindowParams& params) const = 0;
    virtual Routine LoadDependency() = 0;
    /// The parameters are some that it shows.
    virtual void Initialize(const PopupWindowParams& params) = 0;
    virtual void CleanUp() {}

    /// The owner of its art, which the window releases when it has closed.
    virtual std::string AssetKey() const = 0;
};
