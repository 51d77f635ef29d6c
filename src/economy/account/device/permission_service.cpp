/*
 * Keeps the stored switches matched to the design data and announces their values through one
 * event, at the start and at each flip.
 */
#include "economy/account/device/permission_service.h"

#include "foundation/lookups/design_data.h"

bool PermissionService::GetPermission(PermissionType type) const {
    const PermissionData* permission = FirstWithId(_save.PermissionDatas, &PermissionData::Id, type);
    return permission && permission->IsActive;
}

void PermissionService::OnPermissionChanged(PermissionType type, bool value) {
    // Handlers run before the value is stored, so GetPermission still gives them the old one; they
    // must use the event's argument.
    _permissionChanged.Raise(type, value);
    for (PermissionData& permission : _save.PermissionDatas) {
        if (permission.Id != int(type)) continue;
        permission.IsActive = value;
        return _save.SetDirty();
    }
}

void PermissionService::Initialize() {
    static const OfflineData none;
    const auto* model = PointerHelper::LoadModel<OfflineDataModel>();
    const std::vector<PermissionData>& design = model ? model->GetItem()->Permissions : none.Permissions;
    auto& stored = _save.PermissionDatas;
    // Adds new switches and removes dropped ones, but keeps the player's values: stored 1 off and
    // 9 on, with 1 on and 2 on in the design, become 1 off and 2 on.
    for (const PermissionData& permission : design)
        if (!FirstWithId(stored, &PermissionData::Id, permission.Id)) stored.push_back(permission);
    std::erase_if(stored, [&](const PermissionData& permission) {
        return !FirstWithId(design, &PermissionData::Id, permission.Id);
    });
    _save.SetDirty();
    // Reads each switch's value only when its turn comes: a handler of `PermissionChanged` may have flipped a later
    // switch.
    for (std::size_t i = 0; i < stored.size(); ++i)
        _permissionChanged.Raise(PermissionType(stored[i].Id), stored[i].IsActive);
}
