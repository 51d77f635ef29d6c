#pragma once
#include <functional>

#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "monetisation/store/checkout.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/main/navigation/navigation_panel.h"

class IncomePanel;
struct OfferUnitData;
struct OffersDataItem;

/// The card that sells a building. One of its two templates has a place for the car that comes with a house.
class UnitOfferItem : public Component {
public:
    void Initialize(const OffersDataItem& offer, std::function<void()> onPurchased);
    void CleanUp() { _checkout.Forget(); }
    static void Describe(Fields<UnitOfferItem>& f);

protected:
    void OnCreate() override;

private:
    void ShowIncome(const OfferUnitData& unit);
    void OnPurchase() { _checkout.Buy(_order); }

    Ref<Label> _title, _textButton;
    Ref<Image> _beautyShotImage, _beautyShotCarImage;
    Ref<Object> _namePlate, _sale, _maxLevel, _titlePanel;
    Ref<ScrollView> _scrollRect;
    Ref<IncomePanel> _incomePanel;
    Checkout::Order _order;
    Checkout _checkout;
};

/// The catalogue's row of the buildings that one banner offers.
class UnitOfferPanel : public NavigationPanel {
public:
    int BannerId = 0;
    int SelectedOfferId = 0;  // the offer that glides to the middle; 0 for none
    /// Called when all buildings of the banner are sold or no longer on offer.
    std::function<void()> OnSoldOut;

    Sections Section() const override { return Sections::UnitOffer; }
    static void Describe(Fields<UnitOfferPanel>& f);

protected:
    void Initialize() override;
    void Refresh() override;
    void CleanUp() override;

private:
    ItemPool<UnitOfferItem> _itemsWithCar, _itemsWithoutCar;
    std::vector<int> _shown;  // ids of the offers in the row
    Ref<ScrollView> _scrollRect;
};
