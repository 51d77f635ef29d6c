/*
 * Fills an update's card by handing each part its share of `_itemData`, which must be set
 * beforehand. The bottom element gets a callback that fetches new data and runs `Initialize`
 * again, so every step has to work on a card that is already filled.
 */
#include "ui/progression/quests/updates/quest_update_item.h"

void QuestUpdateItem::Initialize() {
    ColorCorrectionInitialize();
    _titleText->SetText(_itemData.TitleText);
    _descriptionText->SetText(_itemData.DescriptionText);
    _infoElement->Initialize(_itemData.UpdateInfoElementData);
    _splashScreenElement->Initialize(_itemData.SplashScreenData);
    // Set on each run, because a refresh replaces `_itemData` and this callback with it.
    _itemData.BottomElementData.ReinitializeUpdateItem = [this] {
        _itemData = _itemData.GetUpdateItemData();
        Initialize();
    };
    _bottomElement->Initialize(_itemData.BottomElementData);
}

void QuestUpdateItem::ColorCorrectionInitialize() {
    // The type is the index, so `_looks` must follow the enum's order; `at` throws if an entry is
    // missing.
    const Look& look = _looks.at(std::size_t(_itemData.BackdropType));
    _backdrop->SetColor(look.Backdrop);
    _splashScreenElement->SetColorCorrection(look.Border);
    _infoElement->SetColorCorrection(look.Info, look.Text);
    look.Text.ApplyTo(*_titleText);
}

void QuestUpdateItem::CleanUp() {
    _bottomElement->CleanUp();
    _infoElement->CleanUp();
}

void QuestUpdateItem::Look::Describe(Fields<Look>& f) {
    f("backdrop", &Look::Backdrop);
    f("border", &Look::Border);
    f("info", &Look::Info);
    f("text", &Look::Text);
}

void QuestUpdateItem::Describe(Fields<QuestUpdateItem>& f) {
    using I = QuestUpdateItem;
    f("backdrop", &I::_backdrop);
    f("title", &I::_titleText);
    f("description", &I::_descriptionText);
    f("splashScreen", &I::_splashScreenElement);
    f("bottom", &I::_bottomElement);
    f("info", &I::_infoElement);
    f("looks", &I::_looks);
}
