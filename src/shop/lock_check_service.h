#pragma once
#include <optional>
#include <string>

#include "gamedata/units/shop_unit_data_model.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/fields/infrastructure_requirements_panel.h"

/// What stands between the player and the next copy of an item of the shop.
struct ShopLocks {
    bool IsLockedByInstanceLimit = false, IsLockedByInfra = false;
    bool IsLockedByExpLevel = false, IsLockedByHapLevel = false;

    /// All that holds now, as if nothing had been unlocked with bucks.
    static ShopLocks Of(const ShopUnitDataItem& item, const UnitInstance& instance);
    /// Packs and what is sold for bucks are always to be had.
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
    /// Both must outlive `Calculate`. Without an instance nothing is locked.
    LockCheckService(const ShopUnitDataItem& item, const UnitInstance* instance) : _item(&item), _instance(instance) {}
    /// For the player's next copy of that kind.
    explicit LockCheckService(int sid);

    LockCheckService& Calculate();

    std::string InstanceCountText;  // "1/8"; empty without a copy or without a limit
    std::string LockDescription;    // names experience before happiness before buildings
    bool LockOnlyRequiresHappiness = false;
    std::optional<IconFieldPanel::Params> IconFieldParams;  // the levels that are missing
    std::optional<InfrastructureRequirementsPanel::Params> InfrastructureRequirementsParams;

private:
    void DescribeInfrastructure();
    void DescribeLevel(int materialSid, int level, const char* textKey);

    const ShopUnitDataItem* _item;
    const UnitInstance* _instance;
};
