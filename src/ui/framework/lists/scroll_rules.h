#pragma once
#include <algorithm>

#include "engine/core/geometry.h"

/// The arithmetic of long lists. Rows are counted by position, from 0. The window is the span of active rows, from the
/// first to the last.
namespace ScrollRules {

/// How many rows the view shows, cut-off ones included. `step`: a row with its spacing; `abreast`: rows side by side.
inline int DisplayedCount(int viewLength, int step, int abreast) {
    return (viewLength + step - 1) / step * abreast;
}

/// The existing row that is nearest to `wanted`; 0 when there are no rows.
inline int ClampRow(int wanted, int rowCount) {
    return std::max(0, std::min(wanted, rowCount - 1));
}

/// The window of rows that fit into the view from `first` on, and one more. At the list's end it reaches back instead,
/// even below 0.
inline Int2 WindowFrom(int first, int displayedCount, int rowCount) {
    const int last = std::min(first + displayedCount, rowCount - 1);
    return {last - displayedCount, last};
}

/// Widens the window of active rows to whole pairs, since a grid shows the two cells of a pair together.
inline Int2 InWholePairs(Int2 window) {
    return {window.x & ~1, window.y | 1};
}

inline bool IsInWindow(int row, Int2 window) {
    return row >= window.x && row <= window.y;
}

/// A row's placeholder takes part in the layout, stays in view as an empty slot, or is hidden.
enum class Slot { Laid, Empty, Hidden };
inline Slot SlotOf(int index, int rowCount, int displayedCount, bool isGrid) {
    const int laid = rowCount + (isGrid ? rowCount % 2 : 0);  // a grid's last pair is completed
    if (laid > displayedCount) return index < rowCount ? Slot::Laid : Slot::Hidden;
    return index < laid ? Slot::Laid : index <= displayedCount ? Slot::Empty : Slot::Hidden;
}

}  // namespace ScrollRules
