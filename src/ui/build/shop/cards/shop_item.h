#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamedata/units/shop_unit_data_model.h"
#include "shop/shop_tab.h"
#include "ui/build/shop/cards/shop_card.h"
#include "ui/framework/elements/text_look.h"
#include "ui/framework/fields/material_subscription.h"
#include "ui/framework/ornaments/shader_inputs.h"

class DoubleClickEventHandler;

struct ShopItemParams {
    int Sid = 0, Order = 0;
    ShopUnitSection MarketId{};
    ShopViewType ViewType{};
    std::string CurrentInstanceState;  // "1/8"
    std::string Preview, Title;
    std::string Contents;  // what is in a pack, which has no information panel
    int PassingCost = 0;   // bucks that lift the lock
    std::string LockDescriptionText;
    std::string UnusableKey;  // of the text that tells why those that the player has are of no use yet
    bool LockOnlyRequiresHappiness = false;
    ScriptableIntInt ActualCost;
    std::vector<ScriptableIntInt> FurtherCost;  // materials that the item costs besides `ActualCost`
    bool IsLocked = false, IsQuestTarget = false, IsAbandoned = false, IsInstanceReachedLimit = false;
    bool IsNeedAdmin = false;                  // true in the developers' tab
    bool IsVisibilityInteraction = false;      // true unless a tutorial keeps the player from buying the item
    bool IsTutorialTweenAnimatedLoop = false;  // true while a tutorial points at the item

    std::function<ShopItemParams(ShopItemParams)> UnlockButtonAction;
    std::function<void()> BuyButtonAction;
    std::function<void(RectTransform& card)> ShowMoreInfoPanelAction;
    std::function<void()> HideMoreInfoPanelAction;
    /// Answers whether the player has enough bucks to lift the lock, or to buy the item; opens the bank when not.
    std::function<bool()> BuyUnlockDoubleClickCheckAvailability, DollarsDoubleClickCheckAvailability;

    int What() const { return Sid; }
};

/// The card of one thing that the shop sells ("parts/shop/item"): its picture, and its price or why it has none yet.
class ShopItem : public ShopCard<ShopItemParams> {
public:
    using Params = ShopItemParams;
    struct Style {
        ShopViewType ViewType{};
        std::string Back;
        TextLook Title;
        Color InstancesCountColor;
        static void Describe(Fields<Style>& f);
    };

    void Initialize() override;
    void SetActive(bool value) override;
    void PlayAccentAnimation(float delay) override;

    int Sid() const { return _data.Sid; }
    /// True when a card with the `other` params would look the same.
    bool Shows(const Params& other) const;
    /// The card's price button, the green or the yellow one, whether it is shown or not.
    RectTransform& PriceButton() const { return *_buttonActive; }
    /// Ends the price button's movement, and then runs the callback.
    void ResetShopButtonSequenceState(std::function<void()> callback);

    /// Called at each tap on the price. The tap counts only if the player has enough bucks.
    void BuyUnlockButtonCheckAvailability();
    /// Called by the tap that confirms the price: buys the item, or lifts its lock.
    void BuyButtonAction();
    void ShowMoreInfo() { _data.ShowMoreInfoPanelAction(*Get<RectTransform>()); }
    void HideMoreInfo() { _data.HideMoreInfoPanelAction(); }
    /// Leads the player to the decorations, which make a city happier.
    void HelpButtonAction();
    /// Leads the player to the building of this kind that they have already, on the map or in the stock.
    void FindButtonAction();

    static void Describe(Fields<ShopItem>& f);

protected:
    void OnEnable() override;

private:
    void ApplyStyle();
    void ShowPicture();
    void ShowLocks();
    void ShowPrice();
    void ShowAmounts();
    bool IsForSale() const { return !_data.IsInstanceReachedLimit && !_data.IsLocked; }
    void SetUnlockState(const Params& params);

    Ref<Image> _picture, _back, _glow, _countBack;
    Ref<Label> _title, _contents, _countText, _lockText, _completeText;
    Ref<Object> _lock, _instancesLock, _completeTick, _lockDescription, _ribbon, _isAbandoned, _questMark, _helpButton;
    Ref<RectTransform> _yellowButton, _greenButton, _buttonActive;
    Ref<DoubleClickEventHandler> _doubleClick;
    std::vector<Style> _styles;
    MaterialSubscription _subscription;
    OwnMaterial _glowMaterial;
    bool _isNeedShowNew = false;
};

class ShopItemScrollItem : public BaseScrollItem<ShopItem, ShopItem::Params, ShopTab> {};
