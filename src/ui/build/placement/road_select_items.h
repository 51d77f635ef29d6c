#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

// The controls with which edit mode lays and deletes roads.

/// A kind of road to choose. The chosen one is larger, and shows what a tile costs.
class RoadSelectItem : public Component {
public:
    void Initialize(int sid, std::function<void(RoadSelectItem&)> selectAction);
    /// In the coins of the current world.
    void ShowCost();
    /// Hands the road tool this kind.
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

/// The same for a picker that has deleting among its choices.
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

/// Deletes the marked roads; it slides in at the lower right corner.
class TransformRoadDeleteButton : public Component {
public:
    void Show() { SlideTo({-78, 70}); }
    void Hide() { SlideTo({250, -250}); }

private:
    void SlideTo(Vec2 position);

    Sequence _sequence;
};
