#pragma once
#include "economy/account/user_save_data.h"
#include "engine/core/event.h"

/// The player's switches in the settings.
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

    /// False for a switch that the design data does not have.
    bool GetPermission(PermissionType type) const;
    const std::vector<PermissionData>& PermissionsData() const { return _save.PermissionDatas; }

    /// Raised for every change, and for all switches when an account was loaded.
    Event<PermissionType, bool>& PermissionChanged() { return _permissionChanged; }
    /// The player has flipped one: everyone hears of it, then it is stored.
    void OnPermissionChanged(PermissionType type, bool value);

    /// Brings the stored switches in line with the design data.
    void Initialize();

private:
    UserSaveData& _save;
    Event<PermissionType, bool> _permissionChanged;
};
