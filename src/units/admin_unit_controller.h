#pragma once
#include <algorithm>

#include "gamedata/units/unit_admin_item.h"
#include "units/unit_data.h"

/// What designers say about one building that stands in the city, seen from the level that it has.
class AdminUnitController {
public:
    /// Throws `std::invalid_argument` without a record of its kind. Both must outlive this.
    AdminUnitController(const UnitData& unitData, const UnitAdminItem* adminData)
        : AdminData(*Checked(unitData, adminData)), _unitData(unitData) {}

    const UnitAdminItem& AdminData;

    /// The current level with 0, the next one with 1, the previous one with -1. Null below the first level; beyond
    /// the last one it stays there.
    const UnitLevelItem* Level(int offset) const {
        const int position = Position(offset);
        return position < 0 ? nullptr : &AdminData.Level(position);
    }
    template <class T>
    const T* Level(int offset) const {
        const int position = Position(offset);
        return position < 0 ? nullptr : &AdminData.template Level<T>(position);
    }
    /// Null when it is of another family.
    template <class T>
    const T* AdminDataByCast() const {
        return dynamic_cast<const T*>(&AdminData);
    }

    /// A building site.
    bool IsFoundation() const {
        return _unitData.Level() == 0 && AdminData.LevelsCount() >= 2 && AdminData.Level(0).UpgradeTime > 0;
    }
    /// Its level was paid for with bucks alone.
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
