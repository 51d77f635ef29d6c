#pragma once
#include <string>

#include "engine/ui/label.h"
#include "ui/framework/dialog/dialog_window.h"

struct TitleDescriptionDialogWindowParams : IWindowParams {
    std::string Title, Description;  // as the player reads them; an empty one is not shown
};

/// The generic dialog: somebody says something over everything else. See `WindowManagerHelper`.
class TitleDescriptionDialogWindow : public DialogWindow<TitleDescriptionDialogWindowParams> {
public:
    static void Describe(Fields<TitleDescriptionDialogWindow>& f);

protected:
    void Initialize(Params* params) override;

private:
    Ref<Label> _title, _description;
    Ref<Object> _titleGo, _descriptionGo;
};
