#pragma once
#include <set>

#include "gamedata/presentation/main_interface_data_model.h"

class UserSaveData;

/// Keeps which parts of the main screen the player has unlocked.
class MainInterfaceService {
public:
    explicit MainInterfaceService(UserSaveData& save) : _save(save) {}

    bool IsEnabled(MainInterfaceElement element) const;
    void SetEnabled(MainInterfaceElement element, bool state);
    /// True once after a part of the screen was unlocked: it then appears with an animation.
    bool IsEnabledAndPlayAnim(MainInterfaceElement element);
    /// Whether the player's level is high enough for a part of the screen. If not, a window can tell the level needed.
    static bool CheckForValidOnLevel(MainInterfaceElement element, bool showLimitLevelWindow);

    // True while a currency's counter on the dashboard may offer a video: until the player has seen the currency's page
    // of the bank.
    bool IsEnableDashboardMarkCoin = true, IsEnableDashboardMarkBucks = true, IsEnableDashboardMarkFood = true;

    /// Gives parts of the screen that are new in the design data their default state.
    void Initialize();
    /// Drops the animations with which unlocked parts of the screen were still to appear, because a load begins.
    void ForgetAnimations() { _appearing.clear(); }

private:
    UserSaveData& _save;
    std::set<MainInterfaceElement> _appearing;
};
