#pragma once
#include "content/addressables/addressable_manager.h"
#include "engine/ui/controls/scroll_view.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/main/navigation/catalogue/banner_items.h"
#include "ui/main/navigation/navigation_panel.h"

class MaterialPackPanel;
class ThemedMaterialPanel;
class UnitOfferPanel;

/// The catalogue in the hub of gifts and offers. Its front page shows the banners and the packs of materials; each
/// leads to one of three sub-panels, which takes the page's place. An only choice opens its sub-panel at once.
class BannerPanel : public NavigationPanel {
public:
    Sections Section() const override { return Sections::BannerPanel; }
    Routine LoadDependency() override;
    void BackAction() override;
    /// Goes to the sub-panel that sells this offer. An id that none sells changes nothing.
    void OpenOfferPanelById(int offerId);
    static void Describe(Fields<BannerPanel>& f);

protected:
    void Initialize() override;
    void Reinitialize() override;
    void Refresh() override;
    void CleanUp() override;

private:
    static bool HasChoice();
    void ShowFrontPage();
    void ShowBanners();
    void ShowPacks();
    void OpenOnlyChoice();
    void OpenPanelByBigBanner(int bigBannerId, int offerId);
    void OpenMaterialPackPanel();
    void OpenSubPanel(NavigationPanel& panel);
    void CloseSubPanel();
    void ShowBackButton();

    Ref<ScrollView> _scrollRect, _smallBannerScrollRect;
    ItemPool<BigBannerItem> _items;
    ItemPool<SmallBannerItem> _smallBannerItems;
    Ref<Object> _packsRow, _backButton;
    Ref<BannersTimer> _bannerTimer;
    Ref<UnitOfferPanel> _unitOfferPanel;
    Ref<MaterialPackPanel> _materialPackPanel;
    Ref<ThemedMaterialPanel> _themedMaterialPanel;
    AssetReference _bigBannerAtlasReference;
    Ref<const Atlas> _bigBannerAtlas;

    Ref<NavigationPanel> _subPanel;  // the open sub-panel, if any
    bool _isOpeningSubPanel = false;
};
