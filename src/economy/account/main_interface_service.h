#pragma once
#include <set>

#include "gamedata/presentation/main_interface_data_model.h"

class UserSaveData;

/// Which parts of the main screen the player has unlocked.
class MainInterfaceService {
public:
    explicit MainInterfaceService(UserSaveData& save) : _save(save) {}

    bool IsEnabled(MainInterfaceElement element) const;
    void SetEnabled(MainInterfaceElement element, bool state);
    /// True once after it was unlocked: it then appears with an animation.
    bool IsEnabledAndPlayAnim(MainInterfaceElement element);
    /// Whether the player's level is high enough. If not, a window can tell which one is needed.
    static bool CheckForValidOnLevel(MainInterfaceElement element, bool showLimitLevelWindow);

    // The currencies on the dashboard offer videos until the player has looked at their page of the bank.
    bool IsEnableDashboardMarkCoin = true, IsEnableDashboardMarkBucks = true, IsEnableDashboardMarkFood = true;

    /// What is new in the design data gets its default.
    void Initialize();
    /// Another account was loaded.
    void ForgetAnimations() { _appearing.clear(); }

private:
    UserSaveData& _save;
    std::set<MainInterfaceElement> _appearing;
};
