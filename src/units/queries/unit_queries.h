#pragma once
#include "units/queries/units_cache.h"

// The ways to find units of the current world, reached through `UnitsManager`. Looking up a kind, a family, an id or a
// zone costs the same for any number of units. Functions that find a single unit return null for none.

struct GetSingleService {
    UnitBase* BySid(int sid) const;
    UnitBase* ById(int id) const;
    UnitBase* CentralUnitOfZone(const UnitBase& zone) const;
};

struct GetManyService {
    /// All units, in the order in which they came to the map; other functions keep it unless they say otherwise.
    const Units& All() const;
    /// All units of a kind: those at rest first, those with something to collect last.
    Units BySid(int sid) const;
    Units ByTerritory(int zoneOrder) const;
    Units ByZoneState(int sid, bool isOnOpenZone) const;
    /// All units of a kind, and of its related kinds in the design data.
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
    /// Hides or shows all bubbles and running zone timers, but for the bubble of the unit that the player is placing.
    void SetNotificationsActive(bool isActive) const;
};

struct GetRoadService {
    Units All() const;
    UnitBase* FindNearestRoad(int sid) const;
    UnitBase* FindNearestRoad(const UnitBase& unit) const;
    UnitBase* Random() const;
};

struct GetZoneService {
    /// Whether a zone is open. One that was never opened or closed counts as closed.
    bool IsOpen(int order) const;
    UnitBase* GetZoneUnitByOrder(int zoneOrder) const;
    std::vector<int> GetOpenOrders() const;
    UnitBase* GetZoneUnitBySid(int zoneSid) const;
    UnitBase* GetZoneUnitById(int unitId) const;
    /// The kinds of all zones that the current world should have.
    std::vector<int> GetCurrentWorldSids() const;
    UnitBase* GetZoneByUnitPosition(Vec2 point) const;
    /// Lets the player tap the closed zones beside open ones. The function's body is in `world/zones/`.
    void RestoreZonesInteractableState(bool invokeActionState) const;
};
