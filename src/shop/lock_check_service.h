#pragma once
#include <optional>
#include <string>

#include "gamedata/units/shop_unit_data_model.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/fields/infrastructure_requirements_panel.h"

/// The conditions that keep the player from buying the next copy of an item in the shop.
struct ShopLocks {
    bool IsLockedByInstanceLimit = false, IsLockedByInfra = false;
    bool IsLockedByExpLevel = false, IsLockedByHapLevel = false;

    /// Finds all conditions for an item that the player does not meet now, even if they have unlocked it with bucks.
    static ShopLocks Of(const ShopUnitDataItem& item, const UnitInstance& instance);
    /// True for what can always be bought: packs of materials, and what is sold for bucks.
    static bool NeverLocks(const ShopUnitDataItem& item);

    bool IsLocked() const {
        return IsLockedByInstanceLimit || IsLockedByInfra || IsLockedByExpLevel || IsLockedByHapLevel;
    }
};

/// Tells why an item cannot be bought now, and in which words and pictures the shop says so:
///
///     if (LockCheckService(sid).Calculate().IsLocked()) ...
class LockCheckService : public ShopLocks {
public:
    /// Checks an item of the shop against the conditions in `instance`, which hold for one copy of it. Both must
    /// outlive `Calculate`. If `instance` is null, nothing is locked.
    LockCheckService(const ShopUnitDataItem& item, const UnitInstance* instance) : _item(&item), _instance(instance) {}
    /// Checks an item against the conditions for the player's next copy of it.
    explicit LockCheckService(int sid);

    LockCheckService& Calculate();

    std::string InstanceCountText;  // "1/8"; empty without a copy or without a limit
    std::string LockDescription;    // names only one lock: experience before happiness before buildings
    bool LockOnlyRequiresHappiness = false;
    std::optional<IconFieldPanel::Params> IconFieldParams;  // the levels that are missing
    std::optional<InfrastructureRequirementsPanel::Params> InfrastructureRequirementsParams;

private:
    void DescribeInfrastructure();
    void DescribeLevel(int materialSid, int level, const char* textKey);

    const ShopUnitDataItem* _item;
    const UnitInstance* _instance;
};
