/*
 * Runs the list of quest cards and keeps at most one of them open. Initialize fetches the cards'
 * data and hooks in callbacks, through which each card reports its toggling to OnCardToggled. That
 * closes the others, moves the content to the open card and, once everything has settled,
 * remembers the card as _activeItem with its height in the view. Scrolling is measured against
 * that height; moving far enough closes the card and opens its neighbour. While _activeItem is
 * null, scrolling has no such effect.
 */
#include "ui/progression/quests/cards/quest_viewer_panel.h"

#include <algorithm>
#include <cmath>

#include "progression/quest_manager.h"
#include "tutorial/tutorial_manager.h"

void QuestViewerPanel::InitialInitialize() {
    _parts.Fill(_scrollItem->ScrollParams, {1130, 220});
    // Returns a reference, so the list sees the new cards whenever Initialize refills _itemDatas.
    _scrollItem->ScrollParams.DataCollectionByType = [this](auto, int) -> auto& {
        return _itemDatas;
    };
    _scrollItem->ScrollParams.OnScrollValueChanged = [this](Vec2) { OnScrollRectValueChanged(); };
    _scrollItem->InitializeByDefault();
}

void QuestViewerPanel::Initialize() {
    _scrollItem->CleanUp();
    QuestItemService::QuestCardServiceData data = QuestItemService::GetParams();
    _itemDatas = std::move(data.ItemDatas);
    // The callbacks must be in place before the list is initialized, since each card copies its
    // parameters.
    for (auto& card : _itemDatas) {
        card.second.OnToggled = [this](QuestItem& toggled) { OnCardToggled(toggled); };
        card.second.FindParentAction = [this, id = card.first] { OpenParentOf(id); };
    }
    // Set before the list's Initialize so that AnchorPosition can return it. An index of -1 gives
    // -340 + 185, below zero, and so the start of the list.
    _scrollItem->StartPosition = {0, ContentPositionOf(data.ActiveQuestItemIndex, 0)};
    _scrollItem->Initialize(QuestViewerTab::Default, data.ActiveQuestItemIndex, true, data.IsZeroAnchored);
    UpdateBlackout();
    _parts.Scroll->IsVertical = !TutorialManager::IsTutorialActive();
    _questQueueText->SetText(data.QuestsQueueText);
}

void QuestViewerPanel::Reinitialize() {
    if (_activeItem) _activeItem->Reinitialize(QuestItemService::GetReinitializedParams(_activeItem->Id()));
}

void QuestViewerPanel::CleanUp() {
    // Closing an open card comes back through OnCardToggled, which also clears _activeItem and
    // unfreezes the scroll.
    for (QuestItem* card : _scrollItem->GetItems()) card->PlayCloseAnimation();
    _parts.Scroll->IsVertical = true;
}

// ---- the open card

void QuestViewerPanel::OpenParentOf(int questId) {
    const QuestStateData* quest = QuestManager::Collection().GetById(questId);
    if (QuestItem* parent = quest ? GetCardById(quest->Data->ParentId) : nullptr) parent->PlayAccentAnimation(0);
}

void QuestViewerPanel::OnCardToggled(QuestItem& card) {
    if (card.IsOn())
        for (QuestItem* other : _scrollItem->GetItems())
            if (other != &card) other->PlayCloseAnimation();
    // Has to follow the loop: each card closed there has already run this function for itself, and
    // the opened card's settings must be the last to apply.
    AdaptContentPosition(card);
    UpdateBlackout();
}

void QuestViewerPanel::AdaptContentPosition(QuestItem& card) {
    using Group = VerticalGroup;
    ScrollView& scroll = *_parts.Scroll;
    Group* layout = scroll.Content()->Get<Group>();
    glm::vec4 padding = layout->Padding();
    padding[3] = card.IsOn() ? 800 : 80;

    // Cleared before the content moves, or that movement would be taken for the player's scrolling
    // and close a card.
    _activeItem = nullptr;
    scroll.Stop();
    scroll.IsFrozen = card.IsOn();
    // Also drops the completion step of an earlier opening, so a card that has since closed can't
    // become _activeItem.
    _sequence.Kill();
    _sequence.Append(Change<&Group::Padding, &Group::SetPadding>(layout, padding, 0.1f))
        .Join(Change<&Group::Spacing, &Group::SetSpacing>(layout, card.IsOn() ? 80 : 5, 0.2f))
        .EndWith(*this);
    if (!card.IsOn()) return;

    // Waits until the cards beside the open one have folded: only then can the open card's place be measured.
    constexpr float Settling = 0.2f;
    const float place = ContentPositionOf(IndexOf(card), card.GetMaximizedItemHeight());
    _sequence.Join(MoveAnchoredTo(scroll.Content(), OnlyY(place), 0.2f)).Wait(Settling).OnComplete([this, &card] {
        _parts.Scroll->Stop();
        _parts.Scroll->IsFrozen = false;
        _activeItem = &card;
        _activeItemMaximizedLocalPositionY = HeightInView(card);
    });
}

void QuestViewerPanel::UpdateBlackout() {
    const std::vector<QuestItem*> cards = _scrollItem->GetItems();
    const bool isOneOpen = std::ranges::any_of(cards, &QuestItem::IsOn);
    for (QuestItem* card : cards) card->SetBlackout(isOneOpen && !card->IsOn());
}

void QuestViewerPanel::OnScrollRectValueChanged() {
    if (!_activeItem) return;
    const float way = HeightInView(*_activeItem) - _activeItemMaximizedLocalPositionY;
    // The card must travel its resting height plus 5: from 400 above the middle, it takes 405
    // either way.
    if (std::abs(way) < std::abs(_activeItemMaximizedLocalPositionY) + 5) return;
    const std::vector<QuestItem*> cards = _scrollItem->GetItems();
    // Worked out before closing, which resets _activeItem. A card that moved down gives way to the
    // previous one, one that moved up to the next. The index comes from _itemDatas but is used on
    // GetItems, so both must have the same order.
    const int neighbour = IndexOf(*_activeItem) + (way < 0 ? -1 : 1);
    _activeItem->PlayCloseAnimation();
    if (neighbour >= 0 && neighbour < int(cards.size())) cards[std::size_t(neighbour)]->PlayOpenAnimation();
}

int QuestViewerPanel::IndexOf(const QuestItem& card) const {
    const auto isIt = [&](const auto& row) { return row.first == card.Id(); };
    return int(std::find_if(_itemDatas.begin(), _itemDatas.end(), isIt) - _itemDatas.begin());
}

float QuestViewerPanel::ContentPositionOf(int index, int height) const {
    // Centres a card of the given height, where 340 equals a folded card's 240, the gap of 20 and
    // the open list's spacing of 80. For index 2, height 805 and a view of 1000 this is 865 - 97.5
    // = 767.5.
    return std::max(0.0f, float(340 * index + 185) - (_parts.Scroll->Viewport().Size().y - float(height)) / 2);
}

float QuestViewerPanel::HeightInView(const QuestItem& card) const {
    return _parts.Scroll->GetObject().World().Inverse(card.GetObject().WorldPosition()).y;
}

void QuestViewerPanel::Describe(Fields<QuestViewerPanel>& f) {
    f("parts", &QuestViewerPanel::_parts);
    f("list", &QuestViewerPanel::_scrollItem);
    f("title", &QuestViewerPanel::_questQueueText);
}
