#pragma once
#include "units/queries/units_cache.h"

// The ways to find units of the current world, reached through `UnitsManager`. Looking up a kind, a family, an id or a
// zone costs the same however many units there are. Single units are null when there is none.

struct GetSingleService {
    UnitBase* BySid(int sid) const;
    UnitBase* ById(int id) const;
    /// The one that marks the middle of a zone.
    UnitBase* CentralUnitOfZone(const UnitBase& zone) const;
};

struct GetManyService {
    /// In the order in which they came, as all others.
    const Units& All() const;
    /// Those at rest first, those with something to collect last.
    Units BySid(int sid) const;
    Units ByTerritory(int zoneOrder) const;
    Units ByZoneState(int sid, bool isOnOpenZone) const;
    /// Of the kind and its relatives.
    Units ByConnectednessAndZoneState(int sid, bool isOnOpenZone) const;
    Units ByLevelOnOpenZoneAndConnectedness(const UnitData& record) const;
    const Units& ByType(UnitClass family) const;
    Units ByReadyCraft() const;
    Units ByCrafting() const;
    Units ByUpgrading() const;
    Units ByCapacityInterface() const;
    Units ByNotificationAvailability() const;
};

struct GetByDistanceService {
    /// Hides or shows all bubbles and running zone timers, but for the bubble of the unit in the player's hand.
    void SetNotificationsActive(bool isActive) const;
};

struct GetRoadService {
    Units All() const;
    UnitBase* FindNearestRoad(int sid) const;
    UnitBase* FindNearestRoad(const UnitBase& unit) const;
    UnitBase* Random() const;
};

struct GetZoneService {
    /// A zone that never was opened or closed counts as closed.
    bool IsOpen(int order) const;
    UnitBase* GetZoneUnitByOrder(int zoneOrder) const;
    std::vector<int> GetOpenOrders() const;
    UnitBase* GetZoneUnitBySid(int zoneSid) const;
    UnitBase* GetZoneUnitById(int unitId) const;
    /// The kinds of all zones that the current world should have.
    std::vector<int> GetCurrentWorldSids() const;
    UnitBase* GetZoneByUnitPosition(Vec2 point) const;
    /// Closed zones beside open ones can be tapped. Written with the zones, in `world/zones/`.
    void RestoreZonesInteractableState(bool invokeActionState) const;
};
