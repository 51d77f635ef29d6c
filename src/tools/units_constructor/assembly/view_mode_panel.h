#pragma once
#include <functional>
#include <vector>

#include "engine/ui/controls/toggle.h"
#include "tools/units_constructor/assembly/view_modes_service.h"
#include "tools/units_constructor/framework/panels.h"

namespace UnitsConstructor {

/// A row with one view mode of the stage, such as its grid, and the mode's switch.
class ViewModeItem : public Component {
public:
    using Callback = std::function<void(ViewModesService::Mode, bool)>;

    void Init(Callback callback) { _callback = std::move(callback); }
    ViewModesService::Mode Mode() const { return _mode; }
    void ChangeState() { _toggle->Flip(); }
    void OnValueChanged();
    static void Describe(Fields<ViewModeItem>& f);

private:
    Ref<Toggle> _toggle;
    ViewModesService::Mode _mode{};
    Ref<Label> _text;
    Callback _callback;
};

/// The list of the stage's view modes, such as its grid. The list moves below a fixed mark, and the mode at the mark is
/// switched.
class ViewModePanel : public UConstructorPanelBase {
public:
    static constexpr float ElementHeight = 80;

    void SetDependency(InputHandler& inputHandler, const ViewModeItem::Callback& callback);
    void Subscribe();
    void UnSubscribe();

    int ActiveElementIndex() const;
    void SetActiveElementIndex(int index);
    void OnUpEvent() { SetActiveElementIndex(ActiveElementIndex() - 1); }
    void OnDownEvent() { SetActiveElementIndex(ActiveElementIndex() + 1); }
    void OnSelectEvent();
    /// Switches a view mode of the stage on or off, as a click on its switch does.
    void ReloadMode(ViewModesService::Mode mode);
    static void Describe(Fields<ViewModePanel>& f);

private:
    Ref<RectTransform> _content;
    std::vector<Ref<ViewModeItem>> _toggles;
    Ref<InputHandler> _inputHandler;
};

}  // namespace UnitsConstructor
