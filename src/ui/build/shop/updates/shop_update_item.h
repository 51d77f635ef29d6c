#pragma once
#include <functional>
#include <string>

#include "ui/build/shop/cards/shop_card.h"
#include "ui/build/shop/updates/update_card_elements.h"

struct ShopUpdateItemData {
    std::string TitleText, DescriptionText, RecomandationText;
    UpdateBottomElementData BottomElementData;
    UpdateSplashScreenData SplashScreenData;
    std::function<ShopUpdateItemData()> GetUpdateItemData;  // makes the same card anew, as the update is by then
    const std::string& What() const { return TitleText; }
};

/// The card of one content update in the shop ("parts/shop/update").
class ShopUpdateItem : public ShopCard<ShopUpdateItemData> {
public:
    void Initialize() override;
    void CleanUp() override { _bottomElement->CleanUp(); }
    void PlayAccentAnimation(float delay) override { _motion.Accent(*this, delay, 0.4f); }
    static void Describe(Fields<ShopUpdateItem>& f);

private:
    Ref<Label> _title, _description, _recommendation;
    Ref<SplashScreenElement> _splashScreenElement;
    Ref<BottomElement> _bottomElement;
};

enum class UpdateScrollTab { Default };
class ShopUpdateItemScrollItem : public BaseScrollItem<ShopUpdateItem, ShopUpdateItemData, UpdateScrollTab> {};

struct UpdateMoreInfoPanelData {
    std::string RewardText, DescriptionText, UpdateSizeText;
    Ref<const Sprite> Preview;
};

/// The panel that tells more about a content update, over the dimmed shop. The image on the panel's own object is the
/// shade.
class ShopUpdateMoreInfoPanel : public Component {
public:
    void Initialize(const UpdateMoreInfoPanelData& data);
    void Clear() { GetObject().SetActive(false); }
    static void Describe(Fields<ShopUpdateMoreInfoPanel>& f);

private:
    Ref<Label> _reward, _description, _size;
    Ref<Image> _preview;
    Ref<Object> _root;
    Sequence _sequence;
};
