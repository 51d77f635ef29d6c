#pragma once
#include <string>

#include "ui/progression/popups/popup_window.h"

/// Base of the pop-ups of `PopupWindow`, which calls `Shows`, `LoadDependency` and `Initialize` at each opening, in
/// this order.
class PopupWindowPanel : public Component {
public:
    virtual bool Shows(const PopupWindowParams& params) const = 0;
    virtual Routine LoadDependency() = 0;
    /// Fills the pop-up, only with parameters for which `Shows` is true.
    virtual void Initialize(const PopupWindowParams& params) = 0;
    virtual void CleanUp() {}

    /// The name under which the pop-up's art is loaded, and released when the window has closed.
    virtual std::string AssetKey() const = 0;
};
