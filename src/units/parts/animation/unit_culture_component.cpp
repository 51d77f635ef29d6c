/*
 * Grows a crop by holding one set of pooled pictures for each stage and showing one set at a time.
 * Planting builds the sets and subscribes to the timer; on a tick the record's deadline gives the
 * share of time passed, which tells whether the next stage is due. The stage number indexes the
 * view's list and is -1 while nothing is shown, so the list and the number must be reset together.
 */
#include "units/parts/animation/unit_culture_component.h"

#include <algorithm>

#include "foundation/lookups/design_data.h"
#include "gamedata/presentation/composition_data_model.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "units/parts/components_creator.h"

void CultureView::UpdateSortingOrder(int sortingOrder) {
    _sortingOrder = sortingOrder;
    for (const CompositionElements& stage : Stages) stage.SetSortingOrder(sortingOrder);
}

// ---- growing

void UnitCultureComponent::Play(const std::string& cultureName, int processTime) {
    if (cultureName.empty()) return Stop();
    MoveElementsToPool();
    const auto* model = PointerHelper::LoadModel<CompositionDataModel>();
    auto stages = model ? model->GetCulture(cultureName) : std::vector<const CompositionData*>();
    if (stages.empty()) Log::Error("there are no stages of the crop {}", cultureName);
    // A composition's place in this order becomes its stage number, so the names settle the course
    // of growth.
    std::ranges::stable_sort(stages, {}, &CompositionData::Name);

    if (!_view) _view = &ComponentsCreator::AddView<CultureView>(_unit);
    for (const CompositionData* stage : stages)
        _view->Stages.push_back(ComponentsCreator::InstantiateComposition(
            *stage, _view->GetObject(), _view->SortingOrder(), _unit.UnitData.CurrentRotation() == 1));
    // New pictures must take over the stored visibility, or a crop planted while the city's plan
    // is on would show up in it.
    ToggleCultureRenderers(_isVisible);
    ShowStage(0);

    _processTime = processTime;
    _isPlay = true;
    // Subscribing comes before Update, so that Update can end the subscription at once when the
    // deadline has passed. Update and RestartAnim together can advance two stages: with five
    // stages and half the time gone, the target is int(0.5 * 4) = 2, reached from 0 by way of 1.
    _tick = Timer::OnTick().Subscribe(this, [this] { Update(); });
    Update();
    RestartAnim();
}

float UnitCultureComponent::GetCurrentNormalizedTime() const {
    const std::int64_t end = _unit.UnitData.CraftingTime();
    if (end == 0 || _processTime <= 0) return 1;
    // With a deadline of 1000, a process time of 100 and the time 950, this gives 50 / 100 = 0.5.
    // The difference is taken before the conversion, since a float cannot hold a Unix time to the
    // second.
    return float(UnixTime::NowTime() + _processTime - end) / float(_processTime);
}

/// Moves the crop on by one stage at a time, so that a crop that is behind is seen to catch up.
void UnitCultureComponent::Update() {
    const float passed = GetCurrentNormalizedTime();
    if (passed > 1) return StopGrowing();
    if (int(passed * float(LastStage())) <= _currentStage) return;
    // The delay belongs to the first stage, so moving on drops it.
    _isNeedDelayed = false;
    ShowStage(_currentStage + 1);
}

void UnitCultureComponent::RestartAnim() {
    GetCurrentNormalizedTime() > 1 ? PlayLastStage() : Update();
}

void UnitCultureComponent::PlayLastStage() {
    StopGrowing();
    _isNeedDelayed = false;
    ShowStage(LastStage());
}

void UnitCultureComponent::StopGrowing() {
    if (_tick) Timer::OnTick().Unsubscribe(std::exchange(_tick, 0));
}

void UnitCultureComponent::Stop() {
    MoveElementsToPool();
    _isPlay = _isNeedDelayed = _isPaused = false;
}

// ---- showing the crop

int UnitCultureComponent::LastStage() const {
    return _view ? int(_view->Stages.size()) - 1 : -1;
}
const CompositionElements* UnitCultureComponent::Shown() const {
    return _view && _currentStage >= 0 ? &_view->Stages[std::size_t(_currentStage)] : nullptr;
}

void UnitCultureComponent::ShowStage(int stage) {
    if (Shown()) Shown()->SetActive(false);
    // While paused the number still moves on but nothing is played; Resume then shows the stage
    // reached by then.
    _currentStage = std::min(stage, LastStage());
    if (Shown() && !_isPaused) Shown()->Play(_isNeedDelayed);
}

void UnitCultureComponent::SetIsNeedDelayed(bool value) {
    _isNeedDelayed = value;
    if (value && Shown()) Shown()->HoldWorkersBack();
}
void UnitCultureComponent::PlayByElementName(const std::string& name) {
    if (CompositionElement* element = Shown() ? Shown()->Find(name) : nullptr) element->Play();
}

void UnitCultureComponent::Pause() {
    _isPaused = true;
    ShowStage(_currentStage);
}
void UnitCultureComponent::Resume() {
    _isPaused = _isNeedDelayed = false;
    ShowStage(_currentStage);
}

void UnitCultureComponent::ToggleCultureRenderers(bool isVisible) {
    _isVisible = isVisible;
    if (!_view) return;
    for (const CompositionElements& stage : _view->Stages) stage.SetVisibility(isVisible);
}
void UnitCultureComponent::Flip() {
    if (!_view) return;
    for (const CompositionElements& stage : _view->Stages) stage.Flip();
}

void UnitCultureComponent::MoveElementsToPool() {
    StopGrowing();
    _currentStage = -1;
    if (!_view) return;
    for (CompositionElements& stage : _view->Stages) stage.Release();
    _view->Stages.clear();
}
