/*
 * Builds, plays and clears the composition around a unit. `Play` returns the old pictures to the
 * pool, has the new ones made under the unit's `AnimationsView`, then applies the remembered
 * visibility and delay. While the delay is on, workers' figures wait for `PlayByElementName`,
 * which records them in `_arrived` so that a rebuilt composition shows them at once.
 */
#include "units/parts/animation/unit_animation_component.h"

#include <algorithm>

#include "engine/core/text/strings.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/presentation/composition_data_model.h"
#include "units/parts/components_creator.h"

void AnimationsView::UpdateSortingOrder(int sortingOrder) {
    _sortingOrder = sortingOrder;
    Elements.SetSortingOrder(sortingOrder);
}

void AnimationsView::DestroyNonRequireAnimators() {
    // The loop runs over a copy because `Release` erases from `Elements`. The mark must be a whole
    // word between underscores: "Smoke_NonReq_2" matches, "NonReqSmoke" does not.
    const CompositionElements all = Elements;
    all.ForEach([this](CompositionElement& element) {
        const auto words = Split(element.Name(), "_");
        if (std::find(words.begin(), words.end(), "NonReq") != words.end()) Elements.Release(element);
    });
}

void UnitAnimationComponent::Play(const std::string& compositionName) {
    if (compositionName.empty()) return Stop();
    // Comes before the pictures are made, so that outside a process no figure is held back.
    if (!_unit.IsProcess()) SetIsNeedDelayed(false);
    // Stored before the lookup, so an unknown name is remembered too, while the old pictures stay.
    _compositionName = compositionName;
    const auto* model = PointerHelper::LoadModel<CompositionDataModel>();
    const CompositionData* data = model ? model->GetData(compositionName) : nullptr;
    if (!data) return Log::Error("there is no composition {}", compositionName);

    if (!_view) _view = &ComponentsCreator::AddView<AnimationsView>(_unit);
    CompositionElements& elements = _view->Elements;
    elements.Release();
    elements = ComponentsCreator::InstantiateComposition(*data, _view->GetObject(), _view->SortingOrder(),
                                                         _unit.UnitData.CurrentRotation() == 1);
    elements.SetVisibility(_isVisible);
    elements.Play(_isNeedDelayed);
    // Must follow the general `Play`, which leaves these figures out during a delay.
    for (const std::string& name : _arrived)
        if (CompositionElement* figure = elements.Find(name)) figure->Play();
}

void UnitAnimationComponent::Stop() {
    SetIsNeedDelayed(false);
    MoveElementsToPool();
    _compositionName.clear();
}

void UnitAnimationComponent::SetIsNeedDelayed(bool value) {
    _isNeedDelayed = value;
    // Either value forgets the earlier arrivals, so a new wait starts with nobody there.
    _arrived.clear();
    if (value && _view) _view->Elements.HoldWorkersBack();
}

void UnitAnimationComponent::PlayByElementName(const std::string& stateName) {
    CompositionElement* element = _view ? _view->Elements.Find(stateName) : nullptr;
    // A name that is not in the present composition is not recorded as arrived.
    if (!element) return;
    element->Play();
    if (_isNeedDelayed) _arrived.push_back(stateName);
}

void UnitAnimationComponent::SetVisibility(bool isVisible) {
    _isVisible = isVisible;
    if (_view) _view->Elements.SetVisibility(isVisible);
}
void UnitAnimationComponent::Flip() {
    if (_view) _view->Elements.Flip();
}
void UnitAnimationComponent::MoveElementsToPool() {
    // Unlike `Stop`, this keeps the composition's name, the delay and the arrivals.
    if (_view) _view->Elements.Release();
}
