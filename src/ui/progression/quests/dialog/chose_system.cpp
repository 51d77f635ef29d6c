/*
 * Shows a list of answers and folds it round the one that is tapped. Initialize fills pooled
 * items; a tap reaches the panel through the item's OnSelected, and OnItemSelect runs the first
 * callback at once and the second when the folding sequence completes. A flag lets one tap through
 * and then stays down until CleanUp, which Initialize also calls, raises it again.
 */
#include "ui/progression/quests/dialog/chose_system.h"

#include <utility>

#include "foundation/lookups/texts.h"

// ---- one answer

void ChosenItem::Initialize(const std::string& text) {
    _text->SetText(text);
    // An item that was folded by CollapseItem has zero alpha and zero height, so both are restored
    // before it is shown again.
    Get<CanvasGroup>()->SetAlpha(1);
    Get<LayoutElement>()->SetPreferred({-1, _height});
}

void ChosenItem::SetSelectedView(bool isSelected) {
    _miniArrow->SetActive(!isSelected);
    _bigArrow->SetActive(isSelected);
    _look.Kill();
    _look.Append(FadeTo(_text, isSelected ? 1 : 0.7f, 0.1f));
    // The highlight appears at once but fades out over 0.1, together with the text's change of
    // alpha.
    if (isSelected)
        _gradient->SetAlpha(1);
    else
        _look.Join(FadeTo(_gradient, 0, 0.1f));
}

Tween ChosenItem::FadeGradient() {
    return FadeTo(_gradient, 0, 0.3f);
}

Sequence ChosenItem::CollapseItem() {
    return Sequence()
        .Append(FadeTo(Get<CanvasGroup>(), 0, 0.4f).Ease(Ease::OutQuart))
        .Join(Change<&LayoutElement::Preferred, &LayoutElement::SetPreferred>(Get<LayoutElement>(), {-1, 0}, 0.4f));
}

void ChosenItem::OnSelected() {
    GetObject().GetAbove<ChoseSystem>()->OnItemSelect(*this);
}

void ChosenItem::Describe(Fields<ChosenItem>& f) {
    f("text", &ChosenItem::_text);
    f("miniArrow", &ChosenItem::_miniArrow);
    f("bigArrow", &ChosenItem::_bigArrow);
    f("gradient", &ChosenItem::_gradient);
    f("height", &ChosenItem::_height);
    f.Method("OnSelected", &ChosenItem::OnSelected);
}

// ---- the panel

void ChoseSystem::Initialize(const std::vector<std::string>& choices, std::function<void()> onChosen,
                             std::function<void()> onFolded) {
    CleanUp();
    GetObject().SetActive(true);
    _onChosen = std::move(onChosen);
    _onFolded = std::move(onFolded);
    _titleText->SetText(PointerHelper::LoadLocale("flash:1576511040"));
    _headCanvasGroup->SetAlpha(1);
    _layoutGroup->SetPadding(_normalPadding);
    _layoutGroup->SetSpacing(_normalLayoutSpacing);
    for (const std::string& text : choices) {
        ChosenItem& item = _items.Take(text);
        item.Initialize(text);
        item.SetSelectedView(_items.InUse().size() == 1);
    }
}

void ChoseSystem::OnItemSelect(ChosenItem& chosen) {
    constexpr float FoldTime = 0.6f;
    // The exchange reads and clears the flag in one step, so a second tap during the fold neither
    // runs _onChosen again nor adds more tweens.
    if (!std::exchange(_canChoose, false)) return;
    _onChosen();
    for (const Ref<ChosenItem>& item : _items.InUse()) {
        item->SetSelectedView(item.Get() == &chosen);
        // Each part is inserted at time 0 and so runs side by side: with three answers, two
        // collapse while the tapped one stays.
        if (item.Get() != &chosen) _folding.Insert(0, item->CollapseItem());
    }
    using Group = VerticalGroup;
    // The longest parts last 0.6, against 0.4 for the collapsing items and 0.3 for the fades, so
    // _onFolded runs after 0.6.
    _folding.Insert(0, chosen.FadeGradient())
        .Insert(0, FadeTo(_headCanvasGroup, 0, 0.3f))
        .Insert(
            0,
            Change<&Group::Padding, &Group::SetPadding>(_layoutGroup, _messagePadding, FoldTime).Ease(Ease::OutQuart))
        .Insert(0, Change<&Group::Spacing, &Group::SetSpacing>(_layoutGroup, 0, FoldTime).Ease(Ease::OutQuart))
        .OnComplete(_onFolded)
        .EndWith(*this);
}

void ChoseSystem::CleanUp() {
    // The fold is stopped before the items go back, or its tweens could still shrink items that
    // the pool hands out again.
    _folding.Kill();
    _items.ReturnAll();
    _canChoose = true;
    GetObject().SetActive(false);
}

void ChoseSystem::Describe(Fields<ChoseSystem>& f) {
    f("items", &ChoseSystem::_items);
    f("head", &ChoseSystem::_headCanvasGroup);
    f("title", &ChoseSystem::_titleText);
    f("layout", &ChoseSystem::_layoutGroup);
    f("padding", &ChoseSystem::_normalPadding);
    f("foldedPadding", &ChoseSystem::_messagePadding);
    f("spacing", &ChoseSystem::_normalLayoutSpacing);
}
