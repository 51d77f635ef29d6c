#pragma once
#include <string>

#include "ui/framework/elements/side_button_base.h"

/// The button of a shop tab at the side of a window, with a badge and a quest mark ("parts/side_button_shop").
class SideButtonShop : public SideButtonBase {
public:
    struct InitialParams {
        std::function<void()> OnSectionChanged;
        std::string NameText;  // a text's key
    };
    struct Params {
        int NotificationsCount = 0;
        bool IsActiveQuestMark = false;
    };
    /// Sets the button up; only the first call counts. A tap selects the button; deselecting the others is up to
    /// `OnSectionChanged`.
    void InitialInitialize(InitialParams params);
    void Initialize(const Params& params);

    static void Describe(Fields<SideButtonShop>& f);

private:
    Ref<Object> _questMark;
};
