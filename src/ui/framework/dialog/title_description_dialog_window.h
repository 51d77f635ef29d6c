#pragma once
#include <string>

#include "engine/ui/label.h"
#include "ui/framework/dialog/simple_dialog_panel.h"
#include "ui/framework/window.h"

struct TitleDescriptionDialogWindowParams : IWindowParams {
    std::string Title, Description;  // as the player reads them; an empty one is not shown
};

/// The generic dialog: somebody says something over everything else. See `WindowManagerHelper`.
class TitleDescriptionDialogWindow : public Window<TitleDescriptionDialogWindowParams> {
public:
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<TitleDescriptionDialogWindow>& f);

protected:
    Routine LoadDependency(Ref<Params>) override { return _dialogPanel->LoadDependency(); }
    void Initialize(Params* params) override;
    void HideAnimation(std::function<void()> done) override;

private:
    Ref<Label> _title, _description;
    Ref<Object> _titleGo, _descriptionGo;
    Ref<SimpleDialogPanel> _dialogPanel;
};
