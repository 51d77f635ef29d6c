#pragma once
#include "ui/framework/dialog/dialog_window.h"

class Button;
class Label;

/// Offers to collect, for a video, from all buildings whose goods are ready.
class CollectAllWindow : public DialogWindow<IWindowParams> {
public:
    void Agree();
    void Refresh() override;
    static void Describe(Fields<CollectAllWindow>& f);

protected:
    void Initialize(Params* params) override;

private:
    void AdsFinishCallback();

    Ref<Label> _title, _textDescription, _agreeTextButton, _deniedTextButton;
    Ref<Button> _agreeButton;
};
