#pragma once
#include <algorithm>

#include "gamedata/units/unit_admin_item.h"
#include "units/unit_data.h"

/// The design data of one building in the city, read at the building's level.
class AdminUnitController {
public:
    /// Throws `std::invalid_argument` when `adminData` is null. Both arguments must outlive this object.
    AdminUnitController(const UnitData& unitData, const UnitAdminItem* adminData)
        : AdminData(*Checked(unitData, adminData)), _unitData(unitData) {}

    const UnitAdminItem& AdminData;

    /// The design data of the building's current level (`offset` 0), the next (1) or the previous one (-1). Null below
    /// the first level; beyond the last level, the last one's data.
    const UnitLevelItem* Level(int offset) const {
        const int position = Position(offset);
        return position < 0 ? nullptr : &AdminData.Level(position);
    }
    template <class T>
    const T* Level(int offset) const {
        const int position = Position(offset);
        return position < 0 ? nullptr : &AdminData.template Level<T>(position);
    }
    /// The design data as `T`, the type of one family of buildings; null for a building of another family.
    template <class T>
    const T* AdminDataByCast() const {
        return dynamic_cast<const T*>(&AdminData);
    }

    /// True while the building is only a building site.
    bool IsFoundation() const {
        return _unitData.Level() == 0 && AdminData.LevelsCount() >= 2 && AdminData.Level(0).UpgradeTime > 0;
    }
    /// True when the building's current level costs nothing but bucks.
    bool IsDonate() const {
        constexpr int bucks = 5;
        const UnitLevelItem* level = Level(0);
        return level &&
               std::ranges::all_of(level->Cost, [](const ScriptableIntInt& cost) { return cost.Key == bucks; });
    }
    bool IsPreLimitLevel() const { return _unitData.Level() + 1 == AdminData.LevelsCount(); }
    bool IsLimitLevel() const { return _unitData.Level() == AdminData.LevelsCount(); }
    bool IsCanUpgrade() const { return _unitData.Level() < AdminData.LevelsCount(); }
    bool IsCanShowAd() const { return AdminData.Config.IsCanShowAd; }

private:
    static const UnitAdminItem* Checked(const UnitData& unit, const UnitAdminItem* data) {
        if (data) return data;
        throw std::invalid_argument(fmt::format("There is no data for sid - {} / id - {}", unit.SId(), unit.Id()));
    }
    int Position(int offset) const {
        return std::clamp(offset + _unitData.Level() - 1, -1, AdminData.LevelsCount() - 1);
    }

    const UnitData& _unitData;
};
