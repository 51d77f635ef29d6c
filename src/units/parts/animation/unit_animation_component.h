#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "units/parts/animation/composition_element.h"
#include "units/views/view_base.h"

/// Holds the pictures and animations around a unit.
class AnimationsView : public Component, public IUpdateableSortingOrder {
public:
    CompositionElements Elements;

    int SortingOrder() const { return _sortingOrder; }
    void UpdateSortingOrder(int sortingOrder) override;
    /// Removes the animations that only decorate a building, for weak devices.
    void DestroyNonRequireAnimators();

private:
    int _sortingOrder = 0;
};

/// Plays what moves around a building, one composition (group of animations) at a time: smoke, a scaffold, its
/// builders. Most callers want `UnitBase::SetAnimation`.
class UnitAnimationComponent {
public:
    explicit UnitAnimationComponent(UnitBase& unit) : _unit(unit) {}

    /// Plays a composition of animations. An empty name stops the present one; an unknown name is only logged.
    void Play(const std::string& compositionName);
    void Stop();
    const std::string& CompositionName() const { return _compositionName; }

    /// Makes the figures of workers at the building wait until the walking workers arrive and call `PlayByElementName`.
    /// This may be set before or after `Play`, and ends by itself with the first composition that is played after the
    /// work.
    void SetIsNeedDelayed(bool value);
    bool IsNeedDelayed() const { return _isNeedDelayed; }
    void PlayByElementName(const std::string& stateName);

    /// Shows or hides the animations around the unit, also those that begin later.
    void SetVisibility(bool isVisible);
    void Flip();
    void MoveElementsToPool();
    /// The object that holds the animations; null until the unit has played something.
    AnimationsView* View() const { return _view.Get(); }

private:
    UnitBase& _unit;
    Ref<AnimationsView> _view;
    std::string _compositionName;
    std::vector<std::string> _arrived;  // figures that wait no longer, also when the composition is built again
    bool _isNeedDelayed = false, _isVisible = true;
};
