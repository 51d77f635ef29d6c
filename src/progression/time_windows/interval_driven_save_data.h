#pragma once
#include <cstdint>
#include <functional>
#include <type_traits>

#include "engine/core/fields.h"

/// Base of the records of the player's progress on a time window, such as an offer. The records lie in a list of their
/// manager's record, which `ValueChange` marks to be saved.
class IntervalDrivenSaveData {
public:
    std::function<void()> ValueChange;  // not stored

    int Id() const { return _id; }
    void SetId(int value) { Change(_id, value); }
    /// The amount that events have brought so far towards the start of the time window.
    int CurrentAmount() const { return _currentAmount; }
    void SetCurrentAmount(int value) { Change(_currentAmount, value); }
    /// When the time window started, in Unix seconds; 0 until then.
    std::int64_t StartTime() const { return _startTime; }
    void SetStartTime(std::int64_t value) { Change(_startTime, value); }

    static void Describe(Fields<IntervalDrivenSaveData>& f);

protected:
    template <class V>
    void Change(V& field, std::type_identity_t<V> value) {
        if (field == value) return;
        field = value;
        if (ValueChange) ValueChange();
    }

private:
    int _id = 0, _currentAmount = 0;
    std::int64_t _startTime = 0;
};
