#pragma once
#include <string>
#include <vector>

#include "monetisation/offers/offer_states.h"
#include "monetisation/store/checkout.h"
#include "ui/framework/elements/text_look.h"

class IncomePanel;

/// Base of the items of an offer for players who have never paid. Each item is bought by itself and then marked as
/// sold; the offer ends with the last one.
class FirstPaymentItemBase : public Component {
public:
    void Initialize(OfferState& offer, std::size_t itemNo);
    void PurchaseButtonAction();
    static void Describe(Fields<FirstPaymentItemBase>& f);

protected:
    virtual void Fill() = 0;
    virtual std::vector<RewardFX::Params> Goods() const = 0;
    const FirstPaymentItemData& Item() const {
        return _offerState->OriginData.FirstPayment.FirstPaymentItem.at(_itemNo);
    }

    Ref<OfferState> _offerState;
    std::size_t _itemNo = 0;
    Ref<Button> _payButton;
    Ref<Image> _soldOut;

private:
    void ShowWhetherSold();

    Ref<Label> _payButtonText;
    Checkout _checkout;
};

/// An item for players who have never paid: bucks together with a building or with up to two materials.
class FirstPaymentItem : public FirstPaymentItemBase {
public:
    void ToggleIncomePanel();
    static void Describe(Fields<FirstPaymentItem>& f);

private:
    /// How the item looks in offers of one `FirstPaymentViewType`, such as the blue ones.
    struct Look {
        std::string Back, SoldOut;  // sprites
        Color Divisor;
        TextLook Text;
        static void Describe(Fields<Look>& f);
    };
    void Fill() override;
    std::vector<RewardFX::Params> Goods() const override;
    void ShowLook(const Look& look);
    void ShowRewards();

    std::vector<Look> _looks;
    Ref<Image> _back, _divisor, _rewardUnit, _rewardBuck, _incomePanelSprite;
    std::vector<Ref<Image>> _rewards;
    std::vector<Ref<Label>> _rewardTexts;
    Ref<Label> _discount, _bucksQnText, _rewardUnitText, _incomePanelTitleText;
    Ref<IncomePanel> _incomePanel;
    int _unitSid = 0;  // 0 for an item without a building
};

/// An item for players who have never paid: a heap of one currency, larger the further right the item stands.
class FoodCoinBucksSubpanel : public FirstPaymentItemBase {
public:
    enum class Currency { Food, Coins, Bucks };
    /// The currency that an item sells, by the first material in the item's list.
    static Currency CurrencyOf(const FirstPaymentItemData& item);
    static void Describe(Fields<FoodCoinBucksSubpanel>& f);

private:
    void Fill() override;
    std::vector<RewardFX::Params> Goods() const override;

    Ref<Image> _iconBig, _iconSmall;
    Ref<Label> _count;
};
