/*
 * Shows a tab of the settings or hides it, each tab deciding for itself by comparing its own type
 * with the one asked for.
 */
#include "services/settings/tabs/settings_tab_content.h"

#include "foundation/lookups/texts.h"

void SettingsTabContent::Initialize(Type shown) {
    GetObject().SetActive(shown == _type);
    _titleText->SetText(GetTabName());
    // A hidden tab gets its title but is not filled.
    if (shown == _type) Fill();
}

std::string SettingsTabContent::GetTabName() const {
    return PointerHelper::LoadLocale(_type == Type::Main ? "flash:1504712609208" : "flash:1562590943");
}

void SettingsTabContent::Describe(Fields<SettingsTabContent>& f) {
    f("titleText", &SettingsTabContent::_titleText);
}
