#pragma once
#include <array>

#include "engine/core/fields.h"
#include "tools/units_constructor/core/input_handler.h"

namespace UnitsConstructor {

class IAssembly;
class ViewModePanel;

/// Keeps the view modes, which decide what can be moved and what is shown on the stage, whichever unit is there.
/// Developers switch them on a panel that shows while a key is held.
class ViewModesService {
public:
    enum class Mode { LockedAnimationGroup, NotificationPositioning, SpriteOffset, PinSprite, GridVisibility };

    void SetDependency(ViewModePanel& viewModePanel, IAssembly& assemblySection, InputHandler& inputHandler);
    bool IsOn(Mode mode) const { return _viewModes[std::size_t(mode)]; }
    void ChangeMode(Mode mode, bool state);
    /// Switches the mode `PinSprite` off, which takes the pinned picture away.
    void ReloadModes();

    void Subscribe();
    void UnSubscribe();

private:
    std::array<bool, 5> _viewModes{};
    IAssembly* _assemblySection = nullptr;
    Ref<InputHandler> _inputHandler;
    Ref<ViewModePanel> _viewModePanel;
};
inline auto Names(ViewModesService::Mode) {
    using enum ViewModesService::Mode;
    return EnumNames<ViewModesService::Mode>{{"LockedAnimationGroup", LockedAnimationGroup},
                                             {"NotificationPositioning", NotificationPositioning},
                                             {"SpriteOffset", SpriteOffset},
                                             {"PinSprite", PinSprite},
                                             {"GridVisibility", GridVisibility}};
}

}  // namespace UnitsConstructor
