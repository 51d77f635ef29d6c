/*
 * Stores a flag for each view mode and tells the assembly section when one changes. The panel's
 * switches are the way in: a flipped switch calls `ChangeMode` through the callback set here.
 * `SetDependency` must run before the other methods that use the panel, the section or the input
 * handler.
 */
#include "tools/units_constructor/assembly/view_modes_service.h"

#include "tools/units_constructor/assembly/i_assembly.h"
#include "tools/units_constructor/assembly/view_mode_panel.h"

namespace UnitsConstructor {

void ViewModesService::SetDependency(ViewModePanel& viewModePanel, IAssembly& assemblySection,
                                     InputHandler& inputHandler) {
    _viewModePanel = &viewModePanel;
    _assemblySection = &assemblySection;
    _inputHandler = &inputHandler;
    viewModePanel.SetDependency(inputHandler, [this](Mode mode, bool state) { ChangeMode(mode, state); });
}

void ViewModesService::ChangeMode(Mode mode, bool state) {
    // Stored before the calls below, which pass no state along, so that `IsOn` already gives the
    // new value during them.
    _viewModes[std::size_t(mode)] = state;
    if (mode == Mode::PinSprite)
        _assemblySection->PinCurrentSprite();
    else if (mode == Mode::GridVisibility)
        _assemblySection->OnChangeModeGridVisibility();
    else
        _assemblySection->ReloadDragGroup();
}

void ViewModesService::ReloadModes() {
    // The panel can only flip a switch, so without this check a mode that is off would be turned
    // on.
    if (IsOn(Mode::PinSprite)) _viewModePanel->ReloadMode(Mode::PinSprite);
}

void ViewModesService::Subscribe() {
    const auto show = [this] {
        _viewModePanel->Subscribe();
        _viewModePanel->Show();
    };
    const auto hide = [this] {
        _viewModePanel->UnSubscribe();
        _viewModePanel->Hide();
    };
    _inputHandler->SubscribeUpAndDown(ShortcutService::Shortcuts::OpenViewModePanel, show, hide, false);
}
// Also does what releasing the key would do: if the key is still held, its release is no longer
// heard, and the panel would stay open with its shortcuts working.
void ViewModesService::UnSubscribe() {
    _inputHandler->UnSubscribeUpAndDown(ShortcutService::Shortcuts::OpenViewModePanel, false);
    _viewModePanel->UnSubscribe();
    _viewModePanel->Hide();
}

}  // namespace UnitsConstructor
