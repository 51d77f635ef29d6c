/*
 * Marks the open tab of the stock and writes its title in the plural with a capital first letter.
 */
#include "ui/facilities/stock/section_panel.h"

#include "engine/core/text/strings.h"
#include "engine/core/text/utf8.h"
#include "engine/ui/controls/tab_bar.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_extension.h"

void SectionPanel::Initialize(StockSection section) {
    // Stands in the order of `StockSection`, whose value is the index here, in the tab bar and
    // among the checkmarks.
    constexpr const char* Titles[] = {"flash:1492764499903", "flash:1507638582366", "flash:1493130727056"};
    const auto open = std::size_t(section);
    _sections->Open(int(open));
    for (std::size_t i = 0; i < _checkmarks.size(); ++i) _checkmarks[i]->SetActive(i == open);
    // Some titles of the stock's tabs are words that also follow numbers within sentences. So the title takes their
    // plural, capitalized.
    constexpr int Several = 2;
    const std::string title = StringExtension::DeclensionOfWord(PointerHelper::LoadLocale(Titles[open]), Several);
    // Counts bytes, not letters: a Cyrillic first letter takes two in UTF-8, and cutting after one
    // would split it.
    const std::size_t initial = FirstCharacters(title, 1).size();
    _title->SetText(ToUpper(title.substr(0, initial)) + title.substr(initial));
}

void SectionPanel::Describe(Fields<SectionPanel>& f) {
    f("sections", &SectionPanel::_sections);
    f("checkmarks", &SectionPanel::_checkmarks);
    f("title", &SectionPanel::_title);
    f("art", &SectionPanel::_art);
}
