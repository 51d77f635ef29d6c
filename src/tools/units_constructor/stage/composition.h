#pragma once
#include <map>
#include <string>
#include <vector>

#include "tools/units_constructor/framework/panels.h"
#include "tools/units_constructor/stage/composition_element.h"

namespace UnitsConstructor {

class IAssembly;

/// Marks the selected element of a composition, such as one of a building's animations. The mark is the element's
/// child, so what the mouse does to the mark is done to the element.
class CompositionPointer : public Component {
public:
    /// Moves the selection's mark to another element; null takes the mark away.
    void SetParent(UConstructorCompositionElement* newParent);
    UConstructorCompositionElement* Parent() const { return _parent.Get(); }
    static void Describe(Fields<CompositionPointer>& f) { f.Base<Component>(); }

private:
    Ref<UConstructorCompositionElement> _parent;
};

/// Moves all shown elements of a composition of animations together.
class CompositionGroup : public Component, public IDraggable {
public:
    /// Lets each element of the composition be moved by itself; with false, only the whole composition.
    void SetChildrenIsDraggable(bool isActive);
    bool IsChildrenDraggable() const { return _isChildrenDraggable; }
    void OnChangePosition(Vec2 coords) override;
    static void Describe(Fields<CompositionGroup>& f) { f.Base<Component>(); }

private:
    template <class Action>
    void ForEachShown(Action action) const;
    bool _isChildrenDraggable = true;
};

/// The composition on the stage, the animations and still parts laid over a building's picture: shows its elements, and
/// changes its record as they are edited. Only saving the composition sends changes to the server.
class Composition : public Component {
public:
    void SetDependency(IAssembly& assemblySection, InputHandler& inputHandler, const Panels& panels);

    /// The shown composition's record; null after the stage was cleared.
    CompositionData* ActiveComposition() const { return _activeComposition; }
    CompositionGroup& Group() const { return *_compositionGroup; }

    /// Shows a composition, whose record must outlive the stage; null begins one without a name. `place` names the
    /// building's level and the type of composition: an unsaved new composition that was begun there is shown instead.
    void ShowComposition(CompositionData* composition, const std::string& place);
    void ClearComposition();
    /// Clears the stage like `ClearComposition`, and forgets the shown composition if it was never saved.
    void GiveUp();
    /// Gives the composition another name. Its old record, which other buildings may use, keeps its name and loses its
    /// unsaved changes: they were meant for the renamed composition.
    void Rename(const std::string& name);
    /// Takes over the newest compositions from the server. Those with unsaved changes stay as they are.
    void Update(const std::vector<CompositionData>& newest);
    /// Sends the shown composition to the server. Returns false when that fails, and the error panel tells why.
    Task<bool> SaveComposition();
    /// Returns the compositions with unsaved changes, by name, or by building and level when they have no name. Each
    /// try to save changes the answer, so that the developer is warned anew.
    std::map<std::string, std::string> Unsaved() const;
    /// True when a composition that the server does not know yet has this name.
    bool IsNameOfNew(const std::string& name) const;

    /// Adds elements to the composition, and returns them with the indexes that tell them apart.
    std::vector<ElementData> AddElements(std::vector<ElementData> newElements);
    void DeleteElement(const std::string& elementName, std::int64_t index);
    /// Selects an element. The selected element, or a name that no element has, ends the selection.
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
    int _saves = 0;                                        // tries to save so far
    std::string _place;                                    // the place of the shown composition
    std::map<std::string, CompositionData> _new;           // new compositions by their places, until they are saved
    std::map<CompositionData*, CompositionData> _asSaved;  // the saved state of all others that were shown
    std::vector<Ref<UConstructorCompositionElement>> _elements;  // hidden objects are used again
    Ref<InputHandler> _inputHandler;
    Panels _panels;
    IAssembly* _assemblySection = nullptr;
    bool _isAlreadySubscribed = false;
};

}  // namespace UnitsConstructor
