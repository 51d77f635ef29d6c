#pragma once
#include "engine/ui/label.h"

/// Tells how to get a locked avatar, frame or banner. It stays for two seconds, and as long as the finger rests.
class CustomProfileElementTip : public Component {
public:
    /// A finger has come down on an item; `sid` is 0 for one that needs no tip.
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
