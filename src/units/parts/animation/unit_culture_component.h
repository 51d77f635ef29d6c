#pragma once
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "units/parts/animation/composition_element.h"
#include "units/views/view_base.h"

/// Holds all stages of a crop, of which one is shown.
class CultureView : public Component, public IUpdateableSortingOrder {
public:
    std::vector<CompositionElements> Stages;

    int SortingOrder() const { return _sortingOrder; }
    void UpdateSortingOrder(int sortingOrder) override;

private:
    int _sortingOrder = 0;
};

/// Lets a field's crop grow stage by stage until the deadline in the field's record.
class UnitCultureComponent : public Watched {
public:
    explicit UnitCultureComponent(UnitBase& unit) : _unit(unit) {}

    /// Lets a crop grow; set the record's `CraftingTime` first. The crop's stages are the compositions of animations
    /// "NAME_1", "NAME_2" ... A ripe crop shows its last stage at once. An empty name removes the crop.
    void Play(const std::string& cultureName, int processTime);
    void PlayLastStage();
    void Stop();
    bool IsPlay() const { return _isPlay; }
    /// The stage that the crop has reached, from 0; -1 while nothing grows.
    int CurrentStage() const { return _currentStage; }
    /// The part of the crop's growing time that has passed, from 0 to 1; above 1 afterwards.
    float GetCurrentNormalizedTime() const;

    /// Makes the figures of workers on the field wait until the crop's first stage ends, as
    /// `UnitAnimationComponent::SetIsNeedDelayed` does at buildings.
    void SetIsNeedDelayed(bool value);
    bool IsNeedDelayed() const { return _isNeedDelayed; }
    void PlayByElementName(const std::string& name);

    /// `Pause` hides the crop while the player moves the field, `Resume` shows it again. The crop goes on growing
    /// unseen.
    void Pause();
    void Resume();
    void ToggleCultureRenderers(bool isVisible);
    void Flip();
    void MoveElementsToPool();

private:
    void RestartAnim();
    void Update();
    void StopGrowing();
    void ShowStage(int stage);
    int LastStage() const;
    /// The pictures of the crop's stage that is shown now; null while nothing grows.
    const CompositionElements* Shown() const;

    UnitBase& _unit;
    Ref<CultureView> _view;
    Subscription _tick = 0;
    int _processTime = 0, _currentStage = -1;
    bool _isPlay = false, _isNeedDelayed = false, _isPaused = false, _isVisible = true;
};
