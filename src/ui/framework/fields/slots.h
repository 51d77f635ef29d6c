#pragma once
#include <functional>
#include <vector>

#include "engine/scene/object.h"
#include "ui/framework/windows/purpose.h"

/// Panels have a fixed number of slots from their template. A panel or slot without a record is hidden.

/// Shows a panel only if it has a record. Returns whether it is shown.
template <class Record>
bool ShowIfAny(Component& panel, const Record& record) {
    panel.GetObject().SetActive(bool(record));
    return bool(record);
}

/// Fills a panel's first slots in order and hides the rest. Records beyond the last slot are left out. `what` is the
/// member that tells a record from all others, such as its id (see `Purpose`).
template <class Slot, class Record, class What>
void FillSlots(const std::vector<Ref<Slot>>& slots, const std::vector<Record>& records, What what) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots[i]->GetObject().SetActive(i < records.size());
        if (i >= records.size()) continue;
        Purpose::Say(slots[i]->GetObject(), std::invoke(what, records[i]));
        slots[i]->Initialize(records[i]);
    }
}
