#pragma once
#include <string>
#include <vector>

#include "content/addressables/addressable_manager.h"
#include "engine/motion/sequence.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "shop/shop_tab.h"

/// The shop's tab bar with the title of the current tab. When the bar is folded away, that tab's icon and the levels of
/// experience and happiness stay.
class ShopTabDashboard : public Component {
public:
    Routine LoadDependency(std::string assetKey);
    /// Marks the button of the tab that is shown, and unfolds the bar.
    void Initialize(ShopTab tab);
    void Clear();

    /// Unfolds the shop's tab bar, unless it is moving.
    void ShowChooseTabViewer();
    /// Folds the shop's tab bar away, unless it is moving.
    void HideChooseTabViewer();
    bool IsHidden() const { return _isHidden; }

    /// The place of a tab in `ShopTabs`, and of its button in the bar; -1 for a value that is no tab.
    static int GetButtonByShopTab(ShopTab tab);
    static void Describe(Fields<ShopTabDashboard>& f);

private:
    void SetIcon(Image& icon, int index, bool isHighlighted) const;
    void ShowButtons();
    void SetActiveButtonAtIndex(int index);
    void SetLevels();
    Sequence Slide(float x, float spacing, float alpha) const;
    void ShowFoldedParts(bool isShown);

    std::vector<Ref<Button>> _buttons;  // in the order of `ShopTabs`; each has an "icon" and a "chosen" look
    Ref<HorizontalGroup> _row;
    Ref<Label> _title;
    Ref<Object> _showTabButtonBack, _showTabButtonVisualRoot;  // parts of the button that unfolds the bar
    Ref<Image> _currentIcon;
    Ref<ProgressBar> _experience, _happiness;
    Ref<Label> _experienceText, _happinessText;
    Ref<Image> _happinessIcon;
    AssetReference _iconsReference;

    Ref<const Atlas> _iconsAtlas;
    ShopTab _shopTab = ShopTab::Living;
    int _currentActiveIndex = -1;
    bool _isHidden = true;
    Sequence _folding, _titleChange;
};
