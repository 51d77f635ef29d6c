#pragma once
#include <memory>
#include <vector>

#include "engine/ui/label.h"
#include "foundation/scene/singletons.h"
#include "ui/framework/lists/scroll_controller.h"

/// The kinds of road, by their ids in the design data (sids).
enum class RoadType { None = 0, Dirty = 597, WithoutCross = 559, WithCross = 560 };

/// One road on the wheel of `RoadSelectionPanel`, which gets the drags that begin on it.
class RoadSelectionItem : public Component, public PointerHandler {
public:
    using Action = std::function<void(const PointerEvent&)>;
    RoadType Type = RoadType::None;

    void SetActions(Action onDragAction, Action onDragEndAction);
    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<RoadSelectionItem>& f) { f("type", &RoadSelectionItem::Type); }

private:
    Action _onDragAction, _onDragEndAction;
};

/// A wheel of the three kinds of road ("parts/main/road_selection"), turned by a finger or by arrows. Its window calls
/// `Initialize` at each opening, and listens to its two buttons.
class RoadSelectionPanel : public MonoSingleton<RoadSelectionPanel> {
public:
    static constexpr float ItemSpace = 200;
    Event<RoadType> Chosen;
    Event<> Back;

    void Initialize();
    /// The road in the middle of the wheel.
    RoadType Selected() const { return _selected; }
    /// Sizes the roads by their place on the wheel: they grow towards the middle, where their frames light up.
    void PositionChanges();
    void OnButtonMoveClick(bool isUp);

    static void Describe(Fields<RoadSelectionPanel>& f);

private:
    void InitializeByDefault();
    void OnChooseButton() { Chosen.Raise(_selected); }
    void OnBackButton() { Back.Raise(); }

    std::vector<Ref<RectTransform>> _roadsOutline;  // the roads' frames, each with its `RoadSelectionItem`
    std::vector<Ref<Image>> _roadsIcon;             // in the order of `_roadsOutline`
    Ref<Label> _textBackButton, _textChoseButton, _roadName;
    std::unique_ptr<ScrollController> _scrollController;
    RoadType _selected = RoadType::None;
};
