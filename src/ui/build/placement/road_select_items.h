#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

// The controls with which edit mode lays and deletes roads.

/// The button for one kind of road in edit mode. The chosen kind is larger, and shows what a tile costs.
class RoadSelectItem : public Component {
public:
    void Initialize(int sid, std::function<void(RoadSelectItem&)> selectAction);
    /// Shows what a tile of this road costs, in the coins of the current world.
    void ShowCost();
    /// Makes the road tool lay this kind of road.
    void Select();
    void Hide() { Animate(false); }
    int Sid() const { return _sid; }

    static void Describe(Fields<RoadSelectItem>& f);

private:
    void Animate(bool isSelected);

    Ref<Image> _icon, _costIcon;
    Ref<Label> _costText;
    Ref<CanvasGroup> _cost, _frame;
    Sequence _sequence;
    std::function<void(RoadSelectItem&)> _selectAction;
    int _sid = 0;
};

/// The button that deletes roads, in the list of the kinds of road.
class RoadSelectForDeleteItem : public Component {
public:
    void Initialize(std::function<void(RoadSelectForDeleteItem&)> action) { _selectAction = std::move(action); }
    void Select();
    void Hide() { SetSelected(false); }

    static void Describe(Fields<RoadSelectForDeleteItem>& f);

private:
    void SetSelected(bool isSelected);

    Ref<Object> _icon;
    Sequence _sequence;
    std::function<void(RoadSelectForDeleteItem&)> _selectAction;
};

/// The button that deletes the marked roads. It slides in at the lower right corner.
class TransformRoadDeleteButton : public Component {
public:
    void Show() { SlideTo({-78, 70}); }
    void Hide() { SlideTo({250, -250}); }

private:
    void SlideTo(Vec2 position);

    Sequence _sequence;
};
