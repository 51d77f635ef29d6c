/*
 * Declares the news panel, which first loads its data in a coroutine and then shows it from its
 * own copies, so changing pages needs no further load.
 */
#pragma once
#include "engine/ui/controls/tab_bar.h"
#include "engine/ui/label.h"
#include "ui/framework/panel_base.h"
#include "ui/main/updates/update_service.h"

/// The two pages of the news window: what is new, and what comes next.
class UpdatePanel : public NPanelBase<UpdateService> {
public:
    Routine LoadDependency(std::string assetKey);
    void Initialize() override;

    void OnTabChanged();
    void OnFbDiscussButton();
    void OnFbCommunity();

    static void Describe(Fields<UpdatePanel>& f);

private:
    UpdateService::Params _params;
    // Filled by `LoadDependency`; either stays null if its update is missing or has no speaker.
    Ref<const Sprite> _persForCurrentUpdate, _persForAnnouncedUpdate;
    Ref<TabBar> _tabs;
    Ref<Button> _announcementButton;
    Ref<Image> _personage;
    Ref<Label> _textPanelTitle, _textUpdateTitle, _textUpdateDescription, _textNextUpdateTitle,
        _textNextUpdateDescription, _textNextUpdateDate, _textFbButtonDiscuss, _textUpdateButton,
        _textAnnouncementButton, _textFbButton;
};
