#pragma once
#include <string>
#include <vector>

#include "content/addressables/addressable_manager.h"
#include "engine/motion/sequence.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "shop/shop_tab.h"

/// The shop's tab bar with the title of the current tab. Folded away, it leaves that tab's icon and the player's two
/// levels.
class ShopTabDashboard : public Component {
public:
    Routine LoadDependency(std::string assetKey);
    /// For every tab that is shown; unfolds the bar.
    void Initialize(ShopTab tab);
    void Clear();

    /// Both do nothing while the bar moves.
    void ShowChooseTabViewer();
    void HideChooseTabViewer();
    bool IsHidden() const { return _isHidden; }

    /// Its place in `ShopTabs`, and among the buttons; -1 for what is no tab.
    static int GetButtonByShopTab(ShopTab tab);
    static void Describe(Fields<ShopTabDashboard>& f);

private:
    void SetIcon(Image& icon, int index, bool isHighlighted) const;
    void ShowButtons();
    void SetActiveButtonAtIndex(int index);
    void SetLevels();
    Sequence Slide(float x, float spacing, float alpha) const;
    void ShowFoldedParts(bool isShown);

    std::vector<Ref<Button>> _buttons;  // as `ShopTabs` lists them; each has an "icon" and a "chosen" look
    Ref<HorizontalGroup> _row;
    Ref<Label> _title;
    Ref<Object> _showTabButtonBack, _showTabButtonVisualRoot;  // of the button that unfolds the bar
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
