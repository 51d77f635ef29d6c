/*
 * Writes a material's amount into a label, either at once or through a routine that asks
 * `CountRefresher` for a number in each frame. Both ways stop the running count first, so an old
 * routine can't overwrite a newer amount.
 */
#include "ui/main/widgets/indicator.h"

#include "economy/stock/stock_manager.h"
#include "foundation/extensions/sequence_helper.h"

void Indicator::Describe(Fields<Indicator>& f) {
    f("text", &Indicator::_textMesh);
    f("icon", &Indicator::_gameObjectCrucial);
}

void Indicator::ViewCalculate(const AccrualItem& item) {
    // A label that the player can't see takes the total without a count and without `Callback`. A
    // label that can't count reads the stock instead of `item` and calls `Callback` at once.
    if (_initialParams.ActivedInHierarchy && !_initialParams.ActivedInHierarchy())
        ForcedAssignment(item.Total);
    else if (IsWorking())
        SmoothAssignment(item.Total);
    else
        ForcedAssignment();
    if (_initialParams.Played.value_or(_sequence.IsPlaying())) PlaySequence();
}

void Indicator::SmoothAssignment(int value) {
    _counting.Stop();
    _counter.SetParams(value, _initialParams.Callback);
    _counting = Start(Counting());
}

Routine Indicator::Counting() {
    // The step after the arrival clears the flag and runs the callback, which ends this loop.
    while (_counter.IsNeedRefresh) {
        Write(_counter.RefreshCount(Speed));
        co_await NextFrame();
    }
}

void Indicator::ForcedAssignment() {
    ForcedAssignment(StockManager::Data().Count(_params.SecurityId));
    if (_initialParams.Callback) _initialParams.Callback();
}

void Indicator::ForcedAssignment(int value) {
    _counting.Stop();
    _counter.SetCount(value);
    Write(value);
}

void Indicator::PlaySequence() {
    _sequence = SequenceHelper::ScalePunch(_sequence, _textMesh, _gameObjectCrucial);
}

void Indicator::Write(int count) {
    _textMesh->SetText((_params.Prefix ? _params.Prefix() : "") +
                       (_params.Formatting ? _params.Formatting(count) : std::to_string(count)) +
                       (_params.Suffix ? _params.Suffix() : ""));
}
