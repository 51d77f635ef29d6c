#pragma once
#include "gamedata/list_model.h"

/// A season or climate for which people are dressed; every world has one.
struct ThemeDataItem {
    int Id = 0;
    std::string Title;
    std::string Suffix;  // ends the names of its sprites: "Ziziz_Full" becomes "Ziziz_Full_summer"
    static void Describe(auto& f) {
        f("_id", &ThemeDataItem::Id);
        f("Title", &ThemeDataItem::Title);
        f("Suffix", &ThemeDataItem::Suffix);
    }
};
struct ThemeData {
    std::vector<ThemeDataItem> Themes;
    static void Describe(auto& f) { f("theme", &ThemeData::Themes); }
};
class ThemeDataModel final : public ListModel<&ThemeData::Themes, &ThemeDataItem::Id> {
public:
    const ThemeData& Data() const { return _collection; }
};
