#pragma once
#include <functional>
#include <vector>

#include "engine/ui/controls/button.h"
#include "tools/units_constructor/framework/animation_item_base.h"

namespace UnitsConstructor {

class IAssembly;

/// A row for one element of a composition, the animations and still parts laid over a building's picture. A new element
/// was ticked in the list of animations, and waits to be created.
class AnimationGroupItem : public AnimationItemBase {
public:
    struct Params {
        ::ElementData ElementData;
        const UConstructorAnimationData* AnimationData = nullptr;
        bool IsNew = false;
        std::function<void()> OnClick;
    };
    ::ElementData ElementData;

    void Init(Params params, std::function<void()> onDeleteClick);
    /// Makes the row for a new element an ordinary one, since the element exists now. A click on it calls `onClick`.
    void SetOld(std::function<void()> onClick);
    bool IsNew() const { return _isNew; }
    bool Selected() const { return _isSelected; }
    void SetSelected(bool isSelected);
    bool IsElement(const std::string& name, std::int64_t index) const {
        return !_isNew && ElementData.Name == name && ElementData.Index == index;
    }

    void UnsubscribeButtonAction();
    void OnDeleteButton();
    static void Describe(Fields<AnimationGroupItem>& f);

private:
    void SetIsNew(bool isNew);
    Ref<Image> _imageBack;
    Ref<Object> _imageNew, _imageDelete;
    std::function<void()> _onClick, _onDeleteClick;
    bool _isNew = false, _isSelected = false;
};

/// Lists the elements of the shown composition, and those that wait to be created.
class AnimationGroup : public Component {
public:
    void SetDependency(IAssembly& assemblySection, CursorService* cursorService, TooltipPanel* tooltipPanel);

    void ShowCompositionElements(const std::vector<ElementData>& elements);
    /// Adds or removes the row of a new element, when its animation was ticked or unticked in the list of all
    /// animations.
    void ChangeAnimationState(AnimationGroupItem::Params params);
    void DeleteCompositionElement(const std::string& name, std::int64_t index);
    void SelectCompositionElement(const std::string& name, std::int64_t index);
    void CleanUp();
    /// Creates all elements that wait to be created.
    void OnButtonDown();
    static void Describe(Fields<AnimationGroup>& f);

protected:
    void OnCreate() override { _buttonCreate->SetInteractable(false); }

private:
    AnimationGroupItem* TakeItem();
    std::vector<AnimationGroupItem*> Items(bool areNew) const;
    std::function<void()> SelectionOf(AnimationGroupItem& item);
    void AddItem(AnimationGroupItem::Params params);

    std::string _originalMainItem;
    Ref<Object> _contentRectTransform;
    Ref<Button> _buttonCreate;
    IAssembly* _assemblySection = nullptr;
    Ref<CursorService> _cursorService;
    Ref<TooltipPanel> _tooltipPanel;
};

}  // namespace UnitsConstructor
