#pragma once
#include <optional>

#include "economy/events/event_records.h"
#include "units/unit_base.h"

/// Which cars and citizens leave or join the traffic when something happens to a building: those that belong to its
/// levels `Going` and `Coming`. 0 is the level that the building has now, -1 the one before.
struct BuildingChange {
    const UnitBase& Unit;
    std::optional<int> Going, Coming;

    /// Tells which cars and citizens an event changes; no value when it changes none.
    static std::optional<BuildingChange> Of(const EventData& event) {
        const auto* about = event.As<UnitEventData>();
        if (!about || !about->UnitBase.UnitAdminData) return std::nullopt;
        switch (event.Event) {
            case EventType::PutUnitInStock:
            case EventType::RemoveUnit:
                return BuildingChange{about->UnitBase, 0, std::nullopt};
            case EventType::BuyFromShop:
            case EventType::ConfirmUnitReplaceFromStock:
                return BuildingChange{about->UnitBase, std::nullopt, 0};
            case EventType::ReadyUpgrade:
                return BuildingChange{about->UnitBase, -1, 0};
            default:
                return std::nullopt;
        }
    }
};
