#pragma once
#include <string>

#include "ui/facilities/facility_windows.h"

class Sprite;

/// Which panels a building's window has, and with which of them it begins.
struct UnitInteractionV3UnitService {
    struct Params {
        bool IsNeedInfo = false, IsNeedCraft = false, IsNeedUpgrade = false, IsCrafting = false;
        ActivePanelFromStart FromStart = ActivePanelFromStart::Default;
    };
    static Params GetParams(const UnitBase& unit);
};

/// What stands over a building's window.
struct UnitInteractionV3TitleService {
    struct Params {
        std::string Title;  // the name, and on a second line the level
        const Sprite* Icon = nullptr;
        bool IsEnable = false;
    };
    static Params GetParams(const UnitBase& unit, char beforeLevel = '\n', const char* levelKey = "flash:1612862732");
};
