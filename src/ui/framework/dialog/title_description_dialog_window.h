#pragma once
#include <string>

#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "ui/framework/dialog/dialog_window.h"

class CircleCollider;

struct TitleDescriptionDialogWindowParams : IWindowParams {
    std::string Title, Description;  // texts as the player reads them; an empty one is not shown
    Ref<CircleCollider> Spotlight;   // on a building, which is lit while the dialog is open
};

/// The generic dialog, in which somebody speaks in front of all other windows. `WindowManagerHelper` opens it.
class TitleDescriptionDialogWindow : public DialogWindow<TitleDescriptionDialogWindowParams> {
public:
    /// True when the dialog stays open while the player changes to another city: it may say why they had to go home. A
    /// dialog with a spotlight on a building closes, since the building goes with its city.
    bool OutlivesCity() const override { return !_spotlight; }
    static void Describe(Fields<TitleDescriptionDialogWindow>& f);

protected:
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnLateUpdate() override;
    void OnCleanUp() override;

private:
    Ref<Label> _title, _description;
    Ref<Object> _titleGo, _descriptionGo;
    Ref<RectTransform> _cloud;
    Ref<Image> _shade;
    Ref<CircleCollider> _spotlight;
    Vec2 _cloudPlace{0, 0};
    float _shadeAlpha = 1;
};
