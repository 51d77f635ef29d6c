/*
 * Lets the developer set marks on animations and sends the changes to the server. Setting up sorts
 * the records into three groups, whose rows keep pointers to the records in `DataKeeper`. A row
 * opens the shared state panel on its record, and closing that panel writes the boxes back and
 * flags the record if a mark differs. Opening the section fetches the newest marks before the view
 * appears; closing it sends the flagged records and clears their flags once the server has taken
 * them.
 */
#include "tools/units_constructor/sections/marking_section.h"

#include <algorithm>

#include "engine/scene/template.h"
#include "tools/units_constructor/core/data_keeper.h"
#include "tools/units_constructor/core/tool_server.h"

namespace UnitsConstructor {

// ---- the marks of one animation

struct AnimationStatePanel::Mark {
    // Pointers to members pair a box of the panel with its flag in the record, so that one loop
    // can copy all marks in either direction.
    Ref<Toggle> AnimationStatePanel::*Box;
    bool UConstructorAnimationState::*Flag;
};
// `Initialize` and `Close` both run over this table, so a new mark needs a row here. Raising the
// size without adding a row would leave null member pointers, which both loops would dereference.
const AnimationStatePanel::Mark AnimationStatePanel::Marks[6] = {
    {&AnimationStatePanel::_important, &UConstructorAnimationState::Important},
    {&AnimationStatePanel::_new, &UConstructorAnimationState::New},
    {&AnimationStatePanel::_toDelete, &UConstructorAnimationState::ToDelete},
    {&AnimationStatePanel::_universal, &UConstructorAnimationState::Universal},
    {&AnimationStatePanel::_toDoStatic, &UConstructorAnimationState::ToDoStatic},
    {&AnimationStatePanel::_isShowDust, &UConstructorAnimationState::IsShowDust}};

void AnimationStatePanel::Describe(Fields<AnimationStatePanel>& f) {
    f.Base<UConstructorPanelBase>();
    f("title", &AnimationStatePanel::_title);
    f("important", &AnimationStatePanel::_important);
    f("new", &AnimationStatePanel::_new);
    f("toDelete", &AnimationStatePanel::_toDelete);
    f("universal", &AnimationStatePanel::_universal);
    f("toDoStatic", &AnimationStatePanel::_toDoStatic);
    f("isShowDust", &AnimationStatePanel::_isShowDust);
    f.Method("Close", &AnimationStatePanel::Close);
}
void AnimationStatePanel::Initialize(UConstructorAnimationData& animation) {
    // `Close` writes through this pointer, so the record must outlive the time the panel is shown,
    // and `Close` needs an earlier `Initialize`.
    _animationData = &animation;
    _title->SetText(animation.Name);
    for (const Mark& mark : Marks) (this->*mark.Box)->SetOn(animation.State.*mark.Flag);
    Show();
}
// Until this runs, new marks exist only in the boxes; hiding the panel by `Hide` alone would not
// store them.
void AnimationStatePanel::Close() {
    UConstructorAnimationState& state = _animationData->State;
    for (const Mark& mark : Marks) {
        const bool isOn = (this->*mark.Box)->IsOn();
        // Has to compare before the next line overwrites the flag. The |= keeps an earlier change:
        // if New is switched on and the panel closed, opening and closing it again without a touch
        // leaves `Changed` true, and the record is still sent.
        state.Changed |= state.*mark.Flag != isOn;
        state.*mark.Flag = isOn;
    }
    Hide();
}

// ---- the lists

void MarkingItem::Describe(Fields<MarkingItem>& f) {
    f.Base<AnimationItemBase>();
    f("name", &MarkingItem::_textName);
    f("stateText", &MarkingItem::_textState);
    f.Method("OnOpenStatus", &MarkingItem::OnOpenStatus);
}
void MarkingItem::Init(UConstructorAnimationData& animation) {
    Initialize(animation);
    // `SetStatus` and `OnOpenStatus` read the record through this pointer, so it is set before the
    // status is drawn.
    _record = &animation;
    _textName->SetText(animation.Name);
    SetStatus();
}
void MarkingItem::SetStatus() {
    _textState->SetText(_record->State.New ? "New" : "");
    _imageState->GetObject().SetActive(_record->State.New);
}
void MarkingItem::OnOpenStatus() {
    _animationStatePanel->Initialize(*_record);
}

void MarkingGroup::Describe(Fields<MarkingGroup>& f) {
    f.Base<Component>();
    f("original", &MarkingGroup::_originalMainItem);
    f("content", &MarkingGroup::_contentRectTransform);
    f("toggle", &MarkingGroup::_toggle);
    f("name", &MarkingGroup::_groupNameText);
    f("arrow", &MarkingGroup::_imageArrow);
    f("arrowShadow", &MarkingGroup::_arrowShadow);
    f.Method("OnValueChanged", &MarkingGroup::OnValueChanged);
}
void MarkingGroup::SetDependency(CursorService* cursorService, const Panels& panels) {
    _cursorService = cursorService;
    _panels = panels;
}
void MarkingGroup::Initialize(const std::string& groupName, Records records) {
    _groupNameText->SetText(groupName);
    // Taken before the lambda moves `records` away. Written inside the call, `size()` might be
    // evaluated after the move, as the order of arguments is not fixed.
    const std::size_t count = records.size();
    _items.Fill(count, [this, records = std::move(records)](std::size_t i) {
        auto* item = Templates::Get().Create<MarkingItem>(_originalMainItem, _contentRectTransform.Get());
        // Without a template there is nothing to set up, and the null pointer goes back to `Fill`.
        if (!item) return item;
        item->Init(*records[i]);
        item->SetDependency(_cursorService.Get(), _panels.Tooltip.Get());
        // A separate overload takes the panel that `OnOpenStatus` opens.
        item->SetDependency(_panels.AnimationState.Get());
        return item;
    });
}
/// Opens or closes the group of animations. Rows that a search has hidden stay hidden.
void MarkingGroup::OnValueChanged() {
    const bool isOpen = _toggle->IsOn();
    // Switches the container and not the rows, so each row keeps its own active state for when the
    // group opens again.
    _contentRectTransform->SetActive(isOpen);
    // The arrow's shadow turns with the arrow, so its offset is turned back, to let the shadow fall the same way.
    _imageArrow->SetRotation(isOpen ? 0 : 180);
    // Turned by 180 degrees, the offset (-1, 3) points to (1, -3), just as in the open state.
    _arrowShadow->SetAnchoredPosition(isOpen ? Vec2(1, -3) : Vec2(-1, 3));
}

void MarkingView::Describe(Fields<MarkingView>& f) {
    f.Base<SectionBaseView>();
    f("group", &MarkingView::_originalMarkingGroup);
    f("search", &MarkingView::_inputField);
    f("content", &MarkingView::_contentRectTransform);
    f.Method("OnStartFilter", &MarkingView::OnStartFilter);
}
void MarkingView::SetDependency(CursorService* cursorService, const Panels& panels) {
    _cursorService = cursorService;
    _panels = panels;
}
void MarkingView::MarkingGroupInitialize(const std::string& groupName, MarkingGroup::Records records) {
    auto* group = Templates::Get().Create<MarkingGroup>(_originalMarkingGroup, _contentRectTransform.Get());
    // A group whose template cannot be created is left out, and the others are still built.
    if (!group) return;
    group->GetObject().Name = "Marking Group (" + groupName + ")";
    group->SetDependency(_cursorService.Get(), _panels);
    group->Initialize(groupName, std::move(records));
    _groups.emplace_back(group);
}
void MarkingView::OnStartFilter() {
    for (const auto& group : _groups) group->SetActiveChildrenByRegex(_inputField->Text());
}

// ---- the section

void MarkingSection::Initialize() {
    // A missing preview outweighs the Static mark: a static record without a sprite goes to
    // "Missing Textures". The lists hold addresses of `DataKeeper`'s records, which must therefore
    // not move while the rows exist. The sorting happens only here, so a mark changed later does
    // not move a row to another group.
    MarkingGroup::Records animations, stills, missing;
    for (UConstructorAnimationData& record : DataKeeper::Get().AllAnimationsData)
        (!record.PreviewSprite ? missing : record.State.Static ? stills : animations).push_back(&record);
    _view->MarkingGroupInitialize("Animation", std::move(animations));
    _view->MarkingGroupInitialize("Static", std::move(stills));
    _view->MarkingGroupInitialize("Missing Textures", std::move(missing));
}

Task<bool> MarkingSection::Open() {
    using Marks = std::vector<UConstructorAnimationData>;
    // The marks are read only after the server has accepted the opening. If either request fails,
    // the result is false, and the menu stays open.
    const auto answer = co_await ToolServer::Ask(_panels.Error, "markedAnimations", "open", "");
    if (!answer) co_return false;
    const std::optional<Marks> newest = co_await ToolServer::Read<Marks>(_panels.Error, "markedAnimations", "read", "");
    // Runs before `OnEnter` shows the view, so the developer does not start from outdated marks.
    if (newest) DataKeeper::Get().UpdateMarks(*newest);
    co_return newest.has_value();
}

Task<bool> MarkingSection::Close() {
    // Closes the panel of an animation first if it is still open: only that keeps the marks just set there.
    if (_panels.AnimationState->IsShown()) _panels.AnimationState->Close();
    // `sent` holds copies for the request, while `changed` points to the originals, whose flags
    // have to be cleared afterwards.
    std::vector<UConstructorAnimationData*> changed;
    std::vector<UConstructorAnimationData> sent;
    for (UConstructorAnimationData& record : DataKeeper::Get().AllAnimationsData) {
        if (!record.State.Changed) continue;
        changed.push_back(&record);
        sent.push_back(record);
    }
    const std::string data = sent.empty() ? "" : ToJson(sent);
    // The request goes out even when no record has changed, with an empty text as its data.
    const auto answer = co_await ToolServer::Ask(_panels.Error, "markedAnimations", "write", data);
    // Keeps the artists' marks that the server has not taken, to send them when the developer next leaves the section.
    // While another device holds the marks, no try can succeed before the section is opened anew, so the developer may
    // leave.
    if (!answer) co_return answer.IsBusy;
    // Cleared only once the write has succeeded; clearing while collecting would lose the changes
    // when the request fails.
    for (UConstructorAnimationData* record : changed) record->State.Changed = false;
    co_return true;
}

}  // namespace UnitsConstructor
