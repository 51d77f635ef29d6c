#pragma once
#include <functional>

#include "ui/facilities/building/widgets/time_panel.h"
#include "ui/facilities/purchase/purchasing_service.h"
#include "ui/progression/quests/quest_marker.h"

class AdminUnitController;
class UnitBase;

/// Base of the services behind a building's panels: knows the building, and the countdown and speed-ups of its running
/// process, and offers missing materials for sale. Without a building the actions do nothing, and the functions that
/// fill the panels must not be called.
class BuildingService {
public:
    /// What a building's window does for the services behind its panels.
    struct Host {
        /// Closes the window if it shows the given building; `CleanUpWithRestoreCamera` also flies the camera back.
        std::function<void(const UnitBase&)> CleanUp{}, CleanUpWithRestoreCamera{};
        std::function<bool(PurchasingService::ExternalParams)> ReinitializePurchasing{};
        bool TellsHastenedGoods = false;  // true when the analytics are told of goods that were sped up
    };

    void SupplyExternalDependency(Host host) { _host = std::move(host); }
    /// Sets the building that the panels show; null forgets it.
    void SetUnitBase(UnitBase* unit);
    UnitBase* Unit() const { return _unit.Get(); }

    /// The quests that put their marker on the buttons that lead to the building's next level.
    QuestMarkerService::Params GetQuestMarkerParams() const;

    int ProcessRemainingTime() const;
    int SpeedUpPrice() const;
    void OnSpeedUp() const;
    void StartWatchAdForSpeedUp() const;
    /// Called when the building's upgrade or craft is over: closes the window.
    void OnComplete() const;
    /// What the countdown shows of the running upgrade or craft, which takes `processTime` seconds in all.
    TimePanel::TickTimeTextParams GetTickParams(int processTime) const;

protected:
    const AdminUnitController& AdminData() const;
    /// Opens the panel that sells missing materials, unless this service has opened it already. `retry` runs when all
    /// has been bought.
    void OfferMissing(PurchasingService::ExternalParams request, std::function<void()> retry);

    Ref<UnitBase> _unit;
    Host _host;
    bool _isPurchasingLocked = false;
};
