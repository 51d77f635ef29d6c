/*
 * Sets up a tab's button from the data of its page, and on selection shows or hides the object
 * that the group shares, if there is one.
 */
#include "ui/social/tabs/tab_item_toggle.h"

void TabItemToggle::Initialize(const Params& params) {
    GetObject().SetActive(params.Enable);
    _textMeshName->SetText(params.Title);
    SetNotification(params.Notifications);
}

void TabItemToggle::SetSelected(bool isSelected) {
    isSelected ? OnSelect() : OnDeselect();
    if (_group) _group->SetActive(isSelected);
}

void TabItemToggle::Describe(Fields<TabItemToggle>& f) {
    f.Base<SideButtonBase>();
    f("group", &TabItemToggle::_group);
}
