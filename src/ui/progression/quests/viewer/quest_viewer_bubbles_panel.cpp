/*
 * Shows the current quests as a column of bubbles and keeps track of the selected one.
 * `QuestViewerBubblesService` orders the quests and makes the rows whenever the list asks for
 * them. A click runs from the bubble to the panel, which tells its subscribers, moves the arrow
 * and marks the quest as viewed. `Refresh` restores the selection without a click if its quest is
 * still there.
 */
#include "ui/progression/quests/viewer/quest_viewer_bubbles_panel.h"

#include <algorithm>

#include "progression/quest_manager.h"
#include "ui/progression/quests/quest_look.h"

// ---- a bubble

void QuestViewerBubble::InitialInitialize(const Params& params) {
    _questId = params.QuestId;
    _icon->SetSprite(params.IconSprite.Get());
    _mainBack->SetActive(params.IsMain);
    _normalBack->SetActive(!params.IsMain);
    _newLabel->SetActive(params.IsLabelNewActive);
    // A bubble that was selected may still have the scale of 1.2 that `Select` gave it.
    _content->SetScale(1);
}

void QuestViewerBubble::OnClick() {
    GetObject().GetAbove<QuestViewerBubblesPanel>()->OnBubbleClick(*this);
    // The label is hidden directly, as the click does not refresh the list.
    _newLabel->SetActive(false);
}

void QuestViewerBubble::Describe(Fields<QuestViewerBubble>& f) {
    using B = QuestViewerBubble;
    f("icon", &B::_icon);
    f("normalBack", &B::_normalBack);
    f("mainBack", &B::_mainBack);
    f("content", &B::_content);
    f("newLabel", &B::_newLabel);
    f.Method("OnClick", &B::OnClick);
}

// ---- what the column shows

QuestViewerBubblesScroll::Rows& QuestViewerBubblesService::GetItemsParam() {
    QuestCollectionService::Quests quests = QuestManager::Collection().GetCurrentQuests();
    std::ranges::stable_sort(quests, {}, CompareQuests);
    // Leaves listed quests in their places until the quest viewer is opened again.
    std::ranges::stable_sort(quests, {}, [this](const QuestStateData* quest) {
        const auto isItsRow = [&](const auto& row) { return row.second.QuestId == quest->QuestId; };
        return std::ranges::find_if(_rows, isItsRow) - _rows.begin();
    });
    // Cleared only now, because the sort above reads the old rows.
    _rows.Clear();
    for (std::size_t i = 0; i < quests.size(); ++i) _rows[int(i)] = GetParamsByQuest(*quests[i]);
    return _rows;
}

int QuestViewerBubblesService::CompareQuests(const QuestStateData* quest) {
    // A sort key, not a comparison: 0 for a new main quest, 1 for a viewed one, 2 and 3 for the
    // same in an additional branch.
    return (quest->Data->IsAdditionalBranch ? 2 : 0) + (QuestManager::IsViewed(quest->QuestId) ? 1 : 0);
}

QuestViewerBubbleParams QuestViewerBubblesService::GetParamsByQuest(const QuestStateData& quest) {
    const MissionStateData* mission = QuestLook::FirstOpenMission(quest);
    return {.IconSprite = mission ? QuestLook::Of(*mission).Icon : nullptr,
            .IsMain = !quest.Data->IsAdditionalBranch,
            .IsLabelNewActive = !QuestManager::IsViewed(quest.QuestId),
            .QuestId = quest.QuestId};
}

// ---- the column

void QuestViewerBubblesPanel::InitialInitialize() {
    _parts.Fill(_scrollBase->ScrollParams, {190, 190});
    _scrollBase->ScrollParams.DataCollectionByType = [this](auto, int) -> auto& {
        return _service.GetItemsParam();
    };
    _scrollBase->InitializeByDefault();
}

void QuestViewerBubblesPanel::Initialize() {
    _arrow->GetObject().SetActive(false);
    _scrollBase->CleanUp();
    _scrollBase->Initialize(QuestViewerBubles::Default, -1, true, true);
}

