#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/assets.h"

namespace UnitsConstructor {

/// What happened to a key or to the mouse wheel in a frame.
enum class SubscribeType { OnButtonDown, OnButtonHold, OnButtonUp, ScrollUp, ScrollDown };

/// A key of a shortcut, and what has to happen to it. Keys have the numbers of `Key`, on which stored shortcuts rely.
struct KeyCodeWithSubscribeType {
    int KeyCode = 0;
    int AlternativeKeyCode = 0;  // another key that serves as well; 0 for none
    UnitsConstructor::SubscribeType SubscribeType{};
    static void Describe(auto& f) {
        using K = KeyCodeWithSubscribeType;
        f("KeyCode", &K::KeyCode);
        f("AlternativeKeyCode", &K::AlternativeKeyCode);
        f("SubscribeType", &K::SubscribeType);
    }
};
using ShortcutKeys = std::vector<KeyCodeWithSubscribeType>;

struct ShortcutDataItem {
    std::string Name;
    UnitsConstructor::ShortcutKeys ShortcutKeys;  // the last key triggers it; others may have to be held
    static void Describe(auto& f) {
        f("Name", &ShortcutDataItem::Name);
        f("ShortcutKeys", &ShortcutDataItem::ShortcutKeys);
    }
};

/// The shortcuts that the units constructor comes with.
class ShortcutsScriptableObject final : public Asset {
public:
    std::vector<ShortcutDataItem> Shortcuts;
    static void Describe(auto& f) { f("Shortcuts", &ShortcutsScriptableObject::Shortcuts); }
};

/// The developer's own shortcuts. They are changed in the installation's settings, where the first start writes the
/// defaults, and later starts add new ones.
class ShortcutService {
public:
    static constexpr const char* ShortcutsKey = "Shortcuts";
    struct Shortcuts {
        static constexpr const char* OpenViewModePanel = "OpenViewModePanel";
        static constexpr const char* ViewModePanelUp = "ViewModePanelUp";
        static constexpr const char* ViewModePanelDown = "ViewModePanelDown";
        static constexpr const char* ViewModePanelSelect = "ViewModePanelSelect";
        static constexpr const char* MoveUp = "MoveUp";
        static constexpr const char* MoveDown = "MoveDown";
        static constexpr const char* MoveLeft = "MoveLeft";
        static constexpr const char* MoveRight = "MoveRight";
        static constexpr const char* ScaleUnit = "ScaleUnit";
        static constexpr const char* ChangeUnitLevel = "ChangeUnitLevel";
        static constexpr const char* ChangeSortingOrder = "ChangeSortingOrder";
        static constexpr const char* DeleteCompositionElement = "DeleteCompositionElement";
        static constexpr const char* FlipAnimation = "FlipAnimation";
        static constexpr const char* CopyComposition = "CopyComposition";
        static constexpr const char* PasteComposition = "PasteComposition";
    };

    ShortcutService();

    const std::vector<ShortcutDataItem>& AllShortcuts() const { return _allShortcuts; }
    /// Returns the keys of a shortcut. Throws `std::out_of_range` for a name that no shortcut has.
    const ShortcutKeys& operator[](std::string_view name) const;

private:
    std::vector<ShortcutDataItem> _allShortcuts;
};

}  // namespace UnitsConstructor
