#pragma once
#include "ui/framework/windows/window.h"
#include "ui/main/updates/update_panel.h"

/// News from the game: what the last content update has brought, and what the next one will bring. Once closed, the
/// window is not offered again for that update.
class UpdateWindow : public Window<> {
public:
    bool IsNeedDisableCameraComponent() const override { return false; }
    void CloseWindow();

    static void Describe(Fields<UpdateWindow>& f) {
        f.Base<IWindow>();
        f("panel", &UpdateWindow::_panel);
        f.Method("CloseWindow", &UpdateWindow::CloseWindow);
    }

protected:
    Routine LoadDependency(Ref<IWindowParams>) override { return _panel->LoadDependency(AssetKey()); }
    void Initialize(IWindowParams*) override { _panel->Initialize(); }
    std::string AssetKey() const override { return "UpdateWindow"; }

private:
    Ref<UpdatePanel> _panel;
};
