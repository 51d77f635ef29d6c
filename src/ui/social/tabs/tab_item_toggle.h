#pragma once
#include <string>

#include "ui/framework/elements/side_button_base.h"

/// The button of one tab of the friends window, above the window or at its side.
class TabItemToggle : public SideButtonBase {
public:
    struct Params {
        bool Enable = true;
        std::string Title{};
        int Notifications = 0;
    };

    void Initialize(const Params& params);
    void SetChangeTab(std::function<void()> changeTab) { _onClick = std::move(changeTab); }
    void ChangeTab() { OnClick(); }
    void SetSelected(bool isSelected);

    static void Describe(Fields<TabItemToggle>& f);

private:
    Ref<Object> _group;  // what the pages of this group have in common; shown while the group is selected
};
