/*
 * Runs the frame of the hub: a column of tabs beside one open section at a time. `LoadDependency`
 * picks the section and keeps it in `_sectionToOpen`, `Initialize` then opens it, and later tab
 * clicks take the same way through `OnSectionChanged` into the routine `ChangeSection`.
 * `_currentOpenedSection` is the state they share: it tells which panel and tab to close, and
 * `Default` means that none is open. `SetPresence` places the column and the close button, either
 * at once or step by step along the motion in `_glide`.
 */
#include "ui/main/navigation/side_panel.h"

#include <algorithm>
#include <stdexcept>

#include "content/addressables/addressable_manager.h"
#include "economy/audio/audio_manager.h"
#include "engine/motion/motion.h"
#include "foundation/debug/debug_options.h"
#include "ui/main/navigation/catalogue/banner_panel.h"
#include "ui/main/navigation/navigation_window.h"

// ---- a tab

void SideButton::Describe(Fields<SideButton>& f) {
    f.Base<SideButtonBase>();
    f("section", &SideButton::_openSection);
}

void SideButton::Initialize(const Params& params, int buttonFadeDurationCoefficient) {
    constexpr float FadeStep = 0.4f;
    GetObject().SetActive(params.Enable);
    SetNotification(params.Notifications);
    _textMeshName->SetText(params.NameText);
    _onClick = params.OnClick;
    // A refresh during the fade leaves it running instead of starting it anew. The place sets the
    // length: the tab at place 0 takes 0 s, the one at place 3 takes 3 * 0.4 = 1.2 s.
    if (!_fade.IsPlaying())
        _fade = Motion::Play(FadeTo(_canvasGroup, 1, float(buttonFadeDurationCoefficient) * FadeStep));
}

void SideButton::DefaultReset() {
    // The fade has to stop first, or its next step would raise the alpha again.
    _fade.Kill();
    _canvasGroup->SetAlpha(0);
}

// ---- opening and closing

void SidePanel::Describe(Fields<SidePanel>& f) {
    f("background", &SidePanel::_imageBackground);
    f("column", &SidePanel::_canvasGroup);
    f("content", &SidePanel::_rectTransformPanelContent);
    // "closePlace" is the rectangle that `SetPresence` moves, while "close" is the button that
    // `SetCleanUpLocked` locks.
    f("closePlace", &SidePanel::_buttonClose);
    f("close", &SidePanel::_buttonCleanUp);
    f("buttons", &SidePanel::_buttons);
    f("panels", &SidePanel::_panels);
    f.Method("BackAction", &SidePanel::BackAction);
}

Routine SidePanel::LoadDependency(Sections wanted) {
    RefreshButtons();
    if (wanted == Sections::Default) {
        const auto tabs = SidePanelService::GetParams().Buttons;
        // The tabs come in the order of `Sections`, so the earliest enabled one wins: the calendar
        // goes before the cinema. `Default` has a tab entry too, but it is never enabled.
        wanted = std::ranges::find(tabs, true, &SideButton::Params::Enable)->Section;  // the cinema always has a tab
    }
    _sectionToOpen = wanted;

    const Ref<NavigationPanel> panel = PanelOf(wanted);
    if (!panel) throw std::invalid_argument(fmt::format("the hub has no panel for {}", NameOf(wanted)));
    co_await panel->LoadDependency();
    const Sprite* background =
        co_await AddressableManager::LoadSprite(panel->GetBackground(), NavigationWindow::ArtKey);
    _imageBackground->SetSprite(background);
}

void SidePanel::Initialize(int offerId) {
    // This also sets `_currentOpenedSection` back to `Default`; otherwise `OnSectionChanged` would
    // ignore a request for the section that was left.
    CleanUpCurrentPanel();  // one may be left from an opening that was hidden and never closed
    OnSectionChanged(_sectionToOpen, offerId);
}

void SidePanel::CleanUp() {
    for (const auto& button : _buttons) button->DefaultReset();
    CleanUpCurrentPanel();
}

// ---- sections

NavigationPanel* SidePanel::PanelOf(Sections section) const {
    for (const auto& panel : _panels)
        if (panel->Section() == section) return panel.Get();
    return nullptr;
}

