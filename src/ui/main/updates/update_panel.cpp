/*
 * Fills the news window and switches its title and character between the two pages.
 * `LoadDependency` has to finish before `Initialize`, which only reads the stored texts and
 * sprites and loads nothing itself. After that, `OnTabChanged` picks from the same stored data.
 */
#include "ui/main/updates/update_panel.h"

#include "content/addressables/addressable_manager.h"
#include "ui/framework/windows/window_manager_helper.h"

namespace {
// Takes its strings by value, so they live in the coroutine while it is suspended. An empty name
// gives a null sprite without a load.
Task<const Sprite*> LoadSpeaker(std::string name, std::string assetKey) {
    if (name.empty()) co_return nullptr;
    co_return co_await AddressableManager::LoadSprite(name, assetKey);
}
}  // namespace

Routine UpdatePanel::LoadDependency(std::string assetKey) {
    // Asked for once and kept: the service may choose a speaker at random, so a second call could
    // name a different one than the sprite loaded here.
    _params = Service.GetParams();
    _persForCurrentUpdate = co_await LoadSpeaker(_params.PersonageForCurrentUpdate, assetKey);
    _persForAnnouncedUpdate = co_await LoadSpeaker(_params.PersonageForAnnouncedUpdate, assetKey);
}

void UpdatePanel::Initialize() {
    const UpdateService::Params& p = _params;
    _textUpdateTitle->SetText(p.UpdateTitle);
    _textUpdateDescription->SetText(p.UpdateDescription);
    _textNextUpdateTitle->SetText(p.NextUpdateTitle);
    _textNextUpdateDescription->SetText(p.NextUpdateDescription);
    _textNextUpdateDate->SetText(p.NextUpdateDate);
    _textFbButtonDiscuss->SetText(p.TextFbButtonDiscuss);
    _textUpdateButton->SetText(p.TextUpdateButton);
    _textAnnouncementButton->SetText(p.TextAnnouncementButton);
    _textFbButton->SetText(p.TextFbButton);
    // A start time of 0 counts as nothing announced and disables the button.
    _announcementButton->SetInteractable(p.UnixTimeToNextUpdate != 0);
    _tabs->Open(0);
    // Called directly, so the title and character are set even if opening the first tab reports no
    // change.
    OnTabChanged();
}

void UpdatePanel::OnTabChanged() {
    // Index 1 is the announcement; any other index shows the current update.
    const bool isAnnouncement = _tabs->Current() == 1;
    _textPanelTitle->SetText(isAnnouncement ? _params.NextPanelTitle : _params.PanelTitle);
    // The sprite is null when the service named no speaker.
    _personage->SetSprite((isAnnouncement ? _persForAnnouncedUpdate : _persForCurrentUpdate).Get());
}

void UpdatePanel::OnFbDiscussButton() {
    WindowManagerHelper::OpenAddress(_params.DiscussLink);
}
void UpdatePanel::OnFbCommunity() {
    WindowManagerHelper::OpenAddress(_params.CommunityLink);
}

void UpdatePanel::Describe(Fields<UpdatePanel>& f) {
    using P = UpdatePanel;
    f("tabs", &P::_tabs);
    f("announcementButton", &P::_announcementButton);
    f("personage", &P::_personage);
    f("panelTitle", &P::_textPanelTitle);
    f("updateTitle", &P::_textUpdateTitle);
    f("updateDescription", &P::_textUpdateDescription);
    f("nextUpdateTitle", &P::_textNextUpdateTitle);
    f("nextUpdateDescription", &P::_textNextUpdateDescription);
    f("nextUpdateDate", &P::_textNextUpdateDate);
    f("discussButtonText", &P::_textFbButtonDiscuss);
    f("updateButtonText", &P::_textUpdateButton);
    f("announcementButtonText", &P::_textAnnouncementButton);
    f("communityButtonText", &P::_textFbButton);
    f.Method("OnTabChanged", &P::OnTabChanged);
    f.Method("OnFbDiscussButton", &P::OnFbDiscussButton);
    f.Method("OnFbCommunity", &P::OnFbCommunity);
}
