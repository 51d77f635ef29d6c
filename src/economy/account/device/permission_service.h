#pragma once
#include "economy/account/user_save_data.h"
#include "engine/core/event.h"

/// Keeps the player's switches in the settings, such as sound and notifications.
class PermissionService {
public:
    enum class PermissionType {
        Sound = 1,
        Music,
        Animation,
        CurrencyConfirmation,
        Notifications,
        UnlockFps,
        ShowProcessNotification
    };

    explicit PermissionService(UserSaveData& save) : _save(save) {}

    /// Whether a switch of the settings is on. False when the design data does not have the switch.
    bool GetPermission(PermissionType type) const;
    const std::vector<PermissionData>& PermissionsData() const { return _save.PermissionDatas; }

    /// Raised when a switch of the settings changes, and for all switches when an account was loaded.
    Event<PermissionType, bool>& PermissionChanged() { return _permissionChanged; }
    /// Tells all subscribers that the player has flipped a switch of the settings, then stores it.
    void OnPermissionChanged(PermissionType type, bool value);

    /// Brings the stored switches of the settings in line with the design data.
    void Initialize();

private:
    UserSaveData& _save;
    Event<PermissionType, bool> _permissionChanged;
};
