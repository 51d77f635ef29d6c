#pragma once
#include <array>
#include <string_view>

#include "engine/core/fields.h"

/// The pages of the shop. From 2 on they have the numbers of the design data's sections.
enum class ShopTab {
    Update = -2,         // lists the content updates
    UpdateContent = -1,  // lists what one content update has brought
    Production = 2,
    Commercial,
    Living,
    Pack,
    Decor,
    Administration,  // for developers
    Important,
    Road,
    Agrarian
};

struct ShopTabRow {
    ShopTab Tab;
    const char* Name;      // of the tab's objects in templates, and of its icons: "Shop_Living", "Shop_Living_Hl"
    const char* TitleKey;  // empty for a tab without a title
};

/// All tabs, in the order in which templates list their buttons.
inline constexpr std::array<ShopTabRow, 11> ShopTabs{{
    {ShopTab::Update, "Update", "flash:1492764219527"},
    {ShopTab::Living, "Living", "flash:1493129771551"},
    {ShopTab::Production, "Production", "flash:1492781975295"},
    {ShopTab::Commercial, "Commercial", "flash:1586250339"},
    {ShopTab::Decor, "Decor", "flash:1493130727056"},
    {ShopTab::Road, "Road", "flash:1504272494487"},
    {ShopTab::Important, "Important", "flash:1493190347865"},
    {ShopTab::Administration, "Administration", "flash:1551174159"},
    {ShopTab::Pack, "Pack", "flash:1550238789"},
    {ShopTab::Agrarian, "Agrarian", "storage:9:title"},
    {ShopTab::UpdateContent, "UpdateContent", ""},
}};

inline auto Names(ShopTab) {
    EnumNames<ShopTab> names;
    for (const ShopTabRow& row : ShopTabs) names.push_back({row.Name, row.Tab});
    return names;
}
