/*
 * Builds one button for each row of `ShopTabs`, moves the selection between them, and refreshes
 * their badges and quest marks from the tabs' items. `InitialInitialize` must run first, because
 * `Select` looks up both the old and the new button with `at`, which throws for a tab without one.
 * A tap moves the selection, then tells the owner.
 */
#include "ui/build/shop/tabs/shop_side_panel.h"

#include "engine/scene/template.h"
#include "shop/shop_manager.h"
#include "ui/build/shop/tabs/side_button_shop.h"
#include "ui/progression/quests/quest_marker.h"

void ShopSidePanel::InitialInitialize(const InitialParams& params) {
    ScrollView& scroll = *Get<ScrollView>();
    RectTransform& content = *scroll.Content();
    for (const ShopTabRow& row : ShopTabs) {
        auto& button = *Templates::Get().Create<SideButtonShop>("parts/side_button_shop", &content.GetObject());
        const auto choose = [this, tab = row.Tab, tell = params.OnShopTabChange] {
            Select(tab);
            if (tell) tell(tab);
        };
        button.InitialInitialize({choose, row.TitleKey});
        button.GetObject().SetFirst();
        button.GetObject().SetActive(row.Tab == ShopTab::Update || !ShopManager::ItemsOf(row.Tab).empty());
        _buttons[row.Tab] = &button;
    }
    Select(ShopTab::Update);
    content.Rebuild();
    // The height is compared only after `Rebuild` has laid out the new buttons; a column shorter
    // than the viewport has nothing to scroll.
    scroll.IsFrozen = content.Size().y < scroll.Viewport().Size().y;
}

void ShopSidePanel::Initialize() {
    Select(ShopManager::CurrentShopTab());
    for (const auto& [tab, button] : _buttons) {
        const ShopManager::Items& items = ShopManager::ItemsOf(tab);
        button->Initialize({ShopManager::NewUnitsService().GetNewUnitsCountInShop(items),
                            QuestMarkerService::CheckUnitsInShop(items)});
    }
}

void ShopSidePanel::Select(ShopTab tab) {
    // Deselecting comes first, so choosing the current tab again leaves its button selected.
    _buttons.at(_currentShopTab)->OnDeselect();
    _currentShopTab = tab;
    _buttons.at(tab)->OnSelect();
}
