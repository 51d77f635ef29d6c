#pragma once
#include "ui/framework/lists/item_pool.h"
#include "ui/offers/popups/pop_up_panel_base.h"
#include "ui/offers/popups/unit_offer_elements.h"

class IncomePanel;
struct CommonGameData;

/// The pages V5 to V12, which sell the building that is their offer's first reward.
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
    bool _setsOffset = false;     // of the stand
    bool _fliesToCentre = false;  // instead of to the stock
};

/// Sells a house that pays bucks for some days, and explains that.
class BookerPopupPanel : public BuildingOfferPanel {
public:
    static void Describe(Fields<BookerPopupPanel>& f);

private:
    void Fill() override;

    Ref<Image> _smallBS, _happy;
    Ref<Label> _labelA, _labelB, _labelC, _labelD, _countBucks, _countHappy;
};

/// Sells a workshop, whose recipes the player leafs through.
class ProductionBuildingPopupPanel : public BuildingOfferPanel {
public:
    static void Describe(Fields<ProductionBuildingPopupPanel>& f);

private:
    void Fill() override;

    ItemPool<ProductionPanelCraftInfo> _craftInfo;
    Ref<HorisontalScrollWithDots> _scrollWithDots;
};
