/*
 * Binds the record's id, progress and start time to the keys that store them.
 */
#include "progression/time_windows/interval_driven_save_data.h"

void IntervalDrivenSaveData::Describe(Fields<IntervalDrivenSaveData>& f) {
    f("Id", &IntervalDrivenSaveData::_id);
    f("CrAm", &IntervalDrivenSaveData::_currentAmount);
    f("StT", &IntervalDrivenSaveData::_startTime);
}
