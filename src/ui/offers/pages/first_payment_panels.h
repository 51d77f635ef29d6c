#pragma once
#include "ui/offers/popups/pop_up_panel_base.h"

class FirstPaymentItemBase;

/// Base of the two offer pages for players who have never paid, on which each item has a button of its own.
class FirstPaymentPanelBase : public PopUpPanelBase {
public:
    static void Describe(Fields<FirstPaymentPanelBase>& f);

protected:
    /// Shows as many item cards as the offer has items.
    void Fill() override;
    const FirstPayment& Payment() const { return OfferState->OriginData.FirstPayment; }

    Ref<Image> _back;

private:
    std::vector<Ref<FirstPaymentItemBase>> _items;
};

/// An offer page for players who have never paid: somebody from the town presents one or two items, on blue or on gold.
class PopUpOfferFirstPayment : public FirstPaymentPanelBase {
public:
    Routine LoadDependency() override;
    static void Describe(Fields<PopUpOfferFirstPayment>& f);

private:
    std::vector<Color> _colors;  // by `FirstPaymentViewType`
    Ref<Image> _personage;
};

/// An offer page for players who have never paid: three heaps of one currency, in that currency's colour.
class FoodCoinBucksPopupPanel : public FirstPaymentPanelBase {
public:
    static void Describe(Fields<FoodCoinBucksPopupPanel>& f);

private:
    struct HeaderSheet {
        std::string Head;  // sprite
        ::Color Color;
        static void Describe(Fields<HeaderSheet>& f);
    };
    void Fill() override;
    bool NeedDashboardTimer() const override { return false; }

    std::vector<HeaderSheet> _headerSheet;  // by `FoodCoinBucksSubpanel::Currency`
    Ref<Image> _headImage;
};
