#pragma once
#include "ui/framework/panel_base.h"
#include "ui/progression/quests/cards/quest_item_service.h"
#include "ui/progression/quests/quest_list_parts.h"

enum class QuestViewerTab { Default, ByUpdate };

class QuestViewerScrollItem : public BaseScrollItem<QuestItem, QuestItem::Params, QuestViewerTab> {
public:
    Vec2 StartPosition{0, 0};  // of the list's content, when it opens at one card

protected:
    Vec2 AnchorPosition() const override { return StartPosition; }
};

/// A list of quests' cards. At most one is open, in the middle, with the others dimmed; scrolling away from the open
/// card opens its neighbour.
class QuestViewerPanel : public PanelBase {
public:
    void InitialInitialize() override;
    void Initialize() override;
    void Reinitialize() override;
    void CleanUp() override;
    /// The card of a quest; null when it has none.
    QuestItem* GetCardById(int questId) const { return _scrollItem->GetItem(questId); }
    static void Describe(Fields<QuestViewerPanel>& f);

private:
    void OnCardToggled(QuestItem& card);
    void AdaptContentPosition(QuestItem& card);
    void UpdateBlackout();
    void OnScrollRectValueChanged();
    void OpenParentOf(int questId);

    int IndexOf(const QuestItem& card) const;
    float ContentPositionOf(int index, int height) const;
    /// The height of a card's upper edge, measured from the middle of the view.
    float HeightInView(const QuestItem& card) const;

    QuestListParts _parts;
    Ref<QuestViewerScrollItem> _scrollItem;
    Ref<Label> _questQueueText;

    QuestItemService::Cards _itemDatas;
    Ref<QuestItem> _activeItem;  // the open card, once it has come to its place
    float _activeItemMaximizedLocalPositionY = 0;
    Sequence _sequence;
};
