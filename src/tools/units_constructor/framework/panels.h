#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "tools/units_constructor/framework/pointed_button.h"

namespace UnitsConstructor {

class AnimationStatePanel;
class TooltipPanel;
class ViewModePanel;

/// A panel that can lie over any section of the units constructor, and is shared by all of them.
class UConstructorPanelBase : public Component {
public:
    void Show() { GetObject().SetActive(true); }
    void Hide() { GetObject().SetActive(false); }
    bool IsShown() const { return GetObject().IsActive(); }
    static void Describe(Fields<UConstructorPanelBase>& f) { f.Base<Component>(); }
};

/// Keeps everything else from being touched while the tool works or waits for its server: see `Waiting`.
class AwaitingPanel : public UConstructorPanelBase {};

/// Shows the waiting panel for as long as this object lives, so that no failure leaves the panel up:
///
///     const Waiting waiting(_panels.Awaiting);
class Waiting {
public:
    explicit Waiting(Ref<AwaitingPanel> panel) : _panel(std::move(panel)), _isFirst(_panel && !_panel->IsShown()) {
        if (_isFirst) _panel->Show();
    }
    ~Waiting() {
        if (_isFirst && _panel) _panel->Hide();
    }
    Waiting(const Waiting&) = delete;
    Waiting& operator=(const Waiting&) = delete;

private:
    Ref<AwaitingPanel> _panel;
    bool _isFirst;  // true for the first `Waiting`, which hides the panel again
};

/// Tells the developer what the server or the content has refused, and takes the waiting panel away.
class ErrorPanel : public UConstructorPanelBase {
public:
    void SetDependency(AwaitingPanel* awaitingPanel, CursorService* cursorService);
    /// Shows an error. The heading says in words what the code means; without a message, it is the code itself, with
    /// the words below.
    void Initialize(const std::string& errorCode, const std::optional<std::string>& message,
                    std::function<void()> callback = {});
    void Tell(const std::string& header, const std::string& description);
    static std::string GenerateMessageByErrorCode(const std::string& code);

    void OnHideButton();
    void CopyBufferButtonAction();
    static void Describe(Fields<ErrorPanel>& f);

private:
    Ref<Label> _textHeader, _textDescription;
    Ref<PointedButton> _button;
    std::function<void()> _callback;
    Ref<AwaitingPanel> _awaitingPanel;
    int _count = 0;  // the number of errors so far
};

/// The units constructor's panels, by their kinds. A member is null when the scene has no panel of that kind.
struct Panels {
    Ref<AwaitingPanel> Awaiting;
    Ref<ErrorPanel> Error;
    Ref<TooltipPanel> Tooltip;
    Ref<ViewModePanel> ViewMode;
    Ref<AnimationStatePanel> AnimationState;
};

class PanelsParent : public Component {
public:
    Panels GetPanels() const;
    static void Describe(Fields<PanelsParent>& f);

private:
    std::vector<Ref<UConstructorPanelBase>> _panels;
};

}  // namespace UnitsConstructor
