#pragma once
#include "ui/framework/lists/item_pool.h"
#include "ui/offers/popups/pop_up_panel_base.h"
#include "ui/offers/popups/unit_offer_elements.h"

class IncomePanel;
struct CommonGameData;

/// The offer pages V5 to V12. Each sells a building, which is the offer's first reward.
class BuildingOfferPanel : public PopUpPanelBase {
public:
    Routine LoadDependency() override { return LoadInto(_houseBeautyShot, Offer().BsOffer); }
    static void Describe(Fields<BuildingOfferPanel>& f);

protected:
    void Fill() override;
    const CommonGameData& Building() const;

private:
    std::vector<RewardFX::Params> Goods() override;
    void PurchaseComplete() override;
    void ShowBargain();
    int StockVolume() const;

    Ref<UnitStandSetter> _unitBase;
    Ref<Image> _reward, _houseBeautyShot, _carBeautyShot;  // the building, a landscape behind it, and its car
    Ref<IncomePanel> _incomePanel;
    Ref<UnitSaleDescription> _unitSaleDescription;
    Ref<Label> _offerTitle, _homeNameTitle, _description, _discount, _oldPrice, _oldPriceNumText, _stockVolText;
    bool _setsOffset = false;     // the stand moves up to the foot of the building's picture
    bool _fliesToCentre = false;  // the bought building flies there instead of to the stock
};

/// The offer page of a house that pays bucks for some days, which the page explains.
class BookerPopupPanel : public BuildingOfferPanel {
public:
    static void Describe(Fields<BookerPopupPanel>& f);

private:
    void Fill() override;

    Ref<Image> _smallBS, _happy;
    Ref<Label> _labelA, _labelB, _labelC, _labelD, _countBucks, _countHappy;
};

/// The offer page of a workshop, with the workshop's recipes to leaf through.
class ProductionBuildingPopupPanel : public BuildingOfferPanel {
public:
    static void Describe(Fields<ProductionBuildingPopupPanel>& f);

private:
    void Fill() override;

    ItemPool<ProductionPanelCraftInfo> _craftInfo;
    Ref<HorisontalScrollWithDots> _scrollWithDots;
};
