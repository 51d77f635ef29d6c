/*
 * Keeps one row for each element of the shown composition and for each animation waiting to join
 * it. A ticked animation arrives through ChangeAnimationState as a new row, whose click unticks
 * it. OnButtonDown turns new rows into ordinary ones and hands them to the assembly section, which
 * fills in their ElementData. Clicks on ordinary rows go to the section too, and it calls back
 * here to mark or hide the row. Rows are hidden, not destroyed, so only active ones count as
 * listed.
 */
#include "tools/units_constructor/assembly/animation_group.h"

#include <algorithm>

#include "engine/scene/template.h"
#include "tools/units_constructor/assembly/i_assembly.h"
#include "tools/units_constructor/core/data_keeper.h"

namespace UnitsConstructor {

constexpr Color Transparent{1, 1, 1, 0}, SelectedColor{0, 1, 0}, MissingColor{1, 0, 0};

// ---- one element

void AnimationGroupItem::Describe(Fields<AnimationGroupItem>& f) {
    f.Base<AnimationItemBase>();
    f("back", &AnimationGroupItem::_imageBack);
    f("new", &AnimationGroupItem::_imageNew);
    f("delete", &AnimationGroupItem::_imageDelete);
    f.Method("UnsubscribeButtonAction", &AnimationGroupItem::UnsubscribeButtonAction);
    f.Method("OnDeleteButton", &AnimationGroupItem::OnDeleteButton);
}

void AnimationGroupItem::SetIsNew(bool isNew) {
    _isNew = isNew;
    _imageNew->SetActive(isNew);
    _imageDelete->SetActive(!isNew);
}
void AnimationGroupItem::SetSelected(bool isSelected) {
    _isSelected = isSelected;
    _imageBack->SetColor(isSelected ? SelectedColor : Transparent);
}

// Overwrites what a reused row still holds from its last element. Without animation data or a
// preview picture, the row turns red and loses its click, but it can still be deleted.
void AnimationGroupItem::Init(Params params, std::function<void()> onDeleteClick) {
    SetIsNew(params.IsNew);
    SetSelected(false);
    ElementData = std::move(params.ElementData);
    _animationData = params.AnimationData;
    _onClick = std::move(params.OnClick);
    _onDeleteClick = std::move(onDeleteClick);
    const Sprite* preview = _animationData ? _animationData->PreviewSprite : nullptr;
    _imagePreview->SetSprite(preview);
    if (preview) return;
    // Comes after SetSelected, which has just made the background transparent.
    _imageBack->SetColor(MissingColor);
    _onClick = nullptr;
}
void AnimationGroupItem::SetOld(std::function<void()> onClick) {
    // Has to run while _onClick is still the callback that unticks, before it is replaced below.
    UnsubscribeButtonAction();  // unticks the animation in its list
    SetIsNew(false);
    _onClick = std::move(onClick);
}

void AnimationGroupItem::UnsubscribeButtonAction() {
    if (const auto click = _onClick) click();
}
void AnimationGroupItem::OnDeleteButton() {
    if (const auto click = _onDeleteClick) click();
}

// ---- the list

void AnimationGroup::Describe(Fields<AnimationGroup>& f) {
    f.Base<Component>();
    f("original", &AnimationGroup::_originalMainItem);
    f("content", &AnimationGroup::_contentRectTransform);
    f("create", &AnimationGroup::_buttonCreate);
    f.Method("OnButtonDown", &AnimationGroup::OnButtonDown);
}
void AnimationGroup::SetDependency(IAssembly& assemblySection, CursorService* cursorService,
                                   TooltipPanel* tooltipPanel) {
    _assemblySection = &assemblySection;
    _cursorService = cursorService;
    _tooltipPanel = tooltipPanel;
}

// Returns a snapshot, so callers may hide rows or change their state while going through it.
// Hidden children are skipped, as they are free for reuse.
std::vector<AnimationGroupItem*> AnimationGroup::Items(bool areNew) const {
    std::vector<AnimationGroupItem*> items;
    for (const auto& child : _contentRectTransform->Children())
        if (auto* item = child->Get<AnimationGroupItem>(); item && child->IsActiveSelf() && item->IsNew() == areNew)
            items.push_back(item);
    return items;
}

// Reuses the first hidden row, and makes another only when all are in use. A row gets its services
// once, when made, and keeps them through later reuse.
AnimationGroupItem* AnimationGroup::TakeItem() {
    for (const auto& child : _contentRectTransform->Children())
        if (!child->IsActiveSelf()) {
            child->SetActive(true);
            return child->Get<AnimationGroupItem>();
        }
    auto* item = Templates::Get().Create<AnimationGroupItem>(_originalMainItem, _contentRectTransform.Get());
    if (item) item->SetDependency(_cursorService.Get(), _tooltipPanel.Get());
    return item;
}

// The callback reads ElementData when clicked, not now. OnButtonDown relies on this: the section
// fills in the name and index after the callback is set.
std::function<void()> AnimationGroup::SelectionOf(AnimationGroupItem& item) {
    return [this, &item] { _assemblySection->SelectCompositionElement(item.ElementData.Name, item.ElementData.Index); };
}
void AnimationGroup::AddItem(AnimationGroupItem::Params params) {
    AnimationGroupItem* item = TakeItem();
    if (!item) return;
    if (!params.OnClick) params.OnClick = SelectionOf(*item);
    item->Init(std::move(params), [this, item] {
        _assemblySection->DeleteCompositionElement(item->ElementData.Name, item->ElementData.Index);
    });
}

void AnimationGroup::ShowCompositionElements(const std::vector<ElementData>& elements) {
    for (const ElementData& element : elements) {
        AnimationGroupItem::Params params;
        params.ElementData = element;
        params.AnimationData = DataKeeper::Get().FindAnimation(element.Name);
        AddItem(std::move(params));
    }
}

void AnimationGroup::ChangeAnimationState(AnimationGroupItem::Params params) {
    if (params.IsNew) {
        AddItem(std::move(params));
    } else {
        // Looks among the new rows alone, so unticking an animation leaves the composition's
        // existing elements of it listed.
        for (AnimationGroupItem* item : Items(true))
            if (item->AnimationData() == params.AnimationData) item->GetObject().SetActive(false);
    }
    _buttonCreate->SetInteractable(!Items(true).empty());
}

void AnimationGroup::OnButtonDown() {
    if (!_assemblySection->HasActiveComposition()) return;
    // Collected before the loop, since SetOld makes each row an ordinary one, which Items(true)
    // would no longer return.
    const std::vector<AnimationGroupItem*> created = Items(true);
    for (AnimationGroupItem* item : created) {
        item->SetOld(SelectionOf(*item));
        item->GetObject().SetActive(true);  // unticking has hidden the row
    }
    _buttonCreate->SetInteractable(false);
    _assemblySection->AddAnimationsToComposition(created);
}

void AnimationGroup::SelectCompositionElement(const std::string& name, std::int64_t index) {
    // Flips both the row selected so far and the named one. With A selected, choosing B turns A
    // off and B on; choosing B again leaves none selected.
    for (AnimationGroupItem* item : Items(false))
        if (item->Selected() || item->IsElement(name, index)) item->SetSelected(!item->Selected());
}
// Hides the row and keeps it alive, as the name may be a reference into that row's own
// ElementData.
void AnimationGroup::DeleteCompositionElement(const std::string& name, std::int64_t index) {
    for (AnimationGroupItem* item : Items(false))
        if (item->IsElement(name, index)) item->GetObject().SetActive(false);
    if (_tooltipPanel) _tooltipPanel->Hide();
}
void AnimationGroup::CleanUp() {
    // Comes before the rows are hidden, because Items skips hidden rows and their animations would
    // stay ticked.
    for (AnimationGroupItem* item : Items(true)) item->UnsubscribeButtonAction();  // unticks its animation
    _buttonCreate->SetInteractable(false);
    // Covers new rows as well: without an active unit, AnimationsPanel doesn't pass on the untick
    // that would hide them.
    for (const auto& child : _contentRectTransform->Children()) child->SetActive(false);
}

}  // namespace UnitsConstructor
