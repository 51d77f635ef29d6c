#include "ui/main/updates/update_panel.h"

#include "content/addressables/addressable_manager.h"
#include "engine/device/device.h"

Routine UpdatePanel::LoadDependency(std::string assetKey) {
    if (!_params) _params = Service.GetParams();
    for (const auto& [name, sprite] : {std::pair{&_params->PersonageForCurrentUpdate, &_persForCurrentUpdate},
                                       {&_params->PersonageForAnnouncedUpdate, &_persForAnnouncedUpdate}})
        if (!name->empty()) *sprite = co_await AddressableManager::LoadSprite(*name, assetKey);
}

void UpdatePanel::Initialize() {
    const UpdateService::Params& p = *_params;
    _textUpdateTitle->SetText(p.UpdateTitle);
    _textUpdateDescription->SetText(p.UpdateDescription);
    _textNextUpdateTitle->SetText(p.NextUpdateTitle);
    _textNextUpdateDescription->SetText(p.NextUpdateDescription);
    _textNextUpdateDate->SetText(p.NextUpdateDate);
    _textFbButtonDiscuss->SetText(p.TextFbButtonDiscuss);
    _textUpdateButton->SetText(p.TextUpdateButton);
    _textAnnouncementButton->SetText(p.TextAnnouncementButton);
    _textFbButton->SetText(p.TextFbButton);
    ShowPage(false);
}

void UpdatePanel::ShowPage(bool isAnnouncement) {
    _updateSubPanel->SetActive(!isAnnouncement);
    _announcementSubPanel->SetActive(isAnnouncement);
    _textPanelTitle->SetText(isAnnouncement ? _params->NextPanelTitle : _params->PanelTitle);
    _personage->SetSprite((isAnnouncement ? _persForAnnouncedUpdate : _persForCurrentUpdate).Get());
}

void UpdatePanel::OnUpdateButton() {
    if (!_updateSubPanel->IsActiveSelf()) ShowPage(false);
}
void UpdatePanel::OnAnnouncementButton() {
    if (!_announcementSubPanel->IsActiveSelf() && _params->UnixTimeToNextUpdate != 0) ShowPage(true);
}
void UpdatePanel::OnFbDiscussButton() { Device::Get().OpenAddress(_params->DiscussLink); }
void UpdatePanel::OnFbCommunity() { Device::Get().OpenAddress(_params->CommunityLink); }

void UpdatePanel::Describe(Fields<UpdatePanel>& f) {
    using P = UpdatePanel;
    f("updateSubPanel", &P::_updateSubPanel)("announcementSubPanel", &P::_announcementSubPanel)(
        "personage", &P::_personage)("panelTitle", &P::_textPanelTitle)("updateTitle", &P::_textUpdateTitle)(
        "updateDescription", &P::_textUpdateDescription)("nextUpdateTitle", &P::_textNextUpdateTitle)(
        "nextUpdateDescription", &P::_textNextUpdateDescription)("nextUpdateDate", &P::_textNextUpdateDate)(
        "discussButtonText", &P::_textFbButtonDiscuss)("updateButtonText", &P::_textUpdateButton)(
        "announcementButtonText", &P::_textAnnouncementButton)("communityButtonText", &P::_textFbButton);
    f.Method("OnUpdateButton", &P::OnUpdateButton)
        .Method("OnAnnouncementButton", &P::OnAnnouncementButton)
        .Method("OnFbDiscussButton", &P::OnFbDiscussButton)
        .Method("OnFbCommunity", &P::OnFbCommunity);
}
