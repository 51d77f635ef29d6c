#pragma once
#include <optional>

#include "ui/framework/windows/window.h"
#include "units/unit_base.h"

// The params with which the windows of buildings are opened.

/// Params of a window that is about one building.
struct UnitWindowParams : IWindowParams {
    explicit UnitWindowParams(::UnitBase& unit) : UnitBase(&unit) {}
    Ref<::UnitBase> UnitBase;
};

enum class ActivePanelFromStart { Default, Info, Upgrade, Crafting };
inline auto Names(ActivePanelFromStart) {
    using enum ActivePanelFromStart;
    return EnumNames<ActivePanelFromStart>{
        {"Default", Default}, {"Info", Info}, {"Upgrade", Upgrade}, {"Crafting", Crafting}};
}
/// Params of the building window, `UnitInteractionV3Window`.
struct UnitInteractionParams : UnitWindowParams {
    /// The panel and the recipe that the window shows first when a "Find" button has led the player to it.
    struct Search {
        ActivePanelFromStart PanelFromStart = ActivePanelFromStart::Default;
        int CraftFormulaId = 0;
        bool IsNeedSetHelpArrow = false;
    };
    using UnitWindowParams::UnitWindowParams;
    bool IsBackButton = false;
    bool IsNeedAim = true;  // true when the camera goes to the building first
    std::optional<Search> SearchParams;
};
