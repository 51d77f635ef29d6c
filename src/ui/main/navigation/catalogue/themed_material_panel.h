#pragma once
#include <functional>

#include "engine/ui/label.h"
#include "gamedata/offers/offers_data_model.h"
#include "ui/main/navigation/catalogue/offer_scroll.h"
#include "ui/main/navigation/navigation_panel.h"

class SaleInformer;

struct ThemedMaterialItemParams {
    int Id = 0;  // the offer's id
    int MaterialSid = 0;
    ThemedMaterialItemData Pack;
    int What() const { return Pack.Amount; }
};

/// The card that sells an amount of a currency, at a new price beside the old one.
class ThemedMaterialItem : public IScrollItem<ThemedMaterialItemParams> {
public:
    using Params = ThemedMaterialItemParams;

    void InitialInitialize(const Params& params) override { _params = params; }
    void Initialize() override;
    static void Describe(Fields<ThemedMaterialItem>& f);

private:
    void OnPurchase();

    Ref<Image> _bannerImage, _icon;
    Ref<Label> _oldPrice, _newPrice, _count;
    Params _params;
};

class ThemedMaterialScroll : public OfferScroll<ThemedMaterialItem, ThemedMaterialItemParams> {};

/// The catalogue's list of all offers of currencies, under the countdown of the banner that has opened it. That
/// banner's offers come first.
class ThemedMaterialPanel : public NavigationPanel {
public:
    int BannerId = 0;
    /// Called when the banner that has opened this list is over, even if it is over already at the opening.
    std::function<void()> OnFinishTimer;

    Sections Section() const override { return Sections::MaterialTheme; }
    static void Describe(Fields<ThemedMaterialPanel>& f);

protected:
    void InitialInitialize() override;
    void Initialize() override;
    void Refresh() override;
    void CleanUp() override;

private:
    std::vector<ThemedMaterialItemParams> GetItemsParam() const;

    Ref<ThemedMaterialScroll> _baseScroll;
    Ref<SaleInformer> _timer;
};