SideButton* SidePanel::ButtonOf(Sections section) const {
    for (const auto& button : _buttons)
        if (button->OpenSection() == section) return button.Get();
    return nullptr;
}

void SidePanel::RefreshButtons() {
    auto tabs = SidePanelService::GetParams().Buttons;
    int place = 0;
    for (const auto& button : _buttons) {
        // `GetParams` makes one entry for each value of `Sections`, so the section's number is its
        // index here. Disabled tabs count in `place` too.
        SideButton::Params& tab = tabs.at(std::size_t(button->OpenSection()));
        // The section is captured by value because `tabs` ends with this method. An offer id of 0
        // asks for no particular offer.
        tab.OnClick = [this, section = tab.Section] { OnSectionChanged(section, 0); };
        button->Initialize(tab, place++);
    }
}

void SidePanel::OnSectionChanged(Sections section, int offerId) {
    if (section != _currentOpenedSection) Start(ChangeSection(section, offerId));
}

Routine SidePanel::ChangeSection(Sections section, int offerId) {
    const Ref<NavigationPanel> panel = PanelOf(section);
    // The old section stays open while the new one loads, and `_currentOpenedSection` still names
    // the old one for the clean-up that follows.
    if (panel) co_await panel->LoadDependency();
    CleanUpCurrentPanel();
    // Must be set before `Open`: a panel that closes the hub from there resets the field, and the
    // comparison after `Open` notices it.
    _currentOpenedSection = section;
    if (section == Sections::Default) co_return;

    if (panel) {
        GetObject().GetAbove<NavigationWindow>()->SetCurrencyDashboardActive(false);
        panel->Open();
        if (_currentOpenedSection != section) co_return;  // the section had nothing to show, and has closed the hub
        auto* banners = dynamic_cast<BannerPanel*>(panel.Get());
        if (banners && offerId != 0) banners->OpenOfferPanelById(offerId);
    }
    if (SideButton* button = ButtonOf(section)) button->OnSelect();
    AudioManager::SfxPlayer.Play(DebugOptions::Current().TabChangeFx);
}

void SidePanel::CleanUpCurrentPanel() {
    // The field is cleared before `Close`, so a call that comes back here from the closing panel
    // finds `Default` and doesn't close it twice.
    const Sections section = std::exchange(_currentOpenedSection, Sections::Default);
    if (NavigationPanel* panel = PanelOf(section)) panel->Close();
    if (SideButton* button = ButtonOf(section)) button->OnDeselect();
}

void SidePanel::BackAction() {
    if (NavigationPanel* panel = PanelOf(_currentOpenedSection)) panel->BackAction();
}

// ---- making room for a section

void SidePanel::SetPresence(float presence) {
    constexpr float ColumnWidth = 302, CloseButtonWay = 200;
    // Only the left edge follows the presence; the upper offsets are passed back as they are. At
    // 0.5 the content starts at 151 and the close button stands 100 from its place.
    _rectTransformPanelContent->SetOffsets({ColumnWidth * presence, 0}, _rectTransformPanelContent->OffsetMax());
    _buttonClose->SetAnchoredPosition({CloseButtonWay * (1 - presence), 0});
    _canvasGroup->SetAlpha(presence);
}

void SidePanel::SetForcedEnabled(bool value) {
    _glide.Kill();
    SetPresence(value);
    _canvasGroup->BlocksPointers = value;
}

void SidePanel::SetSmoothEnabled(bool value) {
    _glide.Kill();
    // `SetPresence` writes the presence into the alpha, so the alpha tells where an interrupted
    // glide stopped. Hiding at 0.4 goes on from 0.4 to 0 without a jump.
    _glide = Motion::Play(Change(
        this, [this] { return _canvasGroup->Alpha(); }, [this](float presence) { SetPresence(presence); }, float(value),
        NavigationPanel::Duration));
    // Pointers are switched at once, not at the end of the glide, so tabs on their way out can't
    // be pressed.
    _canvasGroup->BlocksPointers = value;
}

void SidePanel::SetCleanUpLocked(bool value) {
    _buttonCleanUp->SetInteractable(!value);
    _buttonCleanUp->Get<Image>()->TakesPointers = !value;
}
