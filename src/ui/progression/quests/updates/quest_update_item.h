/*
 * Describes one card in the list of content updates, as a plain data record and the element that
 * shows it. `InitialInitialize` only stores a copy of the record, so it has to come before
 * anything that reads `_itemData`. The record also carries a function that builds a new record,
 * which lets a card get current data without knowing who made it.
 */
#pragma once
#include "ui/build/shop/updates/shop_update_item.h"
#include "ui/progression/quests/updates/info_element.h"

// `_looks` keeps its entries in this order, so a value added, removed or moved here needs the same
// change there.
enum class BackdropType { Announcement, Completed, Default, Event, Daily };

struct QuestUpdateItemData {
    std::string TitleText, DescriptionText;
    ::BackdropType BackdropType = ::BackdropType::Default;
    UpdateBottomElementData BottomElementData;
    UpdateSplashScreenData SplashScreenData;
    ::UpdateInfoElementData UpdateInfoElementData;
    std::function<QuestUpdateItemData()> GetUpdateItemData;  // gives the update as it is at the call
    const std::string& What() const { return TitleText; }
};

/// The card of one content update in `QuestUpdateWindow`.
class QuestUpdateItem : public IScrollItem<QuestUpdateItemData> {
public:
    void InitialInitialize(const QuestUpdateItemData& data) override { _itemData = data; }
    void Initialize() override;
    void CleanUp() override;
    static void Describe(Fields<QuestUpdateItem>& f);

private:
    struct Look {
        Color Backdrop, Border, Info;
        TextLook Text;
        static void Describe(Fields<Look>& f);
    };
    void ColorCorrectionInitialize();

    Ref<Image> _backdrop;
    Ref<Label> _titleText, _descriptionText;
    Ref<SplashScreenElement> _splashScreenElement;
    Ref<BottomElement> _bottomElement;
    Ref<InfoElement> _infoElement;
    std::vector<Look> _looks;  // in the order of `BackdropType`
    QuestUpdateItemData _itemData;
};

class QuestUpdateItemScrollItem : public BaseScrollItem<QuestUpdateItem, QuestUpdateItemData, UpdateScrollTab> {};
