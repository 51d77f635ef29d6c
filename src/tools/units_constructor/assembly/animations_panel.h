#pragma once
#include <functional>

#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/toggle.h"
#include "tools/units_constructor/assembly/animation_group.h"
#include "tools/units_constructor/framework/animation_item_base.h"
#include "tools/units_constructor/framework/filtered_rows.h"

namespace UnitsConstructor {

/// A row with an animation that can be ticked.
class AnimationItem : public AnimationItemBase {
public:
    void Init(const UConstructorAnimationData& animation, std::function<void(bool)> onValueChanged);
    void OnValueChanged();
    void Deselect() { _toggle->SetOn(false); }
    static void Describe(Fields<AnimationItem>& f);

private:
    Ref<Toggle> _toggle;
    std::function<void(bool)> _onValueChanged;
};

/// Lists all animations and still parts that have a preview. Ticked ones are offered in another list, from which they
/// are added to the unit's picture.
class AnimationsPanel : public Component {
public:
    void SetDependency(IAssembly& assemblySection, CursorService* cursorService, TooltipPanel* tooltipPanel);
    /// Fills the list with a row for each animation in `records`, which must outlive the list.
    RoutineHandle Init(const std::vector<UConstructorAnimationData>& records,
                       std::function<void(AnimationGroupItem::Params)> onAnimationSelected);
    /// Ends a search, and shows every animation again.
    RoutineHandle ShowAll();
    void InputFieldOnValueChanged();
    static void Describe(Fields<AnimationsPanel>& f);

private:
    AnimationItem* MakeItem(const UConstructorAnimationData& record);
    void OnTicked(AnimationItem& item, bool isOn);

    std::string _originalMainItem;
    Ref<Object> _contentRectTransform;
    Ref<InputField> _searchInputField;
    FilteredRows<AnimationItem> _items;
    std::function<void(AnimationGroupItem::Params)> _onAnimationSelected;
    IAssembly* _assemblySection = nullptr;
    Ref<CursorService> _cursorService;
    Ref<TooltipPanel> _tooltipPanel;
};

}  // namespace UnitsConstructor
