#pragma once
#include <map>
#include <string>
#include <vector>

#include "tools/units_constructor/framework/panels.h"
#include "tools/units_constructor/stage/composition_element.h"

namespace UnitsConstructor {

class IAssembly;

/// Marks the selected element. It hangs on that one, so what the mouse does to it is done to the element.
class CompositionPointer : public Component {
public:
    /// Null takes it away.
    void SetParent(UConstructorCompositionElement* newParent);
    UConstructorCompositionElement* Parent() const { return _parent.Get(); }
    static void Describe(Fields<CompositionPointer>& f) { f.Base<Component>(); }

private:
    Ref<UConstructorCompositionElement> _parent;
};

/// Moves all elements that are shown.
class CompositionGroup : public Component, public IDraggable {
public:
    /// Else only the group moves, and no element by itself.
    void SetChildrenIsDraggable(bool isActive);
    bool IsChildrenDraggable() const { return _isChildrenDraggable; }
    void OnChangePosition(Vec2 coords) override;
    static void Describe(Fields<CompositionGroup>& f) { f.Base<Component>(); }

private:
    template <class Action>
    void ForEachShown(Action action) const;
    bool _isChildrenDraggable = true;
};

/// The composition on the stage: shows its elements, and changes its record as they are edited. What changes travels
/// only when it is saved.
class Composition : public Component {
public:
    void SetDependency(IAssembly& assemblySection, InputHandler& inputHandler, const Panels& panels);

    /// Null after it was cleared.
    CompositionData* ActiveComposition() const { return _activeComposition; }
    CompositionGroup& Group() const { return *_compositionGroup; }

    /// The record stays with its owner. Null begins a new one, which has no name yet. A new one that was begun at that
    /// place, and is not saved, is shown instead.
    void ShowComposition(CompositionData* composition, const std::string& place);
    void ClearComposition();
    /// Clears as well, and forgets the one that is shown if it is new.
    void GiveUp();
    /// Gives the composition another name. Others may use the record that it was shown from, so that one keeps its own,
    /// and loses what has been changed since it was saved: those changes were meant for the new one.
    void Rename(const std::string& name);
    /// The server has these. Whatever is changed here and not saved stays as it is.
    void Update(const std::vector<CompositionData>& newest);
    /// Answers whether the server has it. The error panel tells what went wrong.
    Task<bool> SaveComposition();
    /// What the server has not got, by name, or by place where there is none. It is other work after each try to save.
    std::map<std::string, std::string> Unsaved() const;
    /// A new one has this name, which nobody else knows yet.
    bool IsNameOfNew(const std::string& name) const;

    /// Answers them with their identities.
    std::vector<ElementData> AddElements(std::vector<ElementData> newElements);
    void DeleteElement(const std::string& elementName, std::int64_t index);
    /// Selects an element; the selected one, or none of that name, ends the selection.
    void SetPointer(const std::string& elementName, std::int64_t index);

    // ---- called by the elements
    void Select(const std::string& elementName, std::int64_t index);
    void Store(const ElementData& element);

    static void Describe(Fields<Composition>& f);

private:
    void ShowElements(std::size_t first);
    void ShowElement(const ElementData& elementData);
    UConstructorCompositionElement* Find(const std::string& elementName, std::int64_t index) const;
    void Subscribe();
    void UnSubscribe();
    void OnDeleteElement();
    void OnMouseScroll(bool positive);

    std::string _originalMainItem;
    Ref<CompositionGroup> _compositionGroup;  // the elements are its children
    Ref<CompositionPointer> _pointer;
    CompositionData* _activeComposition = nullptr;
    int _saves = 0;                                              // that were tried
    std::string _place;                                          // of the one that is shown
    std::map<std::string, CompositionData> _new;                 // by their places, until they are saved
    std::map<CompositionData*, CompositionData> _asSaved;        // each other one that was shown
    std::vector<Ref<UConstructorCompositionElement>> _elements;  // the hidden ones wait for others
    Ref<InputHandler> _inputHandler;
    Panels _panels;
    IAssembly* _assemblySection = nullptr;
    bool _isAlreadySubscribed = false;
};

}  // namespace UnitsConstructor
