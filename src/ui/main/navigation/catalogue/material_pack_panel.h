#pragma once
#include <functional>

#include "content/addressables/addressable_manager.h"
#include "engine/ui/label.h"
#include "monetisation/store/checkout.h"
#include "ui/main/navigation/catalogue/offer_scroll.h"
#include "ui/main/navigation/navigation_panel.h"

class OfferState;
class SaleInformer;

struct MaterialPackItemParams {
    int OfferId = 0;
    Ref<const Atlas> BannerAtlas;
    std::function<void()> Reinitialize;  // called when the offer's time is over
    int What() const { return OfferId; }
};

/// The card that sells a pack of materials.
class MaterialPackItem : public IScrollItem<MaterialPackItemParams> {
public:
    using Params = MaterialPackItemParams;

    void InitialInitialize(const Params& params) override;
    void Initialize() override;
    void CleanUp() override;
    static void Describe(Fields<MaterialPackItem>& f);

private:
    OfferState* Offer() const;
    void InitializeTimer(const OfferState& offer);
    void OnTimeOver();
    void InitializeButtonState();
    void OnPurchase();
    std::vector<RewardFX::Params> Goods() const;

    Ref<Image> _bannerImage, _timerIcon;
    Ref<SaleInformer> _timer;
    Ref<Label> _timerText, _buttonText;
    Ref<Object> _tagNew, _button, _sold;
    Params _params;
    bool _isAnother = false;  // true when the card has got another offer than the one it showed
    Checkout _checkout;
};

class MaterialPackScroll : public OfferScroll<MaterialPackItem, MaterialPackItemParams> {};

/// The catalogue's list of all packs of materials. When the last one has run out, the list closes the whole hub of
/// gifts and offers.
class MaterialPackPanel : public NavigationPanel {
public:
    Sections Section() const override { return Sections::MaterialOffer; }
    Routine LoadDependency() override;
    /// Scrolls the list until a card is in the middle.
    void AutoScroll(int index, float duration);
    static void Describe(Fields<MaterialPackPanel>& f);

protected:
    void InitialInitialize() override;
    void Initialize() override;
    void Reinitialize() override;
    void Refresh() override;
    void CleanUp() override { _baseScroll->CleanUp(); }

private:
    std::vector<MaterialPackItemParams> GetItemsParam();

    Ref<MaterialPackScroll> _baseScroll;
    AssetReference _bannerSpriteAtlasReference;
    Ref<const Atlas> _bannerSpriteAtlas;
};
