#pragma once
#include "engine/ui/label.h"
#include "ui/framework/windows/window.h"

struct TutorialDragCraftParams : IWindowParams {
    std::string Tittle;
};

/// Tells the player to drag a recipe onto its building. The window takes no taps, and does not interrupt a drag.
class TutorialDragCraftWindow : public Window<TutorialDragCraftParams> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::OfSteps; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsLockedMainInput() const override { return false; }
    static void Describe(Fields<TutorialDragCraftWindow>& f) {
        f.Base<IWindow>();
        f("title", &TutorialDragCraftWindow::_title);
    }

protected:
    void Initialize(Params* params) override {
        if (!params) return CleanUp();
        _title->SetText(params->Tittle);
    }

private:
    Ref<Label> _title;
};
