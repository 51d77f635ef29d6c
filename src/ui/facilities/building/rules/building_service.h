#pragma once
#include <functional>

#include "ui/facilities/building/widgets/time_panel.h"
#include "ui/facilities/purchase/purchasing_service.h"
#include "ui/progression/quests/quest_marker.h"

class AdminUnitController;
class UnitBase;

/// What the services behind a building's panels have in common: the building, the countdown and the speed-ups of its
/// running process, and the offer of what is missing. Their actions do nothing without a building; their records need
/// one.
class BuildingService {
public:
    /// What they need of whichever window shows them.
    struct Host {
        std::function<void(const UnitBase&)> CleanUp{}, CleanUpWithRestoreCamera{};  // if it shows this building
        std::function<bool(PurchasingService::ExternalParams)> ReinitializePurchasing{};
        bool TellsHastenedGoods = false;  // to the analytics
    };

    void SupplyExternalDependency(Host host) { _host = std::move(host); }
    /// Null forgets the building.
    void SetUnitBase(UnitBase* unit);
    UnitBase* Unit() const { return _unit.Get(); }

    /// Of the buttons that lead to the next level.
    QuestMarkerService::Params GetQuestMarkerParams() const;

    int ProcessRemainingTime() const;
    int SpeedUpPrice() const;
    void OnSpeedUp() const;
    void StartWatchAdForSpeedUp() const;
    /// The process is over, and the window with it.
    void OnComplete() const;
    /// For the countdown of the running process, which takes so many seconds in all.
    TimePanel::TickTimeTextParams GetTickParams(int processTime) const;

protected:
    const AdminUnitController& AdminData() const;
    /// Opens the buy panel, unless it is open for this service already. `retry` runs when all has been bought.
    void OfferMissing(PurchasingService::ExternalParams request, std::function<void()> retry);

    Ref<UnitBase> _unit;
    Host _host;
    bool _isPurchasingLocked = false;
};
