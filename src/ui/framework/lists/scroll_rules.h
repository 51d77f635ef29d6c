#pragma once
#include <algorithm>

#include "engine/core/geometry.h"

/// The arithmetic of long lists. Rows are counted by position, from 0; a window is its first and its last row.
namespace ScrollRules {

/// How many rows the view shows, a cut one included. `step`: a row with its spacing; `abreast`: rows side by side.
inline int DisplayedCount(int viewLength, int step, int abreast) {
    return (viewLength + step - 1) / step * abreast;
}

/// `wanted` brought among the rows; 0 when there are none.
inline int ClampRow(int wanted, int rowCount) {
    return std::max(0, std::min(wanted, rowCount - 1));
}

/// The rows that fit from `first` on and one more. At the list's end it reaches back instead, even below 0.
inline Int2 WindowFrom(int first, int displayedCount, int rowCount) {
    const int last = std::min(first + displayedCount, rowCount - 1);
    return {last - displayedCount, last};
}

/// Both cells of a grid's pair come into view together.
inline Int2 InWholePairs(Int2 window) {
    return {window.x & ~1, window.y | 1};
}

inline bool IsInWindow(int row, Int2 window) {
    return row >= window.x && row <= window.y;
}

/// What a placeholder is for: it takes part in the layout, stays in view as an empty slot, or is hidden.
enum class Slot { Laid, Empty, Hidden };
inline Slot SlotOf(int index, int rowCount, int displayedCount, bool isGrid) {
    const int laid = rowCount + (isGrid ? rowCount % 2 : 0);  // a grid's last pair is completed
    if (laid > displayedCount) return index < rowCount ? Slot::Laid : Slot::Hidden;
    return index < laid ? Slot::Laid : index <= displayedCount ? Slot::Empty : Slot::Hidden;
}

}  // namespace ScrollRules
