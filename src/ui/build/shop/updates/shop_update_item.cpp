/*
 * Fills an update's card and the panel that tells more about it. The card gives its foot a
 * callback that fetches fresh data and fills the whole card again, so the card can follow a
 * download to its end. The panel fades in its shade and grows each time it is filled.
 */
#include "ui/build/shop/updates/shop_update_item.h"

void ShopUpdateItem::Describe(Fields<ShopUpdateItem>& f) {
    f("title", &ShopUpdateItem::_title);
    f("description", &ShopUpdateItem::_description);
    f("recommendation", &ShopUpdateItem::_recommendation);
    f("splashScreen", &ShopUpdateItem::_splashScreenElement);
    f("bottom", &ShopUpdateItem::_bottomElement);
}

void ShopUpdateItem::Initialize() {
    _title->SetText(_data.TitleText);
    _description->SetText(_data.DescriptionText);
    _recommendation->SetText(_data.RecomandationText);
    _splashScreenElement->Initialize(_data.SplashScreenData);
    // Set on each fill, since fresh data comes without it, and before the foot receives the data
    // below.
    _data.BottomElementData.ReinitializeUpdateItem = [this] {
        _data = _data.GetUpdateItemData();
        Initialize();
    };
    _bottomElement->Initialize(_data.BottomElementData);
}

void ShopUpdateMoreInfoPanel::Describe(Fields<ShopUpdateMoreInfoPanel>& f) {
    using P = ShopUpdateMoreInfoPanel;
    f("reward", &P::_reward);
    f("description", &P::_description);
    f("size", &P::_size);
    f("preview", &P::_preview);
    f("root", &P::_root);
    // `Clear` is registered under another name, so a search for "CrossButtonAction" leads here.
    f.Method("CrossButtonAction", &P::Clear);
}

void ShopUpdateMoreInfoPanel::Initialize(const UpdateMoreInfoPanelData& data) {
    GetObject().SetActive(true);
    _reward->SetText(data.RewardText);
    _description->SetText(data.DescriptionText);
    _size->SetText(data.UpdateSizeText);
    _preview->SetSprite(data.Preview.Get());

    Image* shade = Get<Image>();
    shade->SetColor({0, 0, 0, 0});
    _root->SetScale(0.7f);
    // Stops an opening still in progress, which would otherwise compete for the same color and
    // scale.
    _sequence.Kill();
    _sequence = Sequence().Append(FadeTo(shade, 0.6f, 0.3f)).Join(ScaleTo(_root, 1.0f, 0.3f));
}
