#pragma once
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/toggle.h"
#include "tools/units_constructor/framework/animation_item_base.h"
#include "tools/units_constructor/framework/filtered_rows.h"
#include "tools/units_constructor/framework/section.h"

namespace UnitsConstructor {

/// The panel on which an artist marks one animation, for instance as new or to be deleted.
class AnimationStatePanel : public UConstructorPanelBase {
public:
    /// Shows the artists' marks on an animation, and writes changes into its record, which must live until the panel is
    /// closed.
    void Initialize(UConstructorAnimationData& animation);
    void Close();
    static void Describe(Fields<AnimationStatePanel>& f);

private:
    struct Mark;
    static const Mark Marks[6];
    Ref<Label> _title;
    Ref<Toggle> _important, _new, _toDelete, _universal, _toDoStatic, _isShowDust;
    UConstructorAnimationData* _animationData = nullptr;
};

/// A row with one animation; a click opens the artists' marks on it.
class MarkingItem : public AnimationItemBase {
public:
    using AnimationItemBase::SetDependency;
    void SetDependency(AnimationStatePanel* animationStatePanel) { _animationStatePanel = animationStatePanel; }
    void Init(UConstructorAnimationData& animation);
    void OnOpenStatus();
    static void Describe(Fields<MarkingItem>& f);

private:
    void SetStatus();
    Ref<Label> _textName, _textState;
    Ref<AnimationStatePanel> _animationStatePanel;
    UConstructorAnimationData* _record = nullptr;
};

/// A group of animations under a heading, which opens and closes the group.
class MarkingGroup : public Component {
public:
    using Records = std::vector<UConstructorAnimationData*>;

    void SetDependency(CursorService* cursorService, const Panels& panels);
    void Initialize(const std::string& groupName, Records records);
    void SetActiveChildrenByRegex(std::string_view search) { _items.Search(search); }
    void OnValueChanged();
    static void Describe(Fields<MarkingGroup>& f);

private:
    std::string _originalMainItem;
    Ref<Object> _contentRectTransform, _imageArrow;
    Ref<RectTransform> _arrowShadow;
    Ref<Toggle> _toggle;
    Ref<Label> _groupNameText;
    FilteredRows<MarkingItem> _items;
    Panels _panels;
    Ref<CursorService> _cursorService;
};

class MarkingView : public SectionBaseView {
public:
    void SetDependency(CursorService* cursorService, const Panels& panels);
    void MarkingGroupInitialize(const std::string& groupName, MarkingGroup::Records records);
    void OnStartFilter();
    static void Describe(Fields<MarkingView>& f);

private:
    std::string _originalMarkingGroup;
    Ref<InputField> _inputField;
    Ref<Object> _contentRectTransform;
    std::vector<Ref<MarkingGroup>> _groups;
    Panels _panels;
    Ref<CursorService> _cursorService;
};

/// The section in which artists review all animations and mark them, for instance as new. The server keeps others out
/// meanwhile.
class MarkingSection : public Section {
public:
    explicit MarkingSection(MarkingView& view) : Section(view), _view(&view) {}
    using Section::SetDependency;
    void SetDependency(CursorService& cursorService) { _view->SetDependency(&cursorService, _panels); }
    void Initialize();

protected:
    /// Reserves the artists' marks on the server for this device, and fetches them as others have left them.
    Task<bool> Open() override;
    /// Sends the artists' changed marks on animations to the server.
    Task<bool> Close() override;

private:
    Ref<MarkingView> _view;
};

}  // namespace UnitsConstructor
