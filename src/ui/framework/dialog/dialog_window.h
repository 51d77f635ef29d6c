#pragma once
#include "ui/framework/dialog/simple_dialog_panel.h"
#include "ui/framework/windows/window.h"

/// Base of windows in which a character speaks while the city goes on behind. The speaker leaves before the window.
template <class TParams>
class DialogWindow : public Window<TParams> {
public:
    bool IsNeedDisableCameraComponent() const override { return false; }

    static void Describe(Fields<DialogWindow>& f) {
        f.template Base<IWindow>();
        f("dialogPanel", &DialogWindow::_dialogPanel);
    }

protected:
    Routine LoadDependency(Ref<TParams>) override { return _dialogPanel->LoadDependency(); }
    void HideAnimation(std::function<void()> done) override {
        _dialogPanel->Hide([this, done = std::move(done)] {
            _dialogPanel->ReleaseDependency();
            done();
        });
    }

    Ref<SimpleDialogPanel> _dialogPanel;
};
