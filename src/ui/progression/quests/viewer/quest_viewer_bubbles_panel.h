#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "ui/framework/lists/base_scroll_item.h"
#include "ui/progression/quests/quest_list_parts.h"

class QuestStateData;

struct QuestViewerBubbleParams {
    Ref<const Sprite> IconSprite;
    bool IsMain = false, IsLabelNewActive = false;
    int QuestId = 0;
    int What() const { return QuestId; }
};

/// One quest in the column of the quest viewer.
class QuestViewerBubble : public IScrollItem<QuestViewerBubbleParams> {
public:
    using Params = QuestViewerBubbleParams;
    void InitialInitialize(const Params& params) override;
    void OnClick();
    int QuestId() const { return _questId; }
    Object& Content() const { return *_content; }
    static void Describe(Fields<QuestViewerBubble>& f);

private:
    Ref<Image> _icon;
    Ref<Object> _normalBack, _mainBack, _content, _newLabel;
    int _questId = 0;
};

enum class QuestViewerBubles { Default };
class QuestViewerBubblesScroll : public BaseScrollItem<QuestViewerBubble, QuestViewerBubbleParams, QuestViewerBubles> {
};

/// Lists the current quests: the main line before the side quests, and in each the new ones first.
class QuestViewerBubblesService {
public:
    QuestViewerBubblesScroll::Rows& GetItemsParam();

private:
    static QuestViewerBubbleParams GetParamsByQuest(const QuestStateData& quest);
    static int CompareQuests(const QuestStateData* quest);

    QuestViewerBubblesScroll::Rows _rows;
};

/// The quest viewer's column of bubbles, with a marker beside the chosen one.
class QuestViewerBubblesPanel : public Component {
public:
    /// Raised when a quest has been chosen, by the player or at the opening.
    Event<int> ClickOnBubbleAction;

    void InitialInitialize();
    void Initialize();
    /// Chooses the quest that was chosen last, or else the first.
    void OpenStartQuest();
    /// Shows the quests as they are now, and chooses the first if the chosen one is over.
    void Refresh();
    int SelectedQuestId() const { return _selectedQuesId; }
    void OnBubbleClick(QuestViewerBubble& bubble);
    static void Describe(Fields<QuestViewerBubblesPanel>& f);

private:
    void Select(QuestViewerBubble& bubble);
    void BringIntoView(std::size_t row, std::size_t count) const;

    QuestListParts _parts;
    Ref<QuestViewerBubblesScroll> _scrollBase;
    Ref<RectTransform> _arrow;

    QuestViewerBubblesService _service;
    Sequence _arrowSeq;
    Ref<Object> _activeBubble;
    int _selectedQuesId = 0;
};
