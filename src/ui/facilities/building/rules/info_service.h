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

    /// What the row of icons shows: the workers of a dwelling, or the several incomes of a shop in the city.
    std::optional<IconFieldPanel::Params> GetIncomeParams() const;
    /// What a decoration or a warehouse gives: happiness, or room in the stock.
    std::optional<SimpleIncomePanel::Params> GetSimpleIncomeParams() const;
    /// What is paid at regular times: the rent of a dwelling, or the only income of a shop in the city.
    std::optional<TimeIncomePanel::Params> GetTimeIncomeParams() const;
    std::optional<TimePanel::Params> GetTimeParams() const;

private:
    /// Seconds from one payment to the next; 0 for a building that pays nothing.
    int Period() const;
};
