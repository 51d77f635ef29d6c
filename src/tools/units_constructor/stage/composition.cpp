/*
 * Shows one composition at a time and carries the edits of its elements back into its record.
 * ShowComposition points _activeComposition at an existing record or at an entry of _new, and
 * ShowElements fills element objects from it, using hidden ones again. Edits return through Store,
 * while a press goes out through Select to the assembly section. Unsaved, Rename, SaveComposition
 * and Update work from _new and _asSaved. SetDependency must come before the first composition is
 * shown.
 */
#include "tools/units_constructor/stage/composition.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/scene/template.h"
#include "tools/units_constructor/assembly/i_assembly.h"
#include "tools/units_constructor/core/data_keeper.h"
#include "tools/units_constructor/core/tool_server.h"

namespace UnitsConstructor {

// ---- pointer and group

void CompositionPointer::SetParent(UConstructorCompositionElement* newParent) {
    // The old element gives up the arrow shortcuts before the new one takes them, because
    // ArrowKeys unsubscribes by shortcut alone, without naming the subscriber.
    if (_parent) _parent->SetIsActiveElement(false);
    _parent = newParent;
    GetObject().SetActive(newParent);
    if (!newParent) return;
    newParent->SetIsActiveElement(true);
    GetObject().SetParent(&newParent->GetObject());
    GetObject().SetPosition({0, newParent->HalfHeight()});
}

template <class Action>
void CompositionGroup::ForEachShown(Action action) const {
    for (const auto& child : GetObject().Children())
        if (auto* element = child->Get<UConstructorCompositionElement>(); element && element->IsShown())
            action(*element);
}
void CompositionGroup::SetChildrenIsDraggable(bool isActive) {
    _isChildrenDraggable = isActive;
    ForEachShown([&](auto& element) { element.SetIsDraggable(isActive); });
}
void CompositionGroup::OnChangePosition(Vec2 coords) {
    ForEachShown([&](auto& element) { element.OnChangePosition(coords); });
}

// ---- composition

void Composition::Describe(Fields<Composition>& f) {
    f.Base<Component>();
    f("original", &Composition::_originalMainItem);
    f("group", &Composition::_compositionGroup);
    f("pointer", &Composition::_pointer);
}
void Composition::SetDependency(IAssembly& assemblySection, InputHandler& inputHandler,
                                const UnitsConstructor::Panels& panels) {
    _assemblySection = &assemblySection;
    _inputHandler = &inputHandler;
    _panels = panels;
}

void Composition::ShowComposition(CompositionData* composition, const std::string& place) {
    ClearComposition();
    _place = place;
    // An unsaved composition begun at this place wins over the given one. A map's entry keeps its
    // address while others come and go, so _activeComposition can point into _new.
    const bool isNew = !composition || _new.contains(place);
    _activeComposition = isNew ? &_new[place] : composition;
    ShowElements(0);
    // The copy is taken after ShowElements has filled in missing indexes, so these do not count as
    // unsaved changes. For a record shown before, try_emplace keeps the older copy, and its edits
    // stay unsaved.
    if (!isNew) _asSaved.try_emplace(composition, *composition);
}

void Composition::ClearComposition() {
    SetPointer("", 0);
    _activeComposition = nullptr;
    // New compositions without elements are dropped here, possibly the one just shown, so
    // _activeComposition is set to null first.
    std::erase_if(_new, [](const auto& one) { return one.second.Elements.empty(); });
    for (const auto& element : _elements)
        if (element->IsShown()) element->Release();
}

void Composition::GiveUp() {
    // Read before the stage is cleared: _place outlives the shown composition, and with nothing
    // shown its entry in _new must stay.
    const bool isShown = _activeComposition;
    ClearComposition();
    if (isShown) _new.erase(_place);
}

/// Shows the elements from `first` on. A new one gets an index to tell it apart from others of its name: the present
/// time, plus its place in the list, since several may come at once.
void Composition::ShowElements(std::size_t first) {
    constexpr std::int64_t TicksInASecond = 10'000'000, SecondsTo1970 = 62'135'596'800;
    const Clock& clock = Clock::Get();
    const std::int64_t microseconds = std::int64_t(clock.UnixTime() * 1e6);
    // A microsecond has 10 ticks, so 1.5 seconds of Unix time add 15,000,000. The sum is made in
    // integers because it exceeds 2^53, past which a double cannot hold every whole number.
    const std::int64_t now =
        (SecondsTo1970 + clock.ZoneOffsetSeconds()) * TicksInASecond + microseconds * (TicksInASecond / 1'000'000);
    std::vector<ElementData>& elements = _activeComposition->Elements;
    for (std::size_t i = first; i < elements.size(); ++i) {
        // Zero means no index yet. Elements added together at places 2 and 3 get now + 2 and now +
        // 3, and known indexes stay.
        if (elements[i].Index == 0) elements[i].Index = now + std::int64_t(i);
        ShowElement(elements[i]);
    }
}

void Composition::ShowElement(const ElementData& elementData) {
    const auto isFree = [](const auto& element) { return !element->IsShown(); };
    auto free = std::ranges::find_if(_elements, isFree);
    if (free == _elements.end()) {
        auto* element =
            Templates::Get().Create<UConstructorCompositionElement>(_originalMainItem, &_compositionGroup->GetObject());
        if (!element) return;
        element->SetDependency(*_inputHandler, *this);
        free = _elements.insert(free, element);
    }
    (*free)->Init(elementData);
    (*free)->SetIsDraggable(_compositionGroup->IsChildrenDraggable());
}

void Composition::Rename(const std::string& name) {
    if (!_new.contains(_place)) {
        // The old record gets its saved state back, and the edited one moves to _new. If a record
        // was saved with 2 elements and now has 3, it has 2 again and the renamed composition has
        // 3. The old record needs its entry in _asSaved, or at throws.
        CompositionData& before = *std::exchange(_activeComposition, &_new[_place]);
        *_activeComposition = std::exchange(before, _asSaved.at(&before));
    }
    _activeComposition->Name = name;
}

bool Composition::IsNameOfNew(const std::string& name) const {
    return std::ranges::any_of(_new, [&](const auto& one) { return one.second.Name == name; });
}

std::map<std::string, std::string> Composition::Unsaved() const {
    std::map<std::string, std::string> unsaved;
    for (const auto& [place, composition] : _new)
        if (!composition.Elements.empty())
            unsaved[composition.Name.empty() ? place : composition.Name] = ToJson(composition);
    for (const auto& [composition, saved] : _asSaved)
        if (const std::string now = ToJson(*composition); now != ToJson(saved)) unsaved[composition->Name] = now;
    // The text ends with the number of save tries, such as 1 after the first, so it serves for
    // comparing and is no longer plain JSON.
    for (auto& [name, content] : unsaved) content += fmt::format(" {}", _saves);
    return unsaved;
}

Task<bool> Composition::SaveComposition() {
    if (!_activeComposition || _activeComposition->Name.empty()) co_return false;
    ++_saves;
    const Waiting waiting(_panels.Awaiting);
    co_await NextFrame();
    // After this wait _activeComposition and _place are read again, so the same composition must
    // stay on the stage until the answer comes.
    const auto answer = co_await ToolServer::Ask(_panels.Error, "composition", "write", ToJson(*_activeComposition));
    if (!answer) co_return false;
    CompositionData& kept = DataKeeper::Get().Keep(*_activeComposition);
    // Erasing the entry of _new destroys the record that was shown, so the stage goes over to the
    // kept one.
    if (_new.erase(_place)) _activeComposition = &kept;
    _asSaved[&kept] = kept;
    for (auto& [composition, saved] : _asSaved)
        if (saved.Name == kept.Name) saved = *composition;  // all compositions of one name are the same now
    co_return true;
}

void Composition::Update(const std::vector<CompositionData>& newest) {
    // Taken before any record changes. Unchanged compositions then lose their saved copy, since a
    // newer record could differ from it and look edited.
    const auto unsaved = Unsaved();
    std::erase_if(_asSaved, [&](const auto& one) { return !unsaved.contains(one.second.Name); });
    for (const CompositionData& composition : newest)
        if (!unsaved.contains(composition.Name)) DataKeeper::Get().Keep(composition);
}

// ---- elements

std::vector<ElementData> Composition::AddElements(std::vector<ElementData> newElements) {
    if (!_activeComposition) return {};
    std::vector<ElementData>& all = _activeComposition->Elements;
    const std::size_t first = all.size();
    all.insert(all.end(), newElements.begin(), newElements.end());
    ShowElements(first);
    // Copied from the record, because ShowElements wrote the indexes there and not into
    // newElements.
    return {all.begin() + std::ptrdiff_t(first), all.end()};
}

void Composition::DeleteElement(const std::string& elementName, std::int64_t index) {
    if (!_activeComposition) return;
    std::erase_if(_activeComposition->Elements,
                  [&](const ElementData& element) { return element.Name == elementName && element.Index == index; });
    UConstructorCompositionElement* element = Find(elementName, index);
    if (!element) return;
    // The mark is the selected element's child, so it goes back to the composition before that
    // object is destroyed.
    if (_pointer->Parent() == element) SetPointer("", 0);
    element->Release();
    element->GetObject().Destroy();
    std::erase_if(_elements, [&](const auto& one) { return one == element; });
}

// Hidden objects still hold the name and index of their last element; Is leaves them out.
UConstructorCompositionElement* Composition::Find(const std::string& elementName, std::int64_t index) const {
    const auto found = std::ranges::find_if(_elements, [&](const auto& one) { return one->Is(elementName, index); });
    return found == _elements.end() ? nullptr : found->Get();
}

void Composition::Store(const ElementData& element) {
    for (ElementData& kept : _activeComposition->Elements)
        if (kept.Name == element.Name && kept.Index == element.Index) kept = element;
}

// ---- selection

void Composition::Select(const std::string& elementName, std::int64_t index) {
    _assemblySection->SelectCompositionElement(elementName, index);
}

void Composition::SetPointer(const std::string& elementName, std::int64_t index) {
    UConstructorCompositionElement* element = elementName.empty() ? nullptr : Find(elementName, index);
    if (element && element != _pointer->Parent()) {
        _pointer->SetParent(element);
        Subscribe();
    } else {
        _pointer->SetParent(nullptr);
        _pointer->GetObject().SetParent(&GetObject());
        UnSubscribe();
    }
}

void Composition::Subscribe() {
    // Moving the mark between elements subscribes only once; the callbacks ask _pointer for the
    // element when they run.
    if (std::exchange(_isAlreadySubscribed, true)) return;
    using Keys = ShortcutService::Shortcuts;
    _inputHandler->Subscribe(Keys::DeleteCompositionElement, [this] { OnDeleteElement(); });
    _inputHandler->SubscribeUpAndDown(
        Keys::ChangeSortingOrder, [this] { OnMouseScroll(false); }, [this] { OnMouseScroll(true); }, true);
}
void Composition::UnSubscribe() {
    if (!std::exchange(_isAlreadySubscribed, false)) return;
    _inputHandler->UnSubscribe(ShortcutService::Shortcuts::DeleteCompositionElement);
    _inputHandler->UnSubscribeUpAndDown(ShortcutService::Shortcuts::ChangeSortingOrder, true);
}

void Composition::OnDeleteElement() {
    if (const UConstructorCompositionElement* element = _pointer->Parent()) {
        // A copy, because the element that holds this record may be destroyed during the call.
        const ElementData deleted = element->CompositionElementData;
        _assemblySection->DeleteCompositionElement(deleted.Name, deleted.Index);
    }
}
/// Changes the selected element's drawing order. The highest order is the number of all element objects, including
/// those that are hidden for later use.
void Composition::OnMouseScroll(bool positive) {
    if (_pointer->Parent()) _pointer->Parent()->SetSortingOrder(positive, int(_elements.size()));
}

}  // namespace UnitsConstructor
