#pragma once
#include "ui/facilities/building/rules/building_service.h"
#include "ui/framework/fields/income_panels.h"

/// Works out what a building without recipes gives at its present level.
class UnitInteractionV3InfoService : public BuildingService {
public:
    struct Params {
        std::string Title, UpgradeText;
        bool IsCanUpgrade = false;
        std::optional<TimeIncomePanel::Params> TimeIncomeParams;
        std::optional<IconFieldPanel::Params> IncomeParams;
        std::optional<SimpleIncomePanel::Params> SimpleIncomeParams;
        std::optional<TimePanel::Params> TimeParams;
    };
    Params GetParams() const;

    /// What a building's row of icons shows: the workers of a dwelling, or what a shop in the city may yield, if that
    /// varies.
    std::optional<IconFieldPanel::Params> GetIncomeParams() const;
    /// What a decoration or a warehouse gives: happiness, or room in the stock.
    std::optional<SimpleIncomePanel::Params> GetSimpleIncomeParams() const;
    /// What a building pays at regular times: the rent of a dwelling, or the income of a shop that always yields the
    /// same material.
    std::optional<TimeIncomePanel::Params> GetTimeIncomeParams() const;
    std::optional<TimePanel::Params> GetTimeParams() const;

private:
    /// Seconds from one payment to the next; 0 for a building that pays nothing.
    int Period() const;
};