void QuestViewerBubblesPanel::OpenStartQuest() {
    const std::vector<QuestViewerBubble*> bubbles = _scrollBase->GetItems();
    if (bubbles.empty()) return;
    const auto last = std::ranges::find(bubbles, _selectedQuesId, &QuestViewerBubble::QuestId);
    // Returns to the quest selected last, or takes the first bubble if that quest is no longer
    // listed.
    const std::size_t row = last == bubbles.end() ? 0 : std::size_t(last - bubbles.begin());
    BringIntoView(row, bubbles.size());
    bubbles[row]->OnClick();
    // Ends the animation of the click at once, so the window opens with the arrow in place.
    _arrowSeq.Complete();
}

void QuestViewerBubblesPanel::Refresh() {
    _arrowSeq.Complete();
    _scrollBase->Refresh(QuestViewerBubles::Default);
    const std::vector<QuestViewerBubble*> bubbles = _scrollBase->GetItems();
    const auto selected = std::ranges::find(bubbles, _selectedQuesId, &QuestViewerBubble::QuestId);
    if (selected == bubbles.end()) return OpenStartQuest();
    // The refresh may have reset the bubble's scale, so the selection is applied again. `Select`
    // is used instead of a click, which would raise the action and mark the quest as viewed.
    Select(**selected);
    _arrowSeq.Complete();
}

void QuestViewerBubblesPanel::BringIntoView(std::size_t row, std::size_t count) const {
    ScrollView& column = *_parts.Scroll;
    const float rowHeight = column.Content()->Size().y / float(count);
    // Measured from the top of the column. With ten bubbles in a content height of 1900 and a
    // viewport of 800, row 3 ends at 760 and needs no scrolling, while row 4 ends at 950 and moves
    // the column to 1 - 4/9, about 0.56, where 1 is the top.
    if (rowHeight * float(row + 1) <= column.Viewport().Size().y) return;
    column.SetVerticalPosition(1 - float(row) / float(count - 1));
    column.ValueChanged.Raise(column.NormalizedPosition());  // makes the list show the rows that are in view now
}

void QuestViewerBubblesPanel::OnBubbleClick(QuestViewerBubble& bubble) {
    ClickOnBubbleAction.Raise(bubble.QuestId());
    // Has to come before `SetViewed`, which takes the id that `Select` stores.
    Select(bubble);
    QuestManager::SetViewed(_selectedQuesId);
}

void QuestViewerBubblesPanel::Select(QuestViewerBubble& bubble) {
    constexpr float Duration = 0.2f;
    // Finishes the last move first, so the arrow and the bubbles start from their final places.
    _arrowSeq.Complete();
    // The arrow keeps its place on the screen while its parent changes, so it can slide from the
    // old bubble to height 0 of the new one.
    _arrow->GetObject().SetParent(&bubble.GetObject(), Keep::WorldPlace);
    _arrow->GetObject().SetActive(true);
    _arrow->SetAnchoredPosition({50, _arrow->AnchoredPosition().y});
    _arrowSeq.Append(MoveAnchoredTo(_arrow, OnlyY(0), Duration)).Join(ScaleTo(bubble.Content(), 1.2f, Duration));
    // Skipped when the same bubble is selected again, as it would be scaled to 1 and 1.2 at the
    // same time.
    if (_activeBubble.Get() != &bubble.Content()) _arrowSeq.Join(ScaleTo(_activeBubble, 1, Duration));

    _activeBubble = &bubble.Content();
    _selectedQuesId = bubble.QuestId();
}

void QuestViewerBubblesPanel::Describe(Fields<QuestViewerBubblesPanel>& f) {
    f("parts", &QuestViewerBubblesPanel::_parts);
    f("list", &QuestViewerBubblesPanel::_scrollBase);
    f("arrow", &QuestViewerBubblesPanel::_arrow);
}
