#pragma once
#include "engine/ui/label.h"

/// Tells how to get a locked avatar, frame or banner, for two seconds and as long as the finger rests.
class CustomProfileElementTip : public Component {
public:
    /// Shows the tip for an item on which a finger has come down; `sid` is 0 for an item that needs no tip.
    void OnPointerDown(int sid, const RectTransform& target);
    void OnPointerUp() { _buttonIsDown = false; }
    void Hide() { GetObject().SetActive(false); }

    static void Describe(Fields<CustomProfileElementTip>& f);

private:
    void SetPosition(const RectTransform& target);
    Routine WaitForClose();

    Ref<Label> _title, _description;
    bool _buttonIsDown = false;
};
