/*
 * Runs the body of the settings: it loads the pictures and flags, tells the tabs which of them is
 * current, and opens the panels above them. `Reinitialize` is the common refresh for an opening, a
 * change of tab and a change of language. It takes the language icon from the language panel's
 * cards, so `LoadDependency` has to have filled those first.
 */
#include "services/settings/content_panel.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "foundation/lookups/texts.h"
#include "services/settings/panels/confirm_dialog.h"
#include "services/settings/panels/language_panel.h"
#include "services/settings/panels/promo_code_panel.h"
#include "services/settings/wipe.h"

Routine ContentPanel::LoadDependency() {
    co_await WindowPicture::LoadAll(&_art, AssetKey);
    const Atlas* flags = co_await AddressableManager::LoadAtlas(&_languagesReference, AssetKey);
    // Without the atlas the cards keep the sprites they have.
    if (flags) _languagePanel->LoadDependency(*flags);
}

void ContentPanel::InitialInitialize() {
    for (const auto& tab : _tabs) tab->InitialInitialize();
    // The language panel calls this back after a change, which renews the tabs and the flag.
    _languagePanel->InitialInitialize([this] { Reinitialize(); });
}

void ContentPanel::Initialize() {
    Reinitialize();
    // The slider stands one below the tier's number: tier 3 is shown at 2, and
    // `OnGraphicTierChange` adds the 1 again.
    _graphicTierSlider->SetValue(float(int(UserManager::GraphicTier().GetGraphicTier()) - 1));
    // Called here as well, because `OnGraphicTierChange` returns early when the tier is unchanged.
    ShowGraphicTier();
}

void ContentPanel::Reinitialize() {
    for (const auto& tab : _tabs) tab->Initialize(_currentTab);
    _languageIcon->SetSprite(_languagePanel->CurrentFlag());
}

void ContentPanel::CleanUp() {
    // Switches the panels off directly, without the closing animations of their own `CleanUp` or
    // `Hide`.
    _languagePanel->GetObject().SetActive(false);
    _promoCodePanel->GetObject().SetActive(false);
    _confirmDialog->GetObject().SetActive(false);
}

// ---- the graphics

void ContentPanel::OnGraphicTierChange() {
    // The cast drops the fraction, so a slider at 1.9 still gives tier 2.
    const auto tier = GraphicUserTier(int(_graphicTierSlider->Value()) + 1);
    if (tier == UserManager::GraphicTier().GetGraphicTier()) return;
    UserManager::GraphicTier().SetGraphicTier(tier);
    ShowGraphicTier();
}

void ContentPanel::ShowGraphicTier() {
    _graphicTierText->SetText(fmt::format("GraphicTier: {}", NameOf(UserManager::GraphicTier().GetGraphicTier())));
}

// ---- the buttons

void ContentPanel::OnTabChangeButtonAction(int tabIndex) {
    // The index becomes the tab's type unchecked, so the numbers passed in must match the enum's
    // values.
    _currentTab = SettingsTabContent::Type(tabIndex);
    Reinitialize();
}
void ContentPanel::OpenLanguagePanelButtonAction() {
    _languagePanel->Initialize();
}
void ContentPanel::OpenPromoCodeButtonAction() {
    _promoCodePanel->Initialize();
}
void ContentPanel::WipeGame() {
    // `WipeUser` runs only after the player has confirmed and the dialog has gone. The cancel
    // button shows, as `IsHaveChoosen` keeps its default.
    _confirmDialog->Initialize({.ConfirmAction = WipeUser,
                                .TitleText = PointerHelper::LoadLocale("settings:new_game"),
                                .MainText = PointerHelper::LoadLocale("settings:new_game:question"),
                                .CancelText = PointerHelper::LoadLocale("flash:1571667319")});
}

void ContentPanel::Describe(Fields<ContentPanel>& f) {
    using P = ContentPanel;
    f("tabs", &P::_tabs);
    f("languagePanel", &P::_languagePanel);
    f("promoCodePanel", &P::_promoCodePanel);
    f("confirmDialog", &P::_confirmDialog);
    f("graphicTierText", &P::_graphicTierText);
    f("graphicTierSlider", &P::_graphicTierSlider);
    f("languageIcon", &P::_languageIcon);
    f("art", &P::_art);
    f("languagesReference", &P::_languagesReference);
    f.Method("OnGraphicTierChange", &P::OnGraphicTierChange);
    f.Method("OnTabChangeButtonAction", &P::OnTabChangeButtonAction);
    f.Method("OpenLanguagePanelButtonAction", &P::OpenLanguagePanelButtonAction);
    f.Method("OpenPromoCodeButtonAction", &P::OpenPromoCodeButtonAction);
    f.Method("WipeGame", &P::WipeGame);
}
