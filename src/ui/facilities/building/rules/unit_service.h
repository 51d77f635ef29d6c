#pragma once
#include <string>

#include "ui/facilities/facility_windows.h"

class Sprite;

/// Works out which panels a building's window has, and with which it begins.
struct UnitInteractionV3UnitService {
    struct Params {
        bool IsNeedInfo = false, IsNeedCraft = false, IsNeedUpgrade = false, IsCrafting = false;
        ActivePanelFromStart FromStart = ActivePanelFromStart::Default;
    };
    static Params GetParams(const UnitBase& unit);
};

struct UnitInteractionV3TitleService {
    struct Params {
        std::string Title, Level{};  // the level as a text; empty for a building site
        const Sprite* Icon = nullptr;
        bool IsEnable = false;
    };
    static Params GetParams(const UnitBase& unit, const char* levelKey = "flash:1612862732");
};
